using Battlefield.Land.Form;
using Battlefield.Land.Places;
using Content.Props;
using static System.MathF;

namespace Battlefield.Land.Cover;

/// <summary>Clads steep ground with blocks that face down the slope, so that walls have corners and cast shadows.</summary>
public sealed class Cliffs
{
    /// <summary>How far blocks stand apart, and from which slope on there are any.</summary>
    private const float Apart = 2.2f, Steep = .66f;

    private static readonly Lazy<Mesh[]> Blocks =
        new(static () => [.. Enumerable.Range(0, 9).Select(static seed => Crag.Carve(300 + seed))]),
        Boulders = new(static () =>
            [.. Enumerable.Range(0, 5).Select(static seed => Rock.Carve(400 + seed, 5 + seed % 3,
            Vector3.One).ToMesh("Boulder"))]);

    private readonly LandForm land;
    private readonly Landmarks landmarks;
    private readonly Dice dice;
    private readonly float water;

    public Cliffs(LandForm land, Country country, Landmarks landmarks, int seed)
    {
        (this.land, this.landmarks, dice, water) = (land, landmarks, new(seed), country.Water);
        for (var z = land.Low.Y + Apart; z < land.High.Y - Apart; z += Apart)
            for (var x = land.Low.X + Apart; x < land.High.X - Apart; x += Apart) Clad(new(x + dice.Around(.8f),
                z + dice.Around(.8f)));
        Scatter(country.Stony);
        Stones.AddRange(landmarks.Rocks);
    }

    public List<Rooted> Stones { get; } = [];

    private void Clad(Vector2 at)
    {
        var normal = land.NormalAt(at.X, at.Y);
        Vector2 up = new(-normal.X, -normal.Z);
        var slope = up.Length() / normal.Y;
        if (slope < Steep || land.RoadDistance(at.X, at.Y) < 3.4f) return;
        up = Vector2.Normalize(up);
        // Few large ones, and small ones between them.
        var size = dice.Chance(.3f) ? dice.Between(1.25f, 1.7f) : dice.Between(.55f, 1.1f);
        var high = Math.Min(slope, 3) * Apart * dice.Between(.9f, 1.2f) * (.5f + .5f * size) + .5f;
        Place(dice.Pick<Mesh>(Blocks.Value), at + up * (.5f + .3f * size), land.HeightAt(at.X, at.Y) - high * .6f,
            new(dice.Between(2, 3.4f) * size, high, dice.Between(2, 2.8f) * size), Atan2(up.X, up.Y) + dice.Around(.28f),
                dice.Between(.8f, 1.08f));
        if (dice.Chance(.2f)) Boulder(at - up * dice.Between(2, 5), dice.Between(.5f, 1.4f));
    }

    /// <summary>Boulders on open land, a large one with its splinters.</summary>
    private void Scatter(float share)
    {
        for (var z = land.Low.Y; z < land.High.Y; z += 11)
            for (var x = land.Low.X; x < land.High.X; x += 11)
            {
                Vector2 at = new(x + dice.Next() * 11, z + dice.Next() * 11);
                if (Noise.Layered(at.X * .04f + 7, at.Y * .04f + 60, 2) < .72f - .4f * share
                    || !dice.Chance(.35f + .4f * share)) continue;
                Boulder(at, dice.Between(.7f, 1.5f + share));
                for (var more = dice.Below(4); more > 0; more--) Boulder(at + new Vector2(dice.Around(2.4f), dice.Around(2.4f)),
                    dice.Between(.25f, .7f));
            }
    }

    private void Boulder(Vector2 at, float size)
    {
        if (land.RoadDistance(at.X, at.Y) < 2.9f + size || land.YardDistance(at.X, at.Y) < 7
            || land.NormalAt(at.X, at.Y).Y < .85f || land.HeightAt(at.X, at.Y) < water - .4f || landmarks.Covers(at.X, at.Y)) return;
        Place(dice.Pick<Mesh>(Boulders.Value), at, land.HeightAt(at.X, at.Y) - size * .2f,
            new(size * dice.Between(1, 1.5f), size * dice.Between(.8f, 1.2f), size * dice.Between(.9f, 1.3f)), dice.Next() * Tau,
                dice.Between(.9f, 1.06f));
    }

    private void Place(Mesh stone, Vector2 at, float foot, Vector3 size, float turn, float light) => Stones.Add(new(
        stone, stone, Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(turn)
            * Matrix4x4.CreateTranslation(at.X, foot, at.Y),
        Vector3.One * (foot < water ? light * .8f : light)));
}
