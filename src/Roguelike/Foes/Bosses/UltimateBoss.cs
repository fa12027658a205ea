namespace Roguelike.Foes;

/// <summary>
/// A great boss, who waits at the end of a route of his own: his strength, his looks and the lines that tell of him. How he fights is
/// his <see cref="GreatBoss"/>'s own. A new one is a new row, at the end of <see cref="All"/>.
/// </summary>
/// <param name="Number">His place in the trials and his bit in the deed of having felled them all; saved games keep it.</param>
/// <param name="TrailSign">The emblem carved along his route.</param>
public sealed record UltimateBoss(int Number, string Id, string Name, string TrailSign)
{
    private const float Weak = 1.5f, Resist = .5f;

    public static readonly UltimateBoss
        Seska = new(2, "seska", "Rozer Adodu, the Steel Ulmar", "steel")
        {
            Health = 10, Damage = 1.5f, Body = Troupe.SwordGiant, Rise = SeskaBoss.Make,
            Blade = Resist, Pierce = Resist, Fire = Weak, PricesBlows = true, PricesThrown = true,
            TrailColour = new(.62f, .67f, .74f), Emblem = EpicRouteArt.Sword,
            Herald = "ROZER ADODU, THE STEEL ULMAR, COMES — STRIKE HIS KNEES!",
            RageLine = "Rozer Adodu rages — no retreat!", CalmLine = "Rozer Adodu's rage cools",
            FallLine = "Rozer Adodu falls! +{0} Glory",
            TrailProgress = "Route of steel: {0} of {1}", TrailComplete = "Steel rings on the summit — Rozer Adodu waits!",
        },
        Pkharmat = new(1, "pkharmat", "Pkharmat the Smith", "fire")
        {
            Health = 8.5f, Damage = 1.7f, Body = Troupe.Smith, Rise = PkharmatBoss.Make, Fiery = true, Blade = Weak, Fire = Resist,
            TrailColour = new(.72f, .37f, .2f), Emblem = EpicRouteArt.Flame,
            Herald = "PKHARMAT THE SMITH COMES — MIND HIS FIRE!",
            FallLine = "Pkharmat the Smith falls! +{0} Glory",
            TrailProgress = "Route of fire: {0} of {1}", TrailComplete = "The smith's forge stirs — Pkharmat waits at the summit!",
        },
        Sarmak = new(3, "sarmak", "Sartal Sarmak", "blueflame")
        {
            Health = 17, Damage = 2.1f, Body = Troupe.Giant, Rise = SarmakBoss.Make, Fiery = true,
            Blade = Resist, Pierce = Resist, Bleed = Weak, PricesBlows = true,
            TrailColour = new(.25f, .47f, .56f), Emblem = EpicRouteArt.Waves,
            Herald = "SARTAL SARMAK RISES — MIND HIS BLUE FLAME!",
            RageLine = "Sarmak rages — the ground burns!", CalmLine = "Sarmak's rage cools",
            FallLine = "Sartal Sarmak falls! +{0} Glory",
            TrailProgress = "Route of blue flame: {0} of {1}", TrailComplete = "Blue flame on the summit — Sarmak waits!",
        };

    public static IReadOnlyList<UltimateBoss> All { get; } = [Seska, Pkharmat, Sarmak];

    /// <summary>Whether he may be met at all.</summary>
    public bool FightReady { get; init; } = true;

    /// <summary>What his fall is worth.</summary>
    public int Glory { get; init; } = 3;

    /// <summary>How much more than a giant of his wave he bears and deals.</summary>
    public required float Health { get; init; }

    public required float Damage { get; init; }

    public required Template Body { get; init; }

    /// <summary>Makes a warlord with that body the boss.</summary>
    public required Action<UlmarGiant> Rise { get; init; }

    /// <summary>Not even a large shield stops those blows of his that can't be blocked.</summary>
    public bool Fiery { get; init; }

    /// <summary>How he takes each kind of damage.</summary>
    public float Blade { get; init; } = 1;

    public float Pierce { get; init; } = 1;

    public float Bleed { get; init; } = 1;

    public float Fire { get; init; } = 1;

    /// <summary>He prices a blow himself, by where it lands.</summary>
    public bool PricesBlows { get; init; }

    public bool PricesThrown { get; init; }

    public required Colour TrailColour { get; init; }

    public required EpicRouteArt.Outlined Emblem { get; init; }

    public required string Herald { get; init; }

    /// <summary>Announced when his rage begins; <see cref="CalmLine"/> when it ends. Without a line nothing is announced.</summary>
    public string? RageLine { get; init; }

    public string? CalmLine { get; init; }

    /// <summary>Announced when he falls, with the glory that he is worth.</summary>
    public required string FallLine { get; init; }

    /// <summary>Told with the nodes taken and the length of the route.</summary>
    public required string TrailProgress { get; init; }

    public required string TrailComplete { get; init; }

    public float this[DamageKind kind] => kind switch
    {
        DamageKind.Blade => Blade,
        DamageKind.Pierce => Pierce,
        DamageKind.Bleed => Bleed,
        _ => Fire,
    };

    public static UltimateBoss? ById(string? id) => All.FirstOrDefault(boss => boss.Id == id);

    /// <summary>The great boss that a body is, if it is one.</summary>
    public static UltimateBoss? Of(Component? body)
    {
        var boss = body != null ? body.Get<GreatBoss>() : null;
        return boss != null ? boss.Definition : null;
    }
}
