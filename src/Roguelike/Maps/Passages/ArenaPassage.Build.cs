using Content.Places;

namespace Roguelike.Maps;

public partial class ArenaPassage
{
    private const float GorgeLength = PassageLayout.Length;

    /// <summary>Metres of the height of blocks that stop walkers but not the camera.</summary>
    protected const float BlockHeight = 1.6f;

    /// <summary>Metres of the height up to which rock and stonework keep the camera out.</summary>
    protected const float RockHeight = 4;

    /// <summary>Metres from a gate's mouth to the rocks, which begin where the stakes of the arena end.</summary>
    protected const float GateLength = 2.3f;

    /// <summary>Metres from the mouth to the road that continues the gorge.</summary>
    private const float RoadStart = 14.8f;

    /// <summary>
    /// Metres by which the ground of a way in lies above that of the gate before it. Both cover the place where the two gorges meet.
    /// </summary>
    private const float JoinedLift = .01f;

    /// <summary>Size below which stones are left out first when less detail is drawn.</summary>
    private const float Small = .5f;

    private const string Pebble = "PassagePebble";

    private static readonly Colour Underground = new(.42f, .4f, .37f);

    /// <summary>
    /// A square of ground in several pieces. Lamplight is computed at corners only, so a single piece would spread the light of a
    /// brazier at one corner all the way across.
    /// </summary>
    private static readonly Lazy<Mesh> Tile = new(static () => MeshPiece.Join("GroundTile",
    [
        .. from piece in Enumerable.Range(0, 8)
        let corner = new Vector3(piece % 4 / 4f - .375f, piece / 4 / 2f - .25f, 0)
        select new MeshPiece(Primitives.Quad, 0, Matrix4x4.CreateScale(1 / 4f, 1 / 2f, 1) * Matrix4x4.CreateTranslation(corner)),
    ]));

    private readonly List<MeshRenderer> grounds = [];
    private PassageKit kit = new();
    private Dice dice = new(0);
    private PlantDetail? detail;
    private PassageSpot[] neighbours = [];
    private float groundLift;

    protected SceneObject? Road { get; private set; }

    protected PassageKit Kit => kit;

    protected Colour StoneTint { get; private set; } = Colour.White;

    protected Dice Dice { get => dice; set => dice = value; }

    /// <param name="others">All passages of the arena. Two exits lie close beside each other.</param>
    /// <param name="joined">Whether the arena was built beyond another one's gate, whose gorge this one continues.</param>
    public void Build(
        PassageSpot spot, IReadOnlyList<PassageSpot> others, PassageKit art, Dice chance, bool joined, Colour groundTint, Colour propTint)
    {
        (Spot, kit, dice, StoneTint) = (spot, art, chance, propTint);
        neighbours = [.. others.Where(other => other.Exit && spot.Exit && other != spot)];
        Transform.PlaceLocally(spot.Mouth, Rotations.Look(spot.Out));
        detail = Add<PlantDetail>();
        // Walkers meet only invisible blocks: a floor, a wall at each side and, until another arena continues the gorge, one at its end.
        Solid("Floor", new(0, -.48f, 7), new(9.6f, 1, 16));
        // The rocks of a way in are low at its end. Those of a way out are hidden there by the gate's stonework, which is narrower than they
        // are.
        var rockStart = spot.Exit ? GateLength : 3.5f;
        foreach (var side in Sides)
        {
            Solid("Wall", new(3.55f * side, BlockHeight / 2, GorgeLength / 2), new(2.5f, BlockHeight, GorgeLength));
            Solid("Rock", new(3.55f * side, RockHeight / 2, (rockStart + GorgeLength) / 2), new(2.5f, RockHeight, GorgeLength - rockStart));
        }
        if (spot.Exit || !joined) EndCap = Solid("EndCap", new(0, BlockHeight / 2, 14.5f), new(9.6f, BlockHeight, 1));
        var plinth = Visual("Plinth", Primitives.Cube, kit.Stone, new(0, -5, 7.4f), Quaternion.Identity, new(9, 8, 15.2f));
        plinth.Tint(Underground);
        groundLift = joined && !spot.Exit ? JoinedLift : 0;
        LayGround(groundTint);
        BuildSides(groundTint);
        Scatter();
        if (!spot.Exit && !joined)
        {
            foreach (var x in (ReadOnlySpan<float>)[-1.6f, 0, 1.6f]) Boulder(new(x, -.2f, 14.9f), 3.2f, 1.1f);
            BlockWithRocks(depth: 8.1f, spread: .7f);
        }
        if (spot.Exit) LayRoad(groundTint);
    }

    protected static ReadOnlySpan<float> Sides => [-1, 1];

