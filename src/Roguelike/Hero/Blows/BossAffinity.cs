namespace Roguelike.Hero;

/// <summary>Factors for the damage that great bosses take. The first blow of each kind on each boss is logged.</summary>
public static class BossAffinity
{
    private static readonly HashSet<(int Victim, DamageKind Kind, string Path)> Logged = [];

    /// <summary>Returns the factor for a stroke or a shot. It is 1 for a boss whose own class decides by where the blow lands.</summary>
    public static float Blow(CombatTargetComponent victim, DamageKind kind) =>
        UltimateBoss.Of(victim) is { } boss ? Note(victim, boss, kind, "blow", boss.HasOwnBlowScale ? 1 : boss[kind]) : 1;

    /// <summary>Returns the factor for lasting damage: bleeding, fire and burning ground.</summary>
    public static float Tick(CombatTargetComponent victim, DamageKind kind) =>
        UltimateBoss.Of(victim) is { } boss
            ? Note(victim, boss, kind, "tick", boss[kind] * (kind == DamageKind.Bleed ? SeskaMoves.TickShare(victim) : 1))
            : 1;

    /// <summary>Returns the factor for a thrown weapon.</summary>
    public static float Thrown(CombatTargetComponent victim) =>
        UltimateBoss.Of(victim) is { } boss
            ? Note(victim, boss, DamageKind.Blade, "thrown", SeskaMoves.ThrownShare(victim) * (boss.HasOwnThrownScale ? 1 : boss.Blade))
            : 1;

    private static float Note(CombatTargetComponent victim, UltimateBoss boss, DamageKind kind, string path, float multiplier)
    {
        if (Logged.Add((victim.Id, kind, path)))
            Log.Info(
                $"[Roguelike] boss affinity: {victim.Get<GreatBoss>()!.GetType().Name} {kind} {path} x{multiplier:0.###} "
                + $"(table x{boss[kind]:0.##})");
        return multiplier;
    }
}
