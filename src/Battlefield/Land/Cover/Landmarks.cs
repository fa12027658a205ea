using Battlefield.Land.Form;
using Battlefield.Land.Places;
using Content.Plants;
using Content.Props;
using Content.Shaping;
using static System.MathF;

namespace Battlefield.Land.Cover;

/// <summary>
/// What people have left on open land, such as ruins, tombs and boats: in sight of the roads, but never in the way of an army.
/// </summary>
public sealed partial class Landmarks
{
    /// <summary>Least metres between two landmarks, and metres beyond the map's edge up to which there are any.</summary>
    private const float Spacing = 16, VisibleMargin = 18;

    /// <summary>Radians from one thing to the next around a middle: the golden angle, which spreads any number of them evenly.</summary>
    private const float GoldenAngle = 2.4f;

    private static readonly Lazy<Mesh[]>
        Blocks = CreateVariants(4, static seed => Crag.Carve(520 + seed)),
        Tombs = CreateVariants(3, static seed => AncientProps.Crypt(seed).ToMesh("Crypt")),
        Pillars = CreateVariants(4, static seed => Rock.Carve(540 + seed, 6, new(1.05f, 2.9f, .7f)).DarkenedBelow(1.2f).ToMesh("Menhir")),
        Piles = CreateVariants(2, static seed => AncientProps.Logs(seed).ToMesh("Logs")),
        Sheep = CreateVariants(5, static seed => FarmProps.Sheep(seed).ToMesh("Sheep"));

    private static readonly Lazy<Mesh> Stump = new(static () => RoadsideProps.Stump().ToMesh("Stump")),
        Boat = new(static () => AncientProps.Boat().ToMesh("Boat")), Cart = new(static () => VillageYard.Cart().ToMesh("Cart"));

    private readonly LandForm land;
    private readonly Country country;
    private readonly Fields fields;
    private readonly Dice dice;
    private readonly Vector3 stone;
    private readonly List<(Vector2 At, float Reach)> places = [];

    public Landmarks(LandForm land, Country country, Fields fields, int seed)
    {
        (this.land, this.country, this.fields, dice) = (land, country, fields, new(seed));
        stone = country.StoneColour;
        foreach (var (kind, count) in country.Landmarks)
            for (var remaining = count; remaining > 0; remaining--) AddLandmark(kind);
    }

    /// <summary>All parts of the landmarks, except for <see cref="Rocks"/> and <see cref="Trees"/>.</summary>
    public List<PlacedMesh> Things { get; } = [];

    /// <summary>Rocks in the water.</summary>
    public List<PlacedMesh> Rocks { get; } = [];

    public List<PlacedMesh> Trees { get; } = [];

    /// <summary>Trodden paths, which lead from the road across the meadow to the landmarks.</summary>
    public RoadNet Paths { get; } = new();

    /// <summary>
    /// Whether nothing may grow or lie at a place, since it belongs to a landmark, or to a field that farmers have cleared of stones.
    /// </summary>
    public bool Covers(float x, float z)
    {
        if (fields.Contains(x, z)) return true;
        foreach (var (at, reach) in places)
            if (Vector2.DistanceSquared(at, new(x, z)) < reach * reach) return true;
        return false;
    }

    private static Lazy<Mesh[]> CreateVariants(int count, Func<int, Mesh> make) => new(() => [.. Enumerable.Range(0, count).Select(make)]);

