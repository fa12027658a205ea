using Battlefield.Land.Form;
using Battlefield.Land.Places;
using Content.Props;
using Content.Shaping;
using static System.MathF;

namespace Battlefield.Land.Cover;

/// <summary>
/// Covers steep ground with ledges of rock at the levels of its layers, so that rock faces show their layers, have corners and cast
/// shadows.
/// </summary>
public sealed class Cliffs
{
    /// <summary>
    /// Metres between ledges, slope from which on there are any (metres of height for each metre along the ground), and metres that a layer of
    /// rock is thick.
    /// </summary>
    private const float Spacing = 2.4f, MinSlope = .66f, LayerThickness = 1.5f;

    /// <summary>Metres between the places where boulders can lie on open land.</summary>
    private const float BoulderSpacing = 11;

    /// <summary>Metres by which layers rise with each metre to the east and to the north.</summary>
    private static readonly Vector2 LayerTilt = new(.05f, -.035f);

    private static readonly Lazy<Mesh[]> Ledges = CreateVariants(9, static seed => Strata.Ledge(300 + seed)),
        Boulders = CreateVariants(7, static seed => Strata.Boulder(400 + seed, 1 + seed % 2));

    private readonly LandForm land;
    private readonly Landmarks landmarks;
    private readonly Dice dice;
    private readonly float waterHeight;

    public Cliffs(LandForm land, Country country, Landmarks landmarks, int seed)
    {
        (this.land, this.landmarks, dice, waterHeight) = (land, landmarks, new(seed), country.WaterHeight);
        for (var z = land.Low.Y + Spacing; z < land.High.Y - Spacing; z += Spacing)
            for (var x = land.Low.X + Spacing; x < land.High.X - Spacing; x += Spacing) AddLedges(new(x, z));
        Scatter(country.BoulderShare);
        Stones.AddRange(landmarks.Rocks);
    }

    public List<PlacedMesh> Stones { get; } = [];

    /// <summary>Places ledges and boulders around a point. The steeper the ground, the more ledges.</summary>
    private void AddLedges(Vector2 middle)
    {
        var steepness = 1 / land.NormalAt(middle.X, middle.Y).Y;
        // The square of the slant less 1 is the square of the slope. Each ledge is tested again at its own place, which may be steeper.
        if (steepness * steepness - 1 < MinSlope * MinSlope * .6f) return;
        // A fraction of a ledge is placed with that probability.
        for (var expected = Math.Min(steepness, 3) * 1.15f; expected > dice.Next(); expected--)
            AddLedge(middle + new Vector2(dice.Around(Spacing / 2), dice.Around(Spacing / 2)));
        if (dice.Chance(.2f)) Boulder(middle + new Vector2(dice.Around(5), dice.Around(5)), dice.Between(.5f, 1.4f));
    }

    private void AddLedge(Vector2 at)
    {
        var normal = land.NormalAt(at.X, at.Y);
        Vector2 uphill = new(-normal.X, -normal.Z);
        var slope = uphill.Length() / normal.Y;
        if (slope < MinSlope || land.RoadDistance(at.X, at.Y) < 3.4f) return;
        uphill = Vector2.Normalize(uphill);
        // Each ledge moves up or down the slope to where its layer comes out of the ground.
        float ground = land.HeightAt(at.X, at.Y), tilt = Vector2.Dot(at, LayerTilt),
            layerTop = (Round((ground - tilt) / LayerThickness) + .5f) * LayerThickness + tilt;
        at += uphill * ((layerTop - LayerThickness / 2 - ground) / slope);
        float depth = dice.Between(2, 3.2f), height = LayerThickness * dice.Between(1, 1.4f) + Math.Min(slope, 2.5f) * depth * .5f;
        Place(dice.Pick<Mesh>(Ledges.Value), at + uphill * (depth * dice.Between(.15f, .35f)), layerTop - height + dice.Around(.25f),
            new(dice.Between(2.4f, 5), height, depth), Atan2(uphill.X, uphill.Y) + dice.Around(.2f), dice.Between(.86f, 1.06f));
    }

    /// <summary>Scatters boulders over open land, large ones with their splinters.</summary>
    private void Scatter(float boulderShare)
    {
        for (var z = land.Low.Y; z < land.High.Y; z += BoulderSpacing)
            for (var x = land.Low.X; x < land.High.X; x += BoulderSpacing)
            {
                Vector2 at = new(x + dice.Next() * BoulderSpacing, z + dice.Next() * BoulderSpacing);
                if (Noise.Layered(at.X * .04f + 7, at.Y * .04f + 60, 2) < .72f - .4f * boulderShare
                    || !dice.Chance(.35f + .4f * boulderShare)) continue;
                Boulder(at, dice.Between(.7f, 1.5f + boulderShare));
                for (var splinters = dice.Below(4); splinters > 0; splinters--) Boulder(at + new Vector2(dice.Around(2.4f), dice.Around(2.4f)),
                    dice.Between(.25f, .7f));
            }
    }

    /// <summary>Places a boulder, unless it would lie on a road, in a yard, on steep ground, in deep water or on a landmark.</summary>
    private void Boulder(Vector2 at, float size)
    {
        if (land.RoadDistance(at.X, at.Y) < 2.9f + size || land.YardDistance(at.X, at.Y) < 7
            || land.NormalAt(at.X, at.Y).Y < .85f || land.HeightAt(at.X, at.Y) < waterHeight - .4f || landmarks.Covers(at.X, at.Y)) return;
        Place(dice.Pick<Mesh>(Boulders.Value), at, land.HeightAt(at.X, at.Y) - size * .2f,
            new(size * dice.Between(1.3f, 2), size * dice.Between(.65f, 1), size * dice.Between(1.1f, 1.6f)), dice.Next() * Tau,
                dice.Between(.9f, 1.06f));
    }

    private static Lazy<Mesh[]> CreateVariants(int count, Func<int, Shape> make) =>
        new(() => [.. Enumerable.Range(0, count).Select(seed => make(seed).ToMesh("Rock"))]);

    private void Place(Mesh stone, Vector2 at, float bottom, Vector3 size, float angle, float brightness) => Stones.Add(new(
        stone, DistantMeshes.Of(stone), Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(angle)
            * Matrix4x4.CreateTranslation(at.X, bottom, at.Y),
        Vector3.One * (bottom < waterHeight ? brightness * .8f : brightness)));
}
