using Battlefield.Land.Form;
using Battlefield.Land.Places;
using Content.Plants;
using Domain.World;
using static Engine.Numerics.Noise;

namespace Battlefield.Land.Cover;

/// <summary>
/// Woods on hillsides, with clearings and ragged edges, and the bushes and single trees of open land, which are scattered cell by cell.
/// </summary>
public sealed class Growth
{
    /// <summary>Metres between the spots for trees, for tufts of grass, and for tufts beside roads.</summary>
    private const float TreeSpacing = 3.3f, TuftSpacing = 2.1f, VergeSpacing = 1.1f;

    /// <summary>Metres beyond the map's edge up to which there are bushes and detailed trees.</summary>
    private const float VisibleMargin = 25;

    /// <summary>The two kinds of grass. They are too thin to be missed in a view of half the map, so it leaves them out.</summary>
    private const string DryGrass = "Tussock", GreenGrass = "Sedge";

    private readonly LandForm land;
    private readonly Country country;
    private readonly Fields fields;
    private readonly Landmarks landmarks;
    private readonly Dice dice;
    private readonly float noiseShift;

    public Growth(LandForm land, Country country, Fields fields, Landmarks landmarks, int seed)
    {
        (this.land, this.country, this.fields, this.landmarks, dice, noiseShift) = (land, country, fields, landmarks, new(seed), seed * 17.3f);
        Trees.AddRange(landmarks.Trees);
        if (country.Groves.Length == 0) return;
        VisitSpots(TreeSpacing, GrowWood);
        ScatterBushes(seed);
        VisitSpots(TuftSpacing, AddTuft);
        VisitSpots(VergeSpacing, AddVergeTuft);
    }

    public List<PlacedMesh> Trees { get; } = [];

    public List<PlacedMesh> Undergrowth { get; } = [];

    /// <summary>Visits spots all over the land, one at random in each square whose sides are as long as the spacing.</summary>
    private void VisitSpots(float spacing, Action<float, float> visit)
    {
        for (var z = land.Low.Y; z < land.High.Y; z += spacing)
            for (var x = land.Low.X; x < land.High.X; x += spacing) visit(x + dice.Next() * spacing, z + dice.Next() * spacing);
    }

    /// <summary>Plants a tree or a bush if the place lies in a wood.</summary>
    private void GrowWood(float x, float z)
    {
        var depth = Depth(x, z);
        if (depth < 0 || GroveAt(x, z) is not { } grove) return;
        // Young trees and bushes stand at a wood's edge, the tall ones behind them.
        var edge = depth < .035f;
        if (edge && dice.Chance(.45f)) AddShrub(x + 1, z + 1, dice.Pick<string>(grove.Undergrowth), dice.Between(1, 1.5f));
        if (dice.Chance(edge ? .55f : grove.Density)) PlantTree(x, z, dice.Pick<string>(grove.Trees),
            dice.Between(.8f, 1.15f) * (edge ? .78f : 1));
    }

    /// <summary>Scatters bushes and single trees over open land. Bushes grow in clumps of one kind.</summary>
    private void ScatterBushes(int seed)
    {
        FoliageScatter<string> scatter = new(new(["bushes"], .5f, .9f, 1.4f),
            new(["tree"], .09f, .75f, 1.05f)) { AllowOnSlopes = true, MinHeight = -1, MaxHeight = 12,
            PositionJitter = new(4, 4) };
        foreach (var (kind, column, row, offset, _, scale) in scatter.Scatter(land.ExtendedMap, new Random(seed)))
        {
            float x = (column - LandBeyondMap.Margin) * LandForm.Cell + offset.X,
                z = (row - LandBeyondMap.Margin) * LandForm.Cell + offset.Y;
            if (GroveAt(x, z) is not { } grove) continue;
            if (kind == "tree") PlantTree(x, z, dice.Pick<string>(grove.Trees), scale);
            else if (land.HeightAt(x, z) / LandForm.Level < country.SnowLine + .4f)
            {
                var shrub = grove.Undergrowth[(int)(Soft(x * .04f, z * .04f + 300) * .999f * grove.Undergrowth.Length)];
                for (var remaining = 4 + dice.Below(6); remaining > 0; remaining--) AddShrub(x + dice.Around(4), z + dice.Around(4), shrub,
                    scale * dice.Between(.7f, 1.1f));
            }
        }
    }

    /// <summary>Plants long grass in patches, and reeds and willows by the water.</summary>
    private void AddTuft(float x, float z)
    {
        if (land.HeightAt(x, z) / LandForm.Level > country.SnowLine + .4f) return;
        var aboveWater = land.HeightAt(x, z) - country.WaterHeight;
        if (aboveWater is > .1f and < 1.1f)
        {
            if (Soft(x * .11f, z * .11f + 70) > .45f) AddShrub(x, z, dice.Chance(.09f) ? "Willow" : "Sedge", dice.Between(1, 1.7f),
                .05f);
        }
        else if (Layered(x * .06f + 33, z * .06f, 2) + dice.Around(.07f) > .55f) AddShrub(x, z, GrassKindAt(x, z), dice.Between(.6f, 1.1f));
    }