    /// <summary>Places a landmark with its path, if there is room for it.</summary>
    private void AddLandmark(Landmark kind)
    {
        // Metres from the landmark's middle that belong to it.
        var reach = kind switch
        {
            Landmark.Terraces => 13, Landmark.Orchard => 10, Landmark.Circle or Landmark.Felling or Landmark.Crypts => 8, Landmark.Boats => 4,
            Landmark.Cart => 2, Landmark.Fold or Landmark.Flock or Landmark.Homestead or Landmark.Islet => 6.5f,
        };
        if (FindPlace(kind, reach) is not { } at) return;
        places.Add((at, reach));
        if (kind is not (Landmark.Islet or Landmark.Flock or Landmark.Cart)) AddPath(at);
        switch (kind)
        {
            case Landmark.Fold:
                AddSheepFold(at);
                ScatterAround(at, count: 3 + dice.Below(5), radius: 2.6f, Sheep.Value, Vector3.One, facing: false);
                break;
            case Landmark.Flock: ScatterAround(at, 9 + dice.Below(5), 6.5f, Sheep.Value, Vector3.One, facing: false); break;
            case Landmark.Cart: AddObject(Cart.Value, at, Vector3.One, dice.Next() * Tau, Vector3.One, 0); break;
            case Landmark.Homestead: AddRuinedHouse(at); break;
            case Landmark.Terraces: AddTerraces(at); break;
            case Landmark.Crypts: ScatterAround(at, 3 + dice.Below(3), 7, Tombs.Value, stone, facing: true); break;
            case Landmark.Circle:
                for (var pillar = 0; pillar < 9; pillar++) AddPillar(at, pillar * Tau / 9);
                break;
            case Landmark.Orchard: AddOrchard(at); break;
            case Landmark.Felling:
                AddObject(Piles.Value[0], at + new Vector2(-2.4f, 1), Vector3.One, dice.Around(.5f), Vector3.One);
                AddObject(Piles.Value[1], at + new Vector2(2.6f, -1.6f), Vector3.One * .9f, 1.2f + dice.Around(.4f), Vector3.One);
                ScatterAround(at, 9, 7, [Stump.Value], Vector3.One, facing: false);
                break;
            case Landmark.Islet: AddIslet(at); break;
            case Landmark.Boats:
                for (var boat = -1; boat <= 1; boat += 2) AddObject(Boat.Value, at + new Vector2(boat * 1.3f, dice.Around(.5f)), Vector3.One,
                    Atan2(DownhillAt(at).X, DownhillAt(at).Y) + dice.Around(.35f), Vector3.One, .12f);
                break;
        }
    }

    private void AddSheepFold(Vector2 at)
    {
        const int sides = 14;
        var gate = dice.Below(sides);
        for (var side = 0; side < sides; side++)
            if (side != gate) AddWall(CornerAt(side), CornerAt(side + 1), height: dice.Between(.6f, .95f), thickness: .62f);

        Vector2 CornerAt(int corner)
        {
            var (sin, cos) = SinCos(corner % sides * Tau / sides);
            return at + new Vector2(sin, cos * .78f) * (3.7f + 2.2f * Noise.Soft(sin * 1.3f + at.X, cos * 1.3f));
        }
    }

    /// <summary>Builds the ruin of a house with two rooms. The stones that its walls have lost lie beside them.</summary>
    private void AddRuinedHouse(Vector2 at)
    {
        var turn = SinCos(dice.Around(.6f));
        ReadOnlySpan<(Vector2 From, Vector2 To, float High)> walls =
        [
            (new(-4, -2.6f), new(-1.2f, -2.6f), 1.1f), (new(.3f, -2.6f), new(4, -2.6f), 1.5f), (new(4, -2.6f), new(4, 2.6f), 2.1f),
            (new(4, 2.6f), new(-4, 2.6f), 2.5f), (new(-4, 2.6f), new(-4, -2.6f), 1.4f), (new(.2f, 2.6f), new(.2f, -.6f), 1.2f),
        ];
        foreach (var (from, to, height) in walls) AddWall(at + Turned(from, turn), at + Turned(to, turn), height, thickness: .62f);
        ScatterAround(at + Turned(new(1.5f, -.5f), turn), 7, 2.4f, Blocks.Value, stone * .95f, facing: false, .55f);
    }

    /// <summary>Builds walls along a slope, each as long as the slope goes on.</summary>
    private void AddTerraces(Vector2 at)
    {
        var downhill = DownhillAt(at);
        for (var step = -2; step <= 2; step++)
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            {
                var here = at - downhill * step * 4.4f;
                for (var part = 3 + dice.Below(5) - Math.Abs(step); part > 0; part--)
                {
                    // Walls around a knoll would meet, so a wall ends where the slope turns too far.
                    var downhillHere = DownhillAt(here);
                    if (Vector2.Dot(downhill, downhillHere) < .8f) break;
                    var next = here + new Vector2(-downhillHere.Y, downhillHere.X) * (1.7f * side);
                    if (land.RoadDistance(next.X, next.Y) < 4 || land.YardDistance(next.X, next.Y) < 9
                        || fields.Contains(next.X, next.Y)) break;
                    if (side > 0) AddWall(here, next, height: .95f);
                    else AddWall(next, here, height: .95f);
                    here = next;
                }
            }
    }

    private void AddOrchard(Vector2 at)
    {
        var turn = SinCos(dice.Around(.5f));
        for (var row = -2; row <= 2; row++)
            for (var column = -2; column <= 2; column++)
            {
                if (dice.Chance(.1f)) continue;
                Vector2 offset = new(column * 4.1f + dice.Around(.4f), row * 3.7f + dice.Around(.4f));
                var place = at + Turned(offset, turn);
                AddTree("Apple", place, land.HeightAt(place.X, place.Y), dice.Between(.85f, 1.1f));
            }
    }

