namespace Roguelike.Hero;

/// <summary>How the great bosses take each kind of damage. The first of each kind on each of them is logged.</summary>
public static class BossAffinity
{
    private const float Weak = 1.5f, Resist = .5f;

    /// <summary>Who prices a blow himself, by where it lands, takes it whole here.</summary>
    private static readonly Row[] Table =
    [
        new(typeof(PkharmatBoss), Blade: Weak, Pierce: 1, Bleed: 1, Fire: Resist, PricesBlows: false),
        new(typeof(SeskaBoss), Blade: Resist, Pierce: Resist, Bleed: 1, Fire: Weak, PricesBlows: true),
        new(typeof(SarmakBoss), Blade: Resist, Pierce: Resist, Bleed: Weak, Fire: 1, PricesBlows: true),
    ];

    private static readonly HashSet<(int Victim, DamageKind Kind, string Path)> Logged = [];

    /// <summary>A stroke or a shot.</summary>
    public static float Blow(CombatTargetComponent victim, DamageKind kind) =>
        Of(victim) is { } row ? Note(victim, row, kind, "blow", row.PricesBlows ? 1 : row[kind]) : 1;

    /// <summary>What keeps hurting: bleeding, fire, burning ground.</summary>
    public static float Tick(CombatTargetComponent victim, DamageKind kind) =>
        Of(victim) is { } row
            ? Note(victim, row, kind, "tick", row[kind] * (kind == DamageKind.Bleed ? SeskaMoves.TickShare(victim) : 1))
            : 1;

    public static float Thrown(CombatTargetComponent victim) =>
        Of(victim) is { } row
            ? Note(victim, row, DamageKind.Blade, "thrown",
                SeskaMoves.ThrownShare(victim) * (row.Boss == typeof(SeskaBoss) ? 1 : row.Blade))
            : 1;

    private static Row? Of(CombatTargetComponent victim)
    {
        if (victim == null) return null;
        foreach (var row in Table)
            if (victim.Owner.Get(row.Boss) != null) return row;
        return null;
    }

    private static float Note(CombatTargetComponent victim, Row row, DamageKind kind, string path, float multiplier)
    {
        if (Logged.Add((victim.Id, kind, path)))
            Log.Info($"[Roguelike] boss affinity: {row.Boss.Name} {kind} {path} x{multiplier:0.###} (table x{row[kind]:0.##})");
        return multiplier;
    }

    private sealed record Row(Type Boss, float Blade, float Pierce, float Bleed, float Fire, bool PricesBlows)
    {
        public float this[DamageKind kind] => kind switch
        {
            DamageKind.Blade => Blade,
            DamageKind.Pierce => Pierce,
            DamageKind.Bleed => Bleed,
            _ => Fire,
        };
    }
}
