namespace Roguelike.Skills;

/// <summary>Gathers stones for the village from slain foes.</summary>
public sealed class TowerStonesSkill : SkillBehaviour
{
    public int Gathered { get; set; }

    protected override void Subscribe() => Events.Killed += GatherStones;

    protected override void Unsubscribe() => Events.Killed -= GatherStones;

    private void GatherStones(CombatTargetComponent victim)
    {
        Gathered += Level;
        ReportMeasure("stones", Gathered);
        // Only every tenth stone is announced.
        if (Gathered % 10 < Level) Announce("+STONE", new(.82f, .79f, .72f));
    }
}
