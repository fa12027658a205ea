namespace Roguelike.Foes;

/// <summary>
/// Properties in which kinds of foes differ, from the waves that they join to their looks and their danger. A new kind is a new row at
/// the end of <see cref="All"/>; how it fights is up to its class.
/// </summary>
/// <param name="Name">Name for the log.</param>
/// <param name="Cost">Part of a wave's budget that each foe costs.</param>
/// <param name="FirstWave">The first wave that he may join.</param>
/// <param name="Weight">Chance to be chosen, relative to other kinds of his rank.</param>
/// <param name="GroupSize">Number of foes that come when the kind is chosen.</param>
public sealed record FoeKind(string Name, float Cost, int FirstWave, FoeRank Rank, float Weight, int GroupSize)
{
    public static readonly FoeKind
        Thrall = new("thrall", Cost: 1, FirstWave: 1, FoeRank.Basic, Weight: 6, GroupSize: 6),
        ChainBound = new("chain-bound", 2, 5, FoeRank.Basic, 1, 3)
        {
            Worn = 16, ClothesColour = new(.72f, .78f, .92f), Size = 1.12f, Danger = 2, Mass = 1.5f, Elite = true, RefreshesStealth = true,
            Equip = static thrall => thrall.Add<ChainBound>(),
        },
        Shield = new("shield", 2, 3, FoeRank.Basic, 1, 3)
        {
            Worn = 1, Danger = 1, Mass = 1.5f, Equip = static thrall => thrall.RaiseShield(),
        },
        Slinger = new("slinger", 3, 3, FoeRank.Basic, 1, 3)
            { Body = FighterTemplates.Slinger, IsRanged = true, Danger = 3 },
        Pyromaniac = new("pyromaniac", 4, 4, FoeRank.Basic, 1, 3)
        {
            ShortName = "pyro", Worn = 8, ClothesColour = new(1.05f, .78f, .5f), HealthFactor = .7f, Danger = 4, Elite = true,
            RefreshesStealth = true, Equip = static thrall => thrall.LightBrand(),
        },
        BloodSworn = new("blood-sworn", 5, 3, FoeRank.Elite, 1, 2)
        {
            Worn = 4, ClothesColour = new(1, .5f, .46f), Size = 1.12f, HealthFactor = 1.8f, Danger = 6, Mass = 1.5f, Elite = true,
            RefreshesStealth = true, IsUnshakable = true, Equip = static thrall => thrall.Add<BloodSworn>(),
        },
        Drummer = new("drummer", 2, 4, FoeRank.Basic, .5f, 3)
        {
            Worn = 2, Danger = 5, RefreshesStealth = true, Equip = static thrall => thrall.Add<VotaDrummer>(),
        },
        Abrek = new("abrek", 20, 7, FoeRank.Lurker, 1, 1)
        {
            Body = FighterTemplates.Ambusher, Danger = 7, Mass = 1.5f, RefreshesStealth = true,
        },
        Giant = new("giant", 15, 1, FoeRank.Champion, 3, 1)
            { Body = FighterTemplates.Giant, Mass = 4, RefreshesStealth = true },
        EliteGiant = Giant with { Name = "elite giant", Cost = 22.5f, FirstWave = 2, Weight = 1.5f },
        DualGiant = Giant with { Name = "great giant", Cost = 37.5f, FirstWave = 5, Weight = 1 };

    public static IReadOnlyList<FoeKind> All { get; } =
        [Thrall, ChainBound, Shield, Slinger, Pyromaniac, BloodSworn, Drummer, Abrek, Giant, EliteGiant, DualGiant];

    /// <summary>Name for the log where it counts the foes of a wave.</summary>
    public string ShortName { get => field ?? Name; init; }

    public Template Body { get; init; } = FighterTemplates.Thrall;

    /// <summary>Number by which guests are told a thrall's kind, or 0 if his body already shows it.</summary>
    public byte Worn { get; init; }

    /// <summary>Colour of the foe's clothes, or null for the body's own.</summary>
    public Colour? ClothesColour { get; init; }

    public float Size { get; init; } = 1;

    /// <summary>Factor for the foe's health.</summary>
    public float HealthFactor { get; init; } = 1;

    /// <summary>Whether the foe fights from a distance.</summary>
    public bool IsRanged { get; init; }

    /// <summary>Priority for skills that choose a target: the highest number comes first.</summary>
    public int Danger { get; init; }

    /// <summary>How much of a heavy blow's strength the foe uses up when it cuts through a crowd.</summary>
    public float Mass { get; init; } = 1;

    /// <summary>Whether the foe's blows cost a guarding hero more stamina.</summary>
    public bool Elite { get; init; }

    /// <summary>Whether a hero who kills the foe from hiding may vanish again after a few seconds.</summary>
    public bool RefreshesStealth { get; init; }

    /// <summary>Whether neither shoves nor fear stop the foe.</summary>
    public bool IsUnshakable { get; init; }

    /// <summary>Gives a plain thrall the equipment and behaviour of this kind, such as a shield or a drum.</summary>
    public Action<ThrallWarrior>? Equip { get; init; }

    public bool IsGiant => Rank == FoeRank.Champion;

    /// <summary>Whether the foe comes with the pack and fights at close range.</summary>
    public bool IsMelee => Rank is FoeRank.Basic or FoeRank.Elite && !IsRanged;

    /// <summary>Returns a foe's kind, or null for heroes and their kinsmen.</summary>
    public static FoeKind? Of(Component? body)
    {
        var foe = body != null ? body.Get<Foe>() : null;
        return foe != null ? foe.Kind : null;
    }

    public override string ToString() => Name;
}
