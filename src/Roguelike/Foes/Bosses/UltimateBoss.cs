namespace Roguelike.Foes;

/// <summary>
/// A great boss, who waits at the end of a route of his own: his strength, his looks and the texts about him. How he fights is up to
/// his <see cref="GreatBoss"/>. A new one is a new row at the end of <see cref="All"/>.
/// </summary>
/// <param name="Number">His place among the trials, and his bit in the deed of defeating all great bosses. Saved games contain it.</param>
/// <param name="TrailSign">The emblem carved along his route.</param>
public sealed record UltimateBoss(int Number, string Id, string Name, string TrailSign)
{
    /// <summary>Factors for a kind of damage to which a boss is weak, and for one that he resists.</summary>
    private const float Weak = 1.5f, Resist = .5f;

    public static readonly UltimateBoss
        Seska = new(2, "seska", "Rozer Adodu, the Steel Ulmar", "steel")
        {
            Health = 10, Damage = 1.5f, Body = FighterTemplates.SwordGiant, TransformGiant = SeskaBoss.Make,
            Blade = Resist, Pierce = Resist, Fire = Weak, HasOwnBlowScale = true, HasOwnThrownScale = true,
            TrailColour = new(.62f, .67f, .74f), Emblem = EpicRouteArt.Sword,
            Herald = "ROZER ADODU, THE STEEL ULMAR, COMES — STRIKE HIS KNEES!",
            RageLine = "Rozer Adodu rages — no retreat!", CalmLine = "Rozer Adodu's rage cools",
            FallLine = "Rozer Adodu falls! +{0} Glory",
            TrailProgress = "Route of steel: {0} of {1}", TrailComplete = "Steel rings on the summit — Rozer Adodu waits!",
        },
        Pkharmat = new(1, "pkharmat", "Pkharmat the Smith", "fire")
        {
            Health = 8.5f, Damage = 1.7f, Body = FighterTemplates.Smith, TransformGiant = PkharmatBoss.Make, BreaksLargeShields = true,
            Blade = Weak, Fire = Resist,
            TrailColour = new(.72f, .37f, .2f), Emblem = EpicRouteArt.Flame,
            Herald = "PKHARMAT THE SMITH COMES — MIND HIS FIRE!",
            FallLine = "Pkharmat the Smith falls! +{0} Glory",
            TrailProgress = "Route of fire: {0} of {1}", TrailComplete = "The smith's forge stirs — Pkharmat waits at the summit!",
        },
        Sarmak = new(3, "sarmak", "Sartal Sarmak", "blueflame")
        {
            Health = 17, Damage = 2.1f, Body = FighterTemplates.Giant, TransformGiant = SarmakBoss.Make, BreaksLargeShields = true,
            Blade = Resist, Pierce = Resist, Bleed = Weak, HasOwnBlowScale = true,
            TrailColour = new(.25f, .47f, .56f), Emblem = EpicRouteArt.Waves,
            Herald = "SARTAL SARMAK RISES — MIND HIS BLUE FLAME!",
            RageLine = "Sarmak rages — the ground burns!", CalmLine = "Sarmak's rage cools",
            FallLine = "Sartal Sarmak falls! +{0} Glory",
            TrailProgress = "Route of blue flame: {0} of {1}", TrailComplete = "Blue flame on the summit — Sarmak waits!",
        };

    public static IReadOnlyList<UltimateBoss> All { get; } = [Seska, Pkharmat, Sarmak];

    /// <summary>Whether players can meet the boss.</summary>
    public bool FightReady { get; init; } = true;

    /// <summary>Glory that players earn by defeating the boss.</summary>
    public int Glory { get; init; } = 3;

    /// <summary>Health as a multiple of that of a giant in the same wave; <see cref="Damage"/> likewise.</summary>
    public required float Health { get; init; }

    public required float Damage { get; init; }

    public required Template Body { get; init; }

    /// <summary>Turns a warlord with that body into the boss.</summary>
    public required Action<UlmarGiant> TransformGiant { get; init; }

    /// <summary>Whether not even a large shield stops the boss's unblockable blows.</summary>
    public bool BreaksLargeShields { get; init; }

    /// <summary>Factor for each kind of damage that the boss takes.</summary>
    public float Blade { get; init; } = 1;

    public float Pierce { get; init; } = 1;

    public float Bleed { get; init; } = 1;

    public float Fire { get; init; } = 1;

    /// <summary>
    /// Whether the boss's own class weighs a blow by where it lands, in place of <see cref="Blade"/> and <see cref="Pierce"/>.
    /// </summary>
    public bool HasOwnBlowScale { get; init; }

    public bool HasOwnThrownScale { get; init; }

    public required Colour TrailColour { get; init; }

    public required EpicRouteArt.Outlined Emblem { get; init; }

    public required string Herald { get; init; }

    /// <summary>
    /// Text for the beginning of the boss's rage, as <see cref="CalmLine"/> is for its end. Without a text nothing is announced.
    /// </summary>
    public string? RageLine { get; init; }

    public string? CalmLine { get; init; }

    /// <summary>Text for the boss's fall, with the glory that it is worth.</summary>
    public required string FallLine { get; init; }

    /// <summary>Text for each step along the boss's route, with the places reached and the length of the route.</summary>
    public required string TrailProgress { get; init; }

    public required string TrailComplete { get; init; }

    public float this[DamageKind kind] => kind switch
    {
        DamageKind.Blade => Blade,
        DamageKind.Pierce => Pierce,
        DamageKind.Bleed => Bleed,
        DamageKind.Fire => Fire,
    };

    public static UltimateBoss? ById(string? id) => All.FirstOrDefault(boss => boss.Id == id);

    /// <summary>Returns the great boss that a body is, or null.</summary>
    public static UltimateBoss? Of(Component? body)
    {
        var boss = body != null ? body.Get<GreatBoss>() : null;
        return boss != null ? boss.Definition : null;
    }
}
