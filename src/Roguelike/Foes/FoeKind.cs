namespace Roguelike.Foes;

/// <summary>
/// By what one kind of foe differs from the others: when a wave calls him, what he looks like and what those must know who meet
/// him. A new kind is a new row at the end of <see cref="All"/>; how it fights is its class's own.
/// </summary>
/// <param name="Name">For the log.</param>
/// <param name="Cost">What a wave pays for him.</param>
/// <param name="Unlock">The first wave that may call him.</param>
/// <param name="Weight">How often he is called among those of his rank.</param>
/// <param name="Group">How many come when he is called.</param>
public sealed record FoeKind(string Name, float Cost, int Unlock, FoeRank Rank, float Weight, int Group)
{
    public static readonly FoeKind
        Thrall = new("thrall", 1, 1, FoeRank.Basic, 6, 6),
        ChainBound = new("chain-bound", 2, 5, FoeRank.Basic, 1, 3)
        {
            Worn = 16, Coat = new(.72f, .78f, .92f), Size = 1.12f, Danger = 2, Mass = 1.5f, Elite = true, Prized = true,
            Become = static thrall => thrall.Add<ChainBound>(),
        },
        Shield = new("shield", 2, 3, FoeRank.Basic, 1, 3)
        {
            Worn = 1, Danger = 1, Mass = 1.5f, Become = static thrall => thrall.RaiseShield(),
        },
        Slinger = new("slinger", 3, 3, FoeRank.Basic, 1, 3) { Called = "a slinger", Body = Troupe.Slinger, Ranged = true, Danger = 3 },
        Pyromaniac = new("pyromaniac", 4, 4, FoeRank.Basic, 1, 3)
        {
            Worn = 8, Coat = new(1.05f, .78f, .5f), Toughness = .7f, Danger = 4, Elite = true, Prized = true,
            Become = static thrall => thrall.LightBrand(),
        },
        BloodSworn = new("blood-sworn", 5, 3, FoeRank.Elite, 1, 2)
        {
            Worn = 4, Coat = new(1, .5f, .46f), Size = 1.12f, Toughness = 1.8f, Danger = 6, Mass = 1.5f, Elite = true, Prized = true,
            Undaunted = true, Become = static thrall => thrall.Add<BloodSworn>(),
        },
        Drummer = new("drummer", 2, 4, FoeRank.Basic, .5f, 3)
        {
            Worn = 2, Danger = 5, Prized = true, Become = static thrall => thrall.Add<VotaDrummer>(),
        },
        Abrek = new("abrek", 20, 7, FoeRank.Lurker, 1, 1)
        {
            Called = "an abrek", Body = Troupe.Ambusher, Danger = 7, Mass = 1.5f, Prized = true,
        },
        Giant = new("giant", 15, 1, FoeRank.Champion, 3, 1) { Called = "an Ulmar", Body = Troupe.Giant, Mass = 4, Prized = true },
        EliteGiant = Giant with { Name = "elite giant", Cost = 22.5f, Unlock = 2, Weight = 1.5f },
        DualGiant = Giant with { Name = "great giant", Cost = 37.5f, Unlock = 5, Weight = 1 };

    public static IReadOnlyList<FoeKind> All { get; } =
        [Thrall, ChainBound, Shield, Slinger, Pyromaniac, BloodSworn, Drummer, Abrek, Giant, EliteGiant, DualGiant];

    /// <summary>What the end of a run calls him when he has killed the hero. Most trades of thralls are just called thralls.</summary>
    public string Called { get; init; } = "a thrall";

    public Template Body { get; init; } = Troupe.Thrall;

    /// <summary>The number by which guests are told what a thrall is; 0 where his body already shows it.</summary>
    public byte Worn { get; init; }

    /// <summary>The colour of his clothes, where it isn't the body's own.</summary>
    public Colour? Coat { get; init; }

    public float Size { get; init; } = 1;

    /// <summary>A factor for his health.</summary>
    public float Toughness { get; init; } = 1;

    /// <summary>He keeps his distance.</summary>
    public bool Ranged { get; init; }

    /// <summary>Skills pick the foe with the highest number first. The ambusher has it.</summary>
    public int Danger { get; init; }

    /// <summary>How much of a heavy blow is spent on him.</summary>
    public float Mass { get; init; } = 1;

    /// <summary>A guard tires more under his blows.</summary>
    public bool Elite { get; init; }

    /// <summary>Who kills him out of hiding may vanish again at once.</summary>
    public bool Prized { get; init; }

    /// <summary>Neither a shove nor a fright stops him.</summary>
    public bool Undaunted { get; init; }

    /// <summary>Gives a plain thrall what only this kind has, besides its looks and health: a shield, a drum, a way to fight.</summary>
    public Action<ThrallWarrior>? Become { get; init; }

    public bool IsGiant => Rank == FoeRank.Champion;

    /// <summary>Comes with the pack and fights by hand.</summary>
    public bool IsMelee => Rank is FoeRank.Basic or FoeRank.Elite && !Ranged;

    /// <summary>Null for heroes and their kin.</summary>
    public static FoeKind? Of(Component? body)
    {
        var foe = body != null ? body.Get<Foe>() : null;
        return foe != null ? foe.Kind : null;
    }

    public override string ToString() => Name;
}
