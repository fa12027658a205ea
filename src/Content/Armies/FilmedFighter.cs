using System.Numerics;
using Content.Armies.Figures;
using Content.Armies.Films;
using Engine;
using Engine.Numerics;

namespace Content.Armies;

/// <summary>
/// One who takes part in a battle, as he is seen. He walks and runs by himself as the object moves that he follows, his feet at the
/// pace of the ground; everything else he is told.
/// </summary>
public sealed partial class FilmedFighter
{
    private readonly Army army;
    private readonly Dice dice;
    private readonly Reel reel;
    private readonly Transform body;
    private readonly int film;
    private readonly float size, shade;
    private Appearance look;
    private Pulse pulse;

    internal FilmedFighter(Army army, Kind kind, int film, Transform body, Dice dice)
    {
        (this.army, this.film, this.body, this.dice, Kind) = (army, film, body, dice, kind);
        (reel, Luck, shade) = (army.Reels[film], dice.Next(), 1 + dice.Around(.13f));
        size = (kind is Kind.Thrall or Kind.Slinger ? 1.1f : 1) + dice.Around(.05f);
        look.Share = Luck;
        (Place, turn) = (body.Position, TurnOf(body));
    }

    public Kind Kind { get; }

    /// <summary>Whose he is.</summary>
    public Banner Banner
    {
        get;
        set
        {
            field = value;
            Dye();
        }
    }

    = Banner.Nobody;

    /// <summary>Whether he stands on a stronghold's decks, where nobody meets him.</summary>
    public bool IsOnDeck { get; init; }

    /// <summary>Which mutation a boss's banners show.</summary>
    public int? Mutation
    {
        get;
        set
        {
            field = value;
            Dye();
        }
    }

    /// <summary>The share of his health that is left, for the bar over his head. Who is whole shows none.</summary>
    public float Health { get; set; } = 1;

    public bool IsAlive { get; private set; } = true;

    /// <summary>How tall he stands, in metres.</summary>
    public float Height => reel.Height * size;

    /// <summary>Where his feet are.</summary>
    public Vector3 Place { get; private set; }

    internal float Luck { get; }

    /// <summary>The health that he had a moment ago, which his bar still shows.</summary>
    internal float Faded { get; private set; } = 1;

    /// <summary>Where his left hand is.</summary>
    internal Vector3 Hand => Transform(reel.Hand[look.Read(reel).Row]);

    /// <summary>One in three does, or an army would look like a procession.</summary>
    internal bool CarriesTorch => IsAlive && Luck < .34f && Kind is not (Kind.Archer or Kind.Slinger or Kind.Warlord);

    internal ref readonly Appearance Look => ref look;

    internal Reel Reel => reel;

    internal void Show(Ranks ranks) =>
        ranks.Show(film, Place - new Vector3(0, sunk, 0), turn, size * pulse.Size * (1 - MathF.Pow(inside, 4)), livery, ref look);

    /// <summary>A place of his body in the world.</summary>
    internal Vector3 Transform(Vector3 own)
    {
        var (sin, cos) = MathF.SinCos(turn);
        return Place + new Vector3(own.X * cos + own.Z * sin, own.Y, own.Z * cos - own.X * sin) * size;
    }

    private static float TurnOf(Transform body)
    {
        var ahead = body.Forward;
        return MathF.Atan2(ahead.X, ahead.Z);
    }

    private void Dye() => livery = Livery.Pack((Mutation is { } mutation ? Mutations.Dye(mutation) : Banner.Cloth) * shade);
}
