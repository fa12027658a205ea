namespace Roguelike.Skills;

/// <summary>A duel won makes all thralls lose heart, and the hero hit harder until the wave is over.</summary>
public sealed class FieldIsWonSkill : SkillBehaviour
{
    private bool holdingTheField;

    public static float BonusAt(int level) => .25f + .1f * (level - 1);

    protected override void Subscribe()
    {
        Events.DuelWon += FrightenThralls;
        Events.WaveCleared += LeaveField;
        Health.OnDeath += HandleDeath;
        Events.AddDamageScaler(DamageScale);
    }

    protected override void Unsubscribe()
    {
        Events.DuelWon -= FrightenThralls;
        Events.WaveCleared -= LeaveField;
        Health.OnDeath -= HandleDeath;
        Events.RemoveDamageScaler(DamageScale);
    }

    private float DamageScale(CombatTargetComponent victim) => holdingTheField ? 1 + BonusAt(Level) : 1;

    private void LeaveField() => holdingTheField = false;

    /// <summary>Ends the bonus when the hero falls in a match, which has no waves to end it.</summary>
    private void HandleDeath() => holdingTheField &= !PvpMatch.Active;

    private void FrightenThralls()
    {
        holdingTheField = true;
        var routed = 0;
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
        {
            if (thrall == null || !Hostiles.AreHostile(thrall.Get<CombatTargetComponent>(), Body)) continue;
            thrall.Rally();
            thrall.Falter(2.5f);
            routed++;
        }
        Announce("THE FIELD IS WON", new(1, .8f, .35f));
        Shimmer(new(1, .82f, .4f), 1.5f);
        Log.Info($"[Roguelike] field is won, {routed} lost heart arena-wide");
    }
}