    private void AddIslet(Vector2 at)
    {
        for (var rock = 0; rock < 9; rock++)
        {
            var (sin, cos) = SinCos(rock * GoldenAngle);
            var (distance, size) = (rock * .62f, 4.6f - rock * .36f);
            Vector2 place = at + new Vector2(sin, cos) * distance;
            var block = dice.Pick<Mesh>(Blocks.Value);
            Rocks.Add(new(block, block, Matrix4x4.CreateScale(size * 1.15f, size * .62f + 1.6f, size) * Matrix4x4.CreateRotationY(dice.Next() * Tau)
                * Matrix4x4.CreateTranslation(place.X, country.WaterHeight - 1.9f, place.Y), Vector3.One * dice.Between(.88f, 1.06f)));
        }
        foreach (var (x, z, above, size) in (ReadOnlySpan<(float, float, float, float)>)[(0, .2f, 2.3f, .8f), (1.6f, -.6f, 1.9f, .6f),
            (-1.4f, .9f, 1.7f, .5f)])
            AddTree("Fir_C", at + new Vector2(x, z), country.WaterHeight + above, size);
    }

    private void AddPillar(Vector2 at, float angle)
    {
        var (sin, cos) = SinCos(angle);
        var isStanding = dice.Chance(.8f);
        AddObject(dice.Pick<Mesh>(Pillars.Value), at + new Vector2(sin, cos) * 6,
            isStanding ? new Vector3(1, dice.Between(.75f, 1.15f), 1) : new(1.1f, .3f, 1.4f), angle, stone);
    }

    /// <param name="by">Sine and cosine of the angle.</param>
    private static Vector2 Turned(Vector2 offset, (float Sin, float Cos) by) =>
        new(offset.X * by.Cos - offset.Y * by.Sin, offset.X * by.Sin + offset.Y * by.Cos);

    /// <summary>Scatters things evenly over a disc.</summary>
    /// <param name="facing">Whether the things face south, where the camera stands.</param>
    private void ScatterAround(Vector2 at, int count, float radius, ReadOnlySpan<Mesh> meshes, Vector3 colour, bool facing, float size = 1)
    {
        for (var thing = 0; thing < count; thing++)
        {
            var (sin, cos) = SinCos(thing * GoldenAngle + at.X);
            AddObject(dice.Pick(meshes), at + new Vector2(sin, cos) * (radius * Sqrt((thing + .3f) / count)),
                Vector3.One * (size * dice.Between(.85f, 1.1f)), facing ? dice.Around(.5f) : dice.Next() * Tau, colour);
        }
    }

    /// <summary>Builds a dry-stone wall, whose face looks to the right on the way from its start to its end.</summary>
    private void AddWall(Vector2 from, Vector2 to, float height, float thickness = .8f)
    {
        const float length = 1.25f;
        var span = to - from;
        var (parts, turn) = ((int)Ceiling(span.Length() / length), Atan2(-span.Y, span.X));
        for (var part = 0; part < parts; part++)
        {
            var at = from + span * ((part + .5f) / parts);
            Vector3 size = new(span.Length() / parts * dice.Between(1.02f, 1.3f), height * dice.Between(.75f, 1.1f) + .2f,
                thickness * dice.Between(.9f, 1.15f));
            AddObject(dice.Pick<Mesh>(Blocks.Value), at, size, turn + dice.Around(.12f), stone, .2f);
        }
    }

    private void AddObject(Mesh mesh, Vector2 at, Vector3 size, float turn, Vector3 colour, float sunk = .1f) => Things.Add(new(
        mesh, DistantMeshes.Of(mesh),
        Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(land.On(at.X, at.Y) - Vector3.UnitY * sunk),
        colour * dice.Between(.9f, 1.08f)));

    private void AddTree(string kind, Vector2 at, float bottom, float size) => Trees.Add(new(BattleTrees.Mesh(kind), BattleTrees.FarMesh(kind),
        Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(dice.Next() * Tau) * Matrix4x4.CreateTranslation(at.X, bottom - .08f, at.Y),
        Vector3.One * dice.Between(.9f, 1.08f))
        { FartherMesh = BattleTrees.FartherMesh(kind) });

    /// <summary>Returns the direction in which the land around a place falls, whatever its small bumps do.</summary>
    private Vector2 DownhillAt(Vector2 at)
    {
        const float radius = 9;
        Vector2 fall = new(land.HeightAt(at.X - radius, at.Y) - land.HeightAt(at.X + radius, at.Y),
            land.HeightAt(at.X, at.Y - radius) - land.HeightAt(at.X, at.Y + radius));
        return fall.LengthSquared() < 1e-6f ? -Vector2.UnitY : Vector2.Normalize(fall);
    }
}
