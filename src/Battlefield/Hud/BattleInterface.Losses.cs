using Battlefield.Forces;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// News of losses, and of raids that are about to burn the village. The player looks at the tower that waits for people, and doesn't see
// them fall on the way.
public sealed partial class BattleInterface
{
    /// <summary>Real seconds in which the notice isn't repeated.</summary>
    private const float TowerLossInterval = 45;

    /// <summary>Health that only a champion takes from a village at once.</summary>
    private const float ChampionBlow = 25;

    /// <summary>Metres from the middle of the village within which raiders are at its gate: they besiege its last towers, or run in.</summary>
    private const float GateDistance = 45;

    /// <summary>Shares of the village's health that raiders at the gate must be able to take for an alarm to begin, and to go on.</summary>
    private const float AlarmingShare = .5f, CalmingShare = .25f;

    private readonly List<CombatTargetComponent> atGate = [];
    private bool isBesieged;

    private double towerLossToldAt = double.NegativeInfinity;
    private int fallenTowers;

    /// <summary>Most health that the player's village has lost at once.</summary>
    private float hardestBlow;

    private void BindLosses() => GameplayFeedbackEvents.Raised += ReportLostTower;

    private void UnbindLosses() => GameplayFeedbackEvents.Raised -= ReportLostTower;

    private void ReportLostTower(GameplayFeedbackEvent feedback)
    {
        if (feedback.Type == GameplayFeedbackEventType.TowerDestroyed) fallenTowers++;
        if (feedback.Type == GameplayFeedbackEventType.VillageDamaged && feedback.Target == Village.OrNull()?.Transform)
        {
            hardestBlow = Math.Max(hardestBlow, feedback.Amount);
            // In a match the news of raids marks it.
            if (match == null && !hasEnded) offscreenMarks.Show(Village!.Transform, AttentionIndicatorStyle.DamagedVillage);
        }
        if (feedback.Type != GameplayFeedbackEventType.WarriorDied || hasEnded || Clock.RealNow - towerLossToldAt < TowerLossInterval) return;
        if (feedback.Target.OrNull()?.Get<Warrior>() is not { } fallen || fallen.OwnerVillage != Village
            || fallen.WarriorType != WarriorType.Builder || fallen.Destination.OrNull() is { } goal && (IsRivals(goal) || IsHeld(goal))
            || Village!.GetAssignedWarriors(fallen.Destination).Swordsmen > 0) return;
        towerLossToldAt = Clock.RealNow;
        hud.Tell(fallen.Destination.OrNull()?.Get<Garrison>().OrNull() is { Inside.Swordsmen: > 0 }
            ? "A builder fell. Swords inside can't help: send more"
            : "A builder fell on the road. Send swords too");
    }

    /// <summary>
    /// Warns the player of a raid at the gate that is large enough to burn the village. Such a raid needs only seconds for that once the
    /// last tower in its way has fallen.
    /// </summary>
    private void WatchGate(Village ownVillage)
    {
        var home = ownVillage.Get<CombatTargetComponent>()!;
        BattleArena.Of(ownVillage).OrNull()?.FindUnits(home.Position, GateDistance, atGate);
        var (raiders, damage) = (0, 0f);
        foreach (var unit in atGate)
        {
            if (!unit.IsAlive || !home.IsHostileTo(unit.Team) || unit.Get<ObjectiveImpactComponent>().OrNull() is not { } impact) continue;
            raiders++;
            damage += impact.Damage;
        }
        var wasBesieged = isBesieged;
        isBesieged = damage >= ownVillage.Get<HealthComponent>()!.CurrentHealth * (wasBesieged ? CalmingShare : AlarmingShare);
        if (!isBesieged) return;
        offscreenMarks.Show(ownVillage.Transform, AttentionIndicatorStyle.DamagedVillage);
        if (wasBesieged) return;
        Sound("alarm");
        ShowWarning($"Attackers at your gate: {raiders}");
    }

    /// <summary>Whether the place is a captured camp. Warriors who are sent there stand guard before it.</summary>
    private static bool IsHeld(WarriorDestination goal) => goal.Owner.GetInParents<EnemyCamp>().OrNull() is { IsCaptured: true };
}
