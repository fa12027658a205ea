namespace Roguelike.Maps;

/// <summary>
/// A gate that opens onto the next place of the road. Its sign tells what kind of place that is. Behind the party, the gate caves in.
/// </summary>
public sealed partial class ExitGate : ArenaPassage
{
    private const float SwingSeconds = .7f;

    /// <summary>Seconds over which the stones pile up that close the mouth behind the party.</summary>
    private const float PileSeconds = .35f;

    /// <summary>Degrees by which each leaf of the door swings open.</summary>
    private const float OpenAngle = 92;

    /// <summary>Metres from the mouth to the doors.</summary>
    private const float GateDepth = .7f;

    /// <summary>Metres from the mouth to the rocks that fall behind the party.</summary>
    private const float RockfallDepth = .6f;

    private static Material? timber, iron;
    private static List<ExitGate> live = [];

    private Transform leftDoor = null!, rightDoor = null!;
    private Collider barrier = null!;
    private MeshRenderer signFace = null!, rag = null!;
    private int seed;
    private bool closed;

    /// <summary>The gates of the arena that the party is in.</summary>
    public static IReadOnlyList<ExitGate> Live => live;

    public static bool AnyOpen => live.Exists(static gate => gate != null && gate.IsOpen);

    public bool IsOpen { get; private set; }

    public RouteNode Node { get; private set; }

    public RouteAddress Target { get; set; }

    /// <summary>The routes to great bosses that lead on through this gate.</summary>
    public IReadOnlyList<EpicRoute> EpicRoutes { get; private set; } = [];

    /// <param name="signSide">1 sets the sign to the right of the mouth, -1 to the left.</param>
    public void BuildGate(int signSide, int gateSeed)
    {
        seed = gateSeed;
        timber ??= new(Kit.Wood ?? new Material(Shader.Find("Standard")))
        {
            Name = "GateTimber", Texture = Kit.Planks, Colour = Kit.Planks is null ? new(.36f, .25f, .15f) : new(1, .87f, .75f),
        };
        iron ??= new(Kit.Wood ?? new Material(Shader.Find("Standard"))) { Name = "GateIron", Colour = new(.13f, .12f, .11f) };
        // Each pillar and the arch thin out whole. Joined with the rocks around them, they would be cut into ragged pieces.
        if (Kit.Blocks.Length > 0)
            foreach (var part in GatewayMasonry.Stonework(Kit.Blocks, new(seed)))
            {
                var shown = Visual("Gateway", part, Kit.Stone, new(0, 0, GateDepth), Quaternion.Identity, Vector3.One);
                shown.Multiply(StoneTint);
                shown.Owner.Add<OcclusionGroup>().ShowsFight = false;
            }
        leftDoor = Leaf("LeftDoor", 1);
        rightDoor = Leaf("RightDoor", -1);
        barrier = Solid("Bar", new(0, RockHeight / 2, GateDepth), new(4.6f, RockHeight, .8f));
        foreach (var side in Sides) Solid("GateStone", new(3.05f * side, RockHeight / 2, GateLength / 2), new(1.5f, RockHeight, GateLength));
        RaiseSign(signSide);
        CloseFenceGap(signSide);
    }

    /// <summary>Swings the gate open and shows on its sign what lies ahead. Only the first call counts.</summary>
    public void Open(RouteNode node)
    {
        if (IsOpen) return;
        Node = node;
        IsOpen = true;
        barrier.Enabled = false;
        EpicRoutes = UltimateRoute.RoutesOnto(ArenaMapDirector.RunSeed, RouteTrail.Visited, Target);
        Colour[] trails = [.. EpicRoutes.Select(static route => route.Boss.TrailColour)];
        var board = trails.Length == 0 ? SignBoardArt.Carved(node) : SignBoardArt.Painted(node, trails);
        signFace.Material!.Texture = board;
        if (OcclusionDither.Partner(signFace.Material) is { } twin) twin.Texture = board;
        rag.Tint(RoutePlace.Of(node).Accent);
        rag.Owner.SetActive(true);
        Run(SwingOpen());
    }

    /// <summary>Opens the end of the gorge, since the next arena continues it from there.</summary>
    public void JoinNextArena()
    {
        if (EndCap != null) EndCap.Enabled = false;
        if (Road != null) Road.SetActive(false);
    }

