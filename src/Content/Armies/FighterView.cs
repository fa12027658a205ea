using System.Numerics;
using Content.Armies.BakedPoses;
using Content.Armies.Figures;
using Engine;
using Engine.Numerics;

namespace Content.Armies;

/// <summary>
/// The visible body of one fighter in a battle. It walks and runs by itself as the object moves that it follows, its feet at the pace
/// of the ground; all else comes from calls.
/// </summary>
public sealed partial class FighterView
{
    private readonly ArmyView army;
    private readonly Dice dice;
    private readonly BakedBody bakedBody;
    private readonly Transform body;
    private readonly int bodyIndex;
    /// <summary>Factor by which the body is enlarged, and the brightness of its dye. No two fighters look quite the same.</summary>
    private readonly float size, shade;
    /// <summary>Time of the army's clock, <see cref="ArmyView.Now"/>.</summary>
    private readonly double appearedAt;
    private ShownPose pose;
    private Pulse pulse;

    /// <summary>The dye of the fighter's side, packed by <see cref="Livery.Pack"/>.</summary>
    private float livery;

    internal FighterView(ArmyView army, FighterKind kind, int bodyIndex, Transform body, Dice dice)
    {
        (this.army, this.bodyIndex, this.body, this.dice, Kind) = (army, bodyIndex, body, dice, kind);
        bakedBody = army.BakedBodies[bodyIndex];
        Seed = dice.Next();
        shade = 1 + dice.Around(.13f);
        size = Look.Size + dice.Around(.05f);
        pose.Share = Seed;
        Place = body.Position;
        turn = TurnOf(body);
        appearedAt = army.Now;
    }

    public FighterKind Kind { get; }

    internal FighterLook Look => FighterLook.Of(Kind);

    /// <summary>The colours of the fighter's side.</summary>
    public Banner Banner
    {
        get;
        set
        {
            field = value;
            Dye();
        }
    } = Banner.Nobody;

    /// <summary>Whether the fighter stands on a stronghold's decks, where no foe can reach him.</summary>
    public bool IsOnDeck { get; init; }

    /// <summary>The mutation whose colour a boss's banners show.</summary>
    public int? Mutation
    {
        get;
        set
        {
            field = value;
            Dye();
        }
    }

    /// <summary>Share of the fighter's health that is left, for the bar above his head. At 1 there is no bar.</summary>
    public float Health { get; set; } = 1;

    public bool IsAlive { get; private set; } = true;

    /// <summary>Metres from the soles to the top of the head.</summary>
    public float Height => bakedBody.Height * size;

    /// <summary>Where the fighter's feet are.</summary>
    public Vector3 Place { get; private set; }

    /// <summary>A random number from 0 to 1, which sets this fighter apart from others who do the same.</summary>
    internal float Seed { get; }

    /// <summary>Share of health before the last blows, which the bar still shows in a pale colour for a moment.</summary>
    internal float Faded { get; private set; } = 1;

    /// <summary>Where the fighter's left hand is.</summary>
    internal Vector3 Hand => Transform(bakedBody.Hand[pose.Read(bakedBody).Row]);

    /// <summary>Whether the fighter carries a torch at night. Those on decks stand in the light of their stronghold.</summary>
    internal bool CarriesTorch => IsAlive && !IsOnDeck;

    internal ref readonly ShownPose Pose => ref pose;

    internal BakedBody BakedBody => bakedBody;

    internal void Show(ArmyRenderer ranks) =>
        ranks.Show(bodyIndex, Place - new Vector3(0, sunkMetres, 0), turn, size * pulse.Size * (1 - MathF.Pow(insideShare, 4)), livery, ref pose);

    /// <summary>Returns where a point of the body is in the world.</summary>
    internal Vector3 Transform(Vector3 point)
    {
        var (sin, cos) = MathF.SinCos(turn);
        return Place + new Vector3(point.X * cos + point.Z * sin, point.Y, point.Z * cos - point.X * sin) * size;
    }

    private static float TurnOf(Transform body)
    {
        var ahead = body.Forward;
        return MathF.Atan2(ahead.X, ahead.Z);
    }

    private void Dye() => livery = Livery.Pack((Mutation is { } mutation ? Mutations.Dye(mutation) : Banner.Cloth) * shade);
}
