using Battlefield.Land.Form;
using Battlefield.Land.Places;
using Content.Props;
using Content.Shaping;
using static System.MathF;

namespace Battlefield.Land.Cover;

/// <summary>
/// The fields around the villages: strips of stubble, ploughed earth and winter corn on level cells, with ricks and sheaves on them,
/// and dry-stone walls or rails around them.
/// </summary>
public sealed class Fields
{
    private const float HalfCell = LandForm.Cell / 2;
    private static readonly Vector3 Lichen = new(.4f, .41f, .24f);

    private static readonly Lazy<Mesh[]> Stones =
        new(static () => [.. Enumerable.Range(0, 4).Select(static seed => Crag.Carve(500 + seed))]);
    private static readonly Lazy<Mesh> Rick = new(static () =>
    {
        Vector3 straw = new(.6f, .5f, .3f);
        Shape shape = new();
        // Two caps of thatch over the stack, held by its pole.
        shape.Lathe(Matrix4x4.Identity, 9, new(Height: -.2f, Radius: .8f, straw * .5f), new(.75f, 1.08f, straw * .8f), new(.95f, 1.02f, straw * .55f),
            new(.97f, 1.26f, straw * .7f), new(1.05f, 1.24f, straw * .98f), new(1.44f, .78f, straw * .72f),
            new(1.45f, .97f, straw * .72f), new(1.53f, .95f, straw * 1.04f), new(2.05f, .13f, straw * 1.12f),
            new(2.1f, .05f, straw * .5f), new(2.5f, .03f, straw * .45f));
        return shape.ToMesh("Rick");
    }), Sheaves = new(static () => FarmProps.Sheaves().ToMesh("Sheaves")), Rails = new(static () => FarmProps.Rails().ToMesh("Rails"));

    private readonly LandForm land;
    private readonly Vector3 stone;
    private readonly HashSet<(int X, int Z)> plots = [];

    public Fields(LandForm land, Country country, int seed)
    {
        (this.land, stone) = (land, country.StoneColour);
        var fieldShare = country.FieldShare;
        if (fieldShare <= 0) return;
        var map = land.Map;
        for (var z = 1; z < map.Depth - 1; z++)
            for (var x = 1; x < map.Width - 1; x++)
                if (IsNearVillage(x, z) && IsLevel(x, z) && Noise.Soft(x * .36f + seed, z * .36f) < fieldShare) plots.Add((x, z));
        plots.RemoveWhere(plot => !plots.Contains((plot.X + 1, plot.Z)) && !plots.Contains((plot.X - 1, plot.Z))
            && !plots.Contains((plot.X, plot.Z + 1)) && !plots.Contains((plot.X, plot.Z - 1)));
        Dice dice = new(seed);
        foreach (var (x, z) in plots)
        {
            foreach (var (stepX, stepZ) in (ReadOnlySpan<(int, int)>)[(0, 1), (1, 0), (0, -1), (-1, 0)])
                if (!plots.Contains((x + stepX, z + stepZ))) AddFence(x, z, stepX, stepZ, dice);
            if (CropOf((x, z)) != Crop.Stubble) continue;
            if (dice.Chance(.55f)) AddSheaves(x, z, dice);
            else for (var rick = dice.Below(3); rick > 0; rick--) AddObject(Rick.Value, x * LandForm.Cell + dice.Around(3),
                z * LandForm.Cell - 3 + rick * 2.6f + dice.Around(.6f), Vector3.One * dice.Between(.85f, 1.05f), dice.Next() * Tau, dice);
        }
    }

    /// <summary>Walls, rails, ricks and sheaves.</summary>
    public List<PlacedMesh> Things { get; } = [];

    public bool Contains(float x, float z) => plots.Contains(PlotAt(x, z).Plot);

    /// <summary>Returns the metres from a place in a field to the field's edge, and 0 outside of fields.</summary>
    public float Depth(float x, float z)
    {
        if (plots.Count == 0) return 0;
        var ((column, row), (east, north)) = PlotAt(x, z);
        if (!plots.Contains((column, row))) return 0;
        // Towards a neighbour that is a field as well there is no edge.
        return HalfCell - Max(
            plots.Contains((column + Sign(east), row)) ? 0 : Abs(east), plots.Contains((column, row + Sign(north))) ? 0 : Abs(north));
    }

    /// <summary>Returns what was sown on the field around a place.</summary>
    public Crop CropAt(float x, float z) => CropOf(PlotAt(x, z).Plot);

    /// <summary>Returns the crop of a plot. Two plots in a row up the valley share one.</summary>
    private static Crop CropOf((int X, int Z) plot) => Noise.Hash(plot.X * 3 + 5, plot.Z >> 1) switch
    {
        < .52f => Crop.Stubble, < .78f => Crop.Ploughed, _ => Crop.Winter,
    };

