using Battlefield.Land.Form;
using Battlefield.Land.Places;
using Content.Props;
using static Engine.Numerics.Noise;

namespace Battlefield.Land.Cover;

/// <summary>Scatters the last flowers over open land, in patches of one colour, and stones between them.</summary>
internal static class FlowersAndStones
{
    /// <summary>Metres between flowers, and metres beyond the map's edge up to which they can be seen.</summary>
    private const float FlowerSpacing = 1.5f, VisibleMargin = 12;

    private static readonly Vector3 Cream = new(.66f, .61f, .47f), Gold = new(.64f, .51f, .26f), Violet = new(.49f, .38f, .5f);

    private static readonly Lazy<Mesh[]>
        Flowers = new(static () => [.. Enumerable.Range(0, 5).Select(static seed => GroundDetails.Flowers(seed).ToMesh("Flowers"))]),
        Stones = new(static () => [.. Enumerable.Range(0, 4).Select(static seed => GroundDetails.Stones(seed).ToMesh("Stones"))]);

    public static List<PlacedMesh> Scatter(LandForm land, Country country, Fields fields, Landmarks landmarks)
    {
        Dice dice = new(country.Seed + 3);
        List<PlacedMesh> things = [];
        for (var z = -VisibleMargin; z < land.Map.Depth * LandForm.Cell + VisibleMargin; z += FlowerSpacing)
            for (var x = -VisibleMargin; x < land.Map.Width * LandForm.Cell + VisibleMargin; x += FlowerSpacing)
                if (Layered(x * .085f + 90, z * .085f, 2) + dice.Around(.09f) > .62f)
                    TryPlace(x + dice.Next() * FlowerSpacing, z + dice.Next() * FlowerSpacing);
        return things;

        void TryPlace(float x, float z)
        {
            var height = land.HeightAt(x, z);
            if (height < country.WaterHeight + .4f || height / LandForm.Level > country.SnowLine || land.RoadDistance(x, z) < 2.7f
                || land.YardDistance(x, z) < 6.8f || land.NormalAt(x, z).Y < .86f || fields.Contains(x, z) || landmarks.Covers(x, z)) return;
            var isStone = dice.Chance(.06f);
            var colour = isStone ? country.StoneColour : Soft(x * .04f + 210, z * .04f) switch { < .42f => Cream, < .6f => Gold, _ => Violet };
            var place = Matrix4x4.CreateScale(dice.Between(.7f, 1.1f)) * Matrix4x4.CreateRotationY(dice.Next() * MathF.Tau)
                * Matrix4x4.CreateTranslation(land.On(x, z));
            things.Add(new(dice.Pick<Mesh>(isStone ? Stones.Value : Flowers.Value), null, place, colour * dice.Between(.88f, 1.1f)));
        }
    }
}