    /// <summary>Lets the mouth cave in behind the party. Only the first call counts.</summary>
    public void CloseBehind()
    {
        if (closed) return;
        closed = true;
        Dice = new(seed + 7);
        var before = Owner.GetAllInChildren<MeshRenderer>();
        BlockWithRocks(RockfallDepth, -.55f, caveIn: true);
        MergeDressing();
        Run(PileUp([.. Owner.GetAllInChildren<MeshRenderer>().Except(before)]));
        var position = Mouth + RockfallDepth * Out;
        JuiceKit.PlaySlam(position);
        JuiceKit.PlayCrumble(position);
        // Dust on both sides, since the party stands beyond the stones.
        foreach (var side in (ReadOnlySpan<float>)[0, 2.2f]) JuiceKit.SlamDust(position + side * Out, 1.4f);
    }

    /// <summary>Whether a point lies where the stones come down when the mouth caves in.</summary>
    public bool IsUnderRockfall(Vector3 point)
    {
        var local = Transform.PointToLocal(point);
        return MathF.Abs(local.X) < 4 && local.Z is > -5 and < 2.5f;
    }

    internal static void Replace(IEnumerable<ExitGate> gates) => live = [.. gates];

    private IEnumerator<Wait> SwingOpen()
    {
        JuiceKit.PlayWoodThud(Mouth, .6f);
        for (var time = 0f; time < 1; time += Clock.Delta / SwingSeconds)
        {
            Swing(1 - (1 - time) * (1 - time));
            yield return Wait.Frame;
        }
        Swing(1);
        foreach (var door in (ReadOnlySpan<Transform>)[leftDoor, rightDoor]) OcclusionDither.Measure(door.Owner.Get<MeshRenderer>()!);
        JuiceKit.SlamDust(Mouth + 1.5f * Out, .7f);
    }

    /// <summary>Lets the stones that close the mouth pile up.</summary>
    private static IEnumerator<Wait> PileUp(MeshRenderer[] stones)
    {
        Vector3[] scales = [.. stones.Select(static stone => stone.Transform.LocalScale)];
        for (var time = 0f; time < 1; time += Clock.Delta / PileSeconds)
        {
            Raise(time);
            yield return Wait.Frame;
        }
        Raise(1);
        foreach (var stone in stones) OcclusionDither.Measure(stone);

        void Raise(float share)
        {
            for (var i = 0; i < stones.Length; i++) stones[i].Transform.LocalScale = scales[i] * new Vector3(1, .1f + .9f * share, 1);
        }
    }

    private void Swing(float open)
    {
        leftDoor.LocalRotation = Rotations.About(Vector3.UnitY, -OpenAngle * open);
        rightDoor.LocalRotation = Rotations.About(Vector3.UnitY, OpenAngle * open);
    }

    private Transform Leaf(string name, int inward)
    {
        var leaf = Visual(
            name, GatewayMasonry.DoorLeaf(inward), timber, new(-inward * GatewayMasonry.Half, 0, GateDepth), Quaternion.Identity, Vector3.One);
        leaf.Materials = [timber, iron];
        return leaf.Transform;
    }

    private void RaiseSign(int side)
    {
        // The block reaches back to the gate, so that walkers can't get caught behind the board.
        Solid("SignFoot", new(3.55f * side, BlockHeight / 2, -.75f), new(2.5f, BlockHeight, 1.5f));
        SceneObject sign = new("RoadSign", Transform);
        sign.Add<OcclusionGroup>();
        sign.Transform.PlaceLocally(new(3.5f * side, 0, -1.3f), Rotations.About(Vector3.UnitY, 180 - 18 * side));
        Part("Post", new(0, 1.75f, -.14f), 2, new(.24f, 3.5f, .24f));
        Part("Board", new(0, 2.45f, 0), -1.5f, new(1.85f, 1.5f, .12f)).Tint(new(.62f, .55f, .47f));
        Part("Gable", new(0, 3.2f, -.02f), 43.5f, new(1.05f, 1.05f, .1f)).Tint(new(.496f, .44f, .376f));
        Material carved = new(Kit.Wood ?? new Material(Shader.Find("Standard")))
        {
            Name = "SignFace", Texture = SignBoardArt.Blank, Colour = Colour.White,
        };
        // Signs hang in the shade and must be read from across the arena, so they glow a little.
        carved.SetKeyword("_EMISSION", true);
        carved.Set("_EmissionColor", new Vector4(.55f, .52f, .48f, 1));
        signFace = Visual("Face", Primitives.Quad, carved, new(0, 2.45f, .065f), Rotations.Euler(0, 180, 1.5f), new(1.8f, 1.45f, 1), sign.Transform);
        rag = Part("Rag", new(.15f, 1.35f, .02f), -12, new(.1f, .55f, .03f));
        rag.Owner.SetActive(false);

        MeshRenderer Part(string name, Vector3 position, float roll, Vector3 scale) =>
            Visual(name, Kit.Timber, Kit.Wood, position, Rotations.About(Vector3.UnitZ, roll), scale, sign.Transform);
    }
}