    /// <summary>Plants tall grass beside roads and yards, where it is neither trodden nor mown.</summary>
    private void AddVergeTuft(float x, float z)
    {
        if (land.Beyond(x, z) > VisibleMargin || Soft(x * .19f + 12, z * .19f) < .38f) return;
        var fromEdge = Math.Min(land.RoadDistance(x, z) - 2.4f, land.YardDistance(x, z) - 6.6f);
        if (fromEdge is < 0 or > 1.3f || land.HeightAt(x, z) / LandForm.Level > country.SnowLine || !CanGrow(x, z, .85f)) return;
        Grow(x, z, GrassKindAt(x, z), dice.Between(.7f, 1.25f) * (1 - .3f * fromEdge));
    }

    private static string GrassKindAt(float x, float z) => Soil.DrynessAt(x, z) > .55f ? DryGrass : GreenGrass;

    /// <summary>Returns how deep inside a wood a place is: 0 at the wood's edge, and less than 0 on open land.</summary>
    private float Depth(float x, float z) =>
        Layered(x * .021f + noiseShift, z * .021f + 4, 3) - .76f + country.WoodShare * .55f + .12f * Smooth.Step(0, 35, land.Beyond(x, z))
            - .2f * Smooth.Step(34, 12, land.YardDistance(x, z));   // near houses trees were cut for timber and a clear view

    /// <summary>Returns the grove that grows at a place; null if none does at that height.</summary>
    private Grove? GroveAt(float x, float z)
    {
        var level = land.HeightAt(x, z) / LandForm.Level;
        var firstGrove = (int)(Math.Clamp((Layered(x * .012f - noiseShift, z * .012f + 9, 2) - .25f) * 2, 0, .999f)
            * country.Groves.Length);
        for (var i = 0; i < country.Groves.Length; i++)
            if (country.Groves[(firstGrove + i) % country.Groves.Length] is var grove && level > grove.Lowest - .5f
                && level < grove.Highest + .5f) return grove;
        return null;
    }

    private void PlantTree(float x, float z, string kind, float size)
    {
        // The camera looks north, so no tree may stand just south of a road and hide it.
        if (land.RoadDistance(x, z) < 4.6f || land.RoadDistance(x, z + 3.6f) < 3.4f || land.YardDistance(x, z + 1.5f) < 8.5f
            || landmarks.Covers(x, z) || !CanGrow(x, z, .76f)) return;
        // Autumn colours change slope by slope, and each tree is a little ahead of its neighbours or behind them.
        var tint = Vector3.Lerp(new(.85f, 1.05f, 1), new(1.08f, .93f, .88f),
            Math.Clamp(Soft(x * .032f + noiseShift, z * .032f) + dice.Around(.35f), 0, 1));
        Matrix4x4 lean = Matrix4x4.Identity with { M21 = dice.Around(.09f), M23 = dice.Around(.09f), M22 = dice.Between(.88f, 1.14f) };
        Trees.Add(new(land.Beyond(x, z) > VisibleMargin ? BattleTrees.FarMesh(kind) : BattleTrees.Mesh(kind), BattleTrees.FarMesh(kind),
            lean * PlacementAt(x, z, size * dice.Between(.86f, 1.12f)), tint * dice.Between(.84f, 1.12f))
            { FartherMesh = BattleTrees.FartherMesh(kind) });
    }

    private void AddShrub(float x, float z, string kind, float size, float minAboveWater = .35f)
    {
        if (land.Beyond(x, z) > VisibleMargin || land.RoadDistance(x, z) < 2.6f || land.YardDistance(x, z) < 6
            || landmarks.Covers(x, z) || !CanGrow(x, z, .8f, minAboveWater)) return;
        Grow(x, z, kind, size);
    }

    private void Grow(float x, float z, string kind, float size) =>
        Undergrowth.Add(new(BattleTrees.Mesh(kind), kind is DryGrass or GreenGrass ? null : BattleTrees.FarMesh(kind),
            PlacementAt(x, z, size), Vector3.One * dice.Between(.85f, 1.1f))
            { FartherMesh = BattleTrees.FartherMesh(kind) });

    /// <summary>Whether the ground is open, dry and level enough. The normal's y is 1 on level ground and falls with the slope.</summary>
    private bool CanGrow(float x, float z, float minNormalY, float minAboveWater = .35f) =>
        !fields.Contains(x, z) && land.HeightAt(x, z) > country.WaterHeight + minAboveWater && land.NormalAt(x, z).Y > minNormalY;

    private Matrix4x4 PlacementAt(float x, float z, float size) =>
        Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(dice.Next() * MathF.Tau)
            * Matrix4x4.CreateTranslation(land.On(x, z) - Vector3.UnitY * .08f);
}