    /// <summary>
    /// Returns the metres by which the edge of a field strays from a straight line, for one coordinate of a place and its other one.
    /// </summary>
    private static float EdgeOffset(float coordinate, float other) => (Noise.Soft(coordinate * .045f + 21, other * .07f) - .5f) * 6;

    /// <summary>Returns the plot around a place, whether it is a field or not, and the metres from its middle to the place.</summary>
    private static ((int X, int Z) Plot, (float East, float North) FromMiddle) PlotAt(float x, float z)
    {
        (x, z) = (x + EdgeOffset(x, z), z + EdgeOffset(z, x));
        int column = (int)Round(x / LandForm.Cell), row = (int)Round(z / LandForm.Cell);
        return ((column, row), (x - column * LandForm.Cell, z - row * LandForm.Cell));
    }

    private bool IsNearVillage(int x, int z)
    {
        for (var j = Math.Max(z - 5, 0); j <= Math.Min(z + 5, land.Map.Depth - 1); j++)
            for (var i = Math.Max(x - 6, 0); i <= Math.Min(x + 6, land.Map.Width - 1); i++)
                if (land.Map[i, j].HasVillage) return Math.Abs(i - x) + Math.Abs(j - z) > 1;
        return false;
    }

    private bool IsLevel(int x, int z)
    {
        var cell = land.Map[x, z];
        if (cell.HasRoad || land.YardDistance(x * LandForm.Cell, z * LandForm.Cell) < 9) return false;
        for (var j = z - 1; j <= z + 1; j++)
            for (var i = x - 1; i <= x + 1; i++)
                if (land.Map[i, j].Height > cell.Height) return false;
        return true;
    }

    /// <summary>Places sheaves that are still drying, in rows along the furrows.</summary>
    private void AddSheaves(int x, int z, Dice dice)
    {
        for (var row = -1; row <= 1; row++)
            for (var sheaf = -1; sheaf <= 1; sheaf++)
                if (dice.Chance(.85f)) AddObject(Sheaves.Value, x * LandForm.Cell + row * 2.8f + dice.Around(.3f), z * LandForm.Cell + sheaf * 2.7f
                    + dice.Around(.5f), Vector3.One * dice.Between(.85f, 1.1f), dice.Next() * Tau, dice);
    }

    /// <summary>Builds a wall or rails along the side of a plot towards the neighbour that is a step away.</summary>
    private void AddFence(int x, int z, int stepX, int stepZ, Dice dice)
    {
        const int parts = 9;
        var isRailed = Noise.Hash(x * 2 + stepX, z * 2 + stepZ) < .3f;
        for (var part = 0; part < parts; part++)
        {
            // Here the fence has fallen or has a gate.
            if (Noise.Soft(x * 3.1f + stepX * 2 + part * .31f, z * 2.7f + stepZ) < .2f) continue;
            float along = (part + .5f - parts / 2f) * LandForm.Cell / parts, edge = HalfCell - .5f;
            float px = x * LandForm.Cell + stepX * edge + stepZ * along, pz = z * LandForm.Cell + stepZ * edge + stepX * along;
            (px, pz) = (px - EdgeOffset(px, pz), pz - EdgeOffset(pz, px));
            if (land.RoadDistance(px, pz) <= 2.8f || land.YardDistance(px, pz) <= 8.5f) continue;
            const float length = LandForm.Cell / parts;
            float turn = stepX == 0 ? 0 : PI / 2, height = dice.Between(.5f, .68f);
            if (isRailed)
            {
                AddObject(Rails.Value, px, pz, new(length, dice.Between(.9f, 1.1f), 1), turn + dice.Around(.05f), dice);
                continue;
            }
            // Lichen grows on the walls in patches.
            var colour = Vector3.Lerp(stone, Lichen, .5f * Smooth.Step(.45f, .75f, Noise.Soft(px * .11f, pz * .11f))) * dice.Between(.9f, 1.08f);
            AddObject(dice.Pick<Mesh>(Stones.Value), px, pz, new(length * dice.Between(.95f, 1.3f), height, dice.Between(.65f, .85f)),
                turn + dice.Around(.16f), dice, colour);
            // Smaller stones lie across the joints.
            if (dice.Chance(.82f)) AddObject(dice.Pick<Mesh>(Stones.Value), px + stepZ * length / 2, pz + stepX * length / 2,
                new(length * dice.Between(.6f, .95f), dice.Between(.3f, .46f), dice.Between(.5f, .68f)), turn + dice.Around(.3f), dice,
                stone * 1.06f, height - .06f);
        }
    }

    private void AddObject(Mesh mesh, float x, float z, Vector3 size, float turn, Dice dice, Vector3? colour = null, float above = 0) =>
        Things.Add(new(
        mesh, DistantMeshes.Of(mesh), Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(turn)
            * Matrix4x4.CreateTranslation(land.On(x, z) + Vector3.UnitY * (above - .15f)),
            (colour ?? Vector3.One) * dice.Between(.88f, 1.1f)));
}