    /// <summary>Colours the ground like that of the arena around it.</summary>
    public void TintGround(Colour tint)
    {
        foreach (var ground in grounds)
            if (ground != null) ground.Tint(tint);
    }

    /// <summary>Adds an invisible block that stops walkers.</summary>
    protected Collider Solid(string name, Vector3 position, Vector3 size)
    {
        SceneObject block = new(name, Transform);
        block.Transform.LocalPosition = position;
        var box = block.Add<BoxCollider>();
        box.Size = size;
        return box;
    }

    protected MeshRenderer Visual(
        string name, Mesh shape, Material? material, Vector3 position, Quaternion turn, Vector3 scale, Transform? under = null)
    {
        SceneObject part = new(name, under.OrNull() ?? Transform);
        part.Transform.PlaceLocally(position, turn);
        part.Transform.LocalScale = scale;
        var renderer = part.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (shape, material);
        return renderer;
    }

    /// <param name="squat">Height as a share of the size.</param>
    protected Transform? Boulder(Vector3 position, float size, float squat, Colour? tint = null, Transform? under = null)
    {
        // An enlarged stone would show how few sides it has, so large ones are made of ledges.
        var large = size > 1.2f && kit.Ledges.Length > 0;
        Vector3 turn = new(16 * (dice.Next() - .5f), 360 * dice.Next(), 16 * (dice.Next() - .5f));
        var kinds = large ? kit.Ledges : kit.Stones;
        var stone = Stone(kinds, position, Rotations.Euler(turn), new Vector3(1.1f * size, squat * size, size) * (large ? .45f : 1), tint, under);
        if (stone != null && size < Small) stone.Owner.Name = Pebble;
        return stone;
    }

    private Transform? Stone(Template[] kinds, Vector3 position, Quaternion turn, Vector3 scale, Colour? tint = null, Transform? under = null)
    {
        if (kinds.Length == 0) return null;
        var stone = kinds[dice.Below(kinds.Length)].Make(under.OrNull() ?? Transform);
        stone.Name = "PassageStone";
        stone.Transform.PlaceLocally(position, turn);
        stone.Transform.LocalScale = scale;
        foreach (var renderer in stone.GetAllInChildren<MeshRenderer>(includeInactive: true))
        {
            if (kit.Stone is not null) renderer.Material = kit.Stone;
            renderer.Multiply(tint ?? StoneTint);
        }
        stone.SetActive(true);
        return stone.Transform;
    }

    /// <summary>Closes the way with rocks: with a loose row, or with rows that lean on each other after a cave-in.</summary>
    /// <param name="depth">Metres from the mouth.</param>
    /// <param name="spread">Metres by which each rock or row lies beyond the one before it; below 0 it lies nearer to the arena.</param>
    protected void BlockWithRocks(float depth, float spread, bool caveIn = false)
    {
        const float thickness = .8f;
        Solid("Rockfall", new(0, RockHeight / 2, depth), new(5.1f, RockHeight, thickness));
        var away = spread >= 0 ? 1 : -1;
        if (!caveIn)
        {
            for (var i = 0; i < 5; i++)
            {
                float x = 4.6f * (dice.Next() - .5f), size = 1.6f + 1.2f * dice.Next();
                Lay(new(x, -.1f, depth + .7f * away + i * spread), size, .75f);
            }
            return;
        }

        for (var row = 0; row < 3; row++)
            for (int i = 0, count = 4 - row; i < count; i++)
            {
                float x = 4.6f / count * (i - (count - 1) / 2f) + .6f * (dice.Next() - .5f), larger = dice.Next(), back = dice.Next();
                Lay(
                    new(x, 1.45f * row - .3f, depth + (.5f * row + .6f + back) * spread), 3.1f - .5f * row + .6f * larger,
                    .85f + .3f * dice.Next());
            }

        // Walkers meet only the invisible block, so a rock that reaches past its face is set back. They would walk into it otherwise.
        void Lay(Vector3 position, float size, float squat)
        {
            var rock = Boulder(position, size, squat, Colour.White);
            if (rock == null) return;
            var past = Reach(rock, away) - (thickness / 2 - away * depth);
            if (past > 0) rock.LocalPosition += away * past * Vector3.UnitZ;
        }
    }

    /// <summary>Returns how many metres a rock reaches against a direction along the way, counted from the mouth.</summary>
    private float Reach(Transform rock, int direction)
    {
        var reach = float.NegativeInfinity;
        foreach (var renderer in rock.Owner.GetAllInChildren<MeshRenderer>())
        {
            var toPassage = renderer.Transform.ToWorld * Transform.ToLocal;
            foreach (var corner in renderer.Mesh!.Positions) reach = MathF.Max(reach, -direction * Vector3.Transform(corner, toPassage).Z);
        }
        return reach;
    }

