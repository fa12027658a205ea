using Battlefield.Forces;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// News of losses. The player looks at the tower that waits for people, and doesn't see them fall on the way.
public sealed partial class BattleInterface
{
    /// <summary>Real seconds in which the notice isn't repeated.</summary>
    private const float TowerLossInterval = 45;

    private double towerLossToldAt = double.NegativeInfinity;
    private int fallenTowers;

    private void BindLosses() => GameplayFeedbackEvents.Raised += ReportLostTower;

    private void UnbindLosses() => GameplayFeedbackEvents.Raised -= ReportLostTower;

    private void ReportLostTower(GameplayFeedbackEvent feedback)
    {
        if (feedback.Type == GameplayFeedbackEventType.TowerDestroyed) fallenTowers++;
        if (feedback.Type != GameplayFeedbackEventType.WarriorDied || hasEnded || Clock.RealNow - towerLossToldAt < TowerLossInterval) return;
        if (feedback.Target.OrNull()?.Get<Warrior>() is not { } fallen || fallen.OwnerVillage != Village
            || fallen.WarriorType != WarriorType.Builder || fallen.Destination.OrNull() is { } goal && (IsRivals(goal) || IsHeld(goal))
            || Village!.GetAssignedWarriors(fallen.Destination).Swordsmen > 0) return;
        towerLossToldAt = Clock.RealNow;
        hud.Tell("A builder fell on the road. Send swords too");
    }

    /// <summary>Whether the place is a captured camp. Warriors who are sent there stand guard before it.</summary>
    private static bool IsHeld(WarriorDestination goal) => goal.Owner.GetInParents<EnemyCamp>().OrNull() is { IsCaptured: true };
}