    private void Plant(Template[] kinds, Vector3 position, float scale)
    {
        if (kinds.Length == 0) return;
        var kind = kinds[dice.Below(kinds.Length)];
        var plant = kind.Make(Transform);
        plant.Name = kind.Name;
        plant.Transform.PlaceLocally(position, Rotations.About(Vector3.UnitY, 360 * dice.Next()));
        plant.Transform.LocalScale = new(scale);
        if (IsMerging)
            foreach (var renderer in plant.GetAllInChildren<Renderer>(includeInactive: true)) renderer.Shadows = ShadowMode.Off;
        plant.SetActive(true);
    }

    private MeshRenderer Ground(Vector3 position, Quaternion turn, Vector2 size, Colour groundTint, Transform? under = null)
    {
        var tile = Visual("Ground", Tile.Value, kit.Ground, position + Vector3.UnitY * groundLift, turn, new(size, 1), under);
        tile.Tint(groundTint);
        tile.Shadows = ShadowMode.Off;
        grounds.Add(tile);
        return tile;
    }

    private void LayGround(Colour groundTint)
    {
        // Three rows of tiles, with corners at the middle of their length as well. Mist is computed at corners only, so these lie on those of
        // the gorge that continues this one, or a step would show where the two meet: from end to end, both are 11 half tiles long. The way
        // itself is level. Beside it the ground falls by seven degrees.
        const float before = .8f, length = 4 * (GorgeLength + before) / 11;
        var flat = Rotations.About(Vector3.UnitX, 90);
        for (var i = 0; i < 3; i++)
        {
            var z = length * (i + .5f) - before;
            Ground(new(0, .02f, z), flat, new(7.4f, length), groundTint);
            foreach (var side in Sides)
                Ground(new(6.6f * side, -.415f, z), Rotations.About(Vector3.UnitZ, -6.923449f * side) * flat, new(7.1f, length), groundTint);
        }
    }

    /// <summary>Strews pebbles over the way, and lays a log at one side of it.</summary>
    private void Scatter()
    {
        for (var i = 0; i < 7; i++)
        {
            var side = dice.Next() < .5f ? -1 : 1;
            Vector3 position = new(side * (1.2f + dice.Next()), -.05f, .5f + 13 * dice.Next());
            Boulder(position, .18f + .2f * dice.Next(), .6f);
        }
        var logSide = dice.Next() < .5f ? -1 : 1;
        Visual(
            "FallenLog", Primitives.Cylinder, kit.Wood, new(2.65f * logSide, .22f, GorgeLength * (.6f + .25f * dice.Next())),
            Rotations.Euler(90, 6 * logSide, 0), new(.44f, 1.6f, .44f));
    }

    /// <summary>Continues the road beyond the gorge and over a brow, so that the way seems to lead somewhere.</summary>
    private void LayRoad(Colour groundTint)
    {
        Road = new("RoadOn", Transform);
        Vector3 end = new(0, .02f, RoadStart), brow = default;
        // Two stretches: metres of their length, and degrees by which they fall.
        foreach (var (length, pitch) in (ReadOnlySpan<(float, float)>)[(5, 4), (12, 24)])
        {
            var slope = Rotations.About(Vector3.UnitX, pitch);
            var along = Vector3.Transform(Vector3.UnitZ, slope) * length;
            Ground(end + along / 2, slope * Rotations.About(Vector3.UnitX, 90), new(13, length), groundTint, Road.Transform);
            end += along;
            if (brow == default) brow = end;
        }
        // Boulders at both sides of the brow: metres from the way's edge, metres beyond the brow, and size. The one before the brow stands on
        // the ground, the others are sunk into it.
        foreach (var side in Sides)
            foreach (var (across, back, size) in
                (ReadOnlySpan<(float, float, float)>)[(1.6f, -3.2f, 2.2f), (.15f, 0, 1.1f), (2.9f, .2f, 1.7f), (4.4f, -.3f, 1.4f)])
            {
                float squat = .55f + .2f * dice.Next(), scatter = dice.Next();
                var z = brow.Z + back + .6f * (dice.Next() - .5f);
                var height = (brow.Y - .02f) * Smooth.Share(RoadStart, brow.Z, z) + .02f + size * squat * (back < -1 ? .2f : -.28f);
                Boulder(new(side * (across + PassageLayout.HalfWidth + .5f * scatter), height, z), size, squat, under: Road.Transform);
            }
        foreach (var renderer in Road.GetAllInChildren<Renderer>()) renderer.Shadows = ShadowMode.Off;
    }
}
