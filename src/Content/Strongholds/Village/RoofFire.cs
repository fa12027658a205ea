using System.Numerics;
using Content.Strongholds.Fire;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;

namespace Content.Strongholds.Village;

/// <summary>Fire on the roof of a house, lit when the village loses health. It blazes for a while, however little was lost.</summary>
internal static class RoofFire
{
    /// <summary>Seconds that its high flames last.</summary>
    private const float BlazeSeconds = 5;

    /// <summary>Seconds that its low flames last, and that smoke rises from them.</summary>
    private const float SmoulderSeconds = 9;

    private static readonly Lazy<(Vector3 Roof, Mesh High, Mesh Low)[]> Houses = new(static () =>
        [.. Enumerable.Range(0, MountainVillage.HouseCount).Select(Prepare)]);

    private static readonly Lazy<Mesh> Smoke = new(static () => Puffs.Column(seed: 17, count: 14, radius: .9f, riseSpeed: 2.8f, puffSize: .9f));
    private static readonly Lazy<Material> Soot = new(static () => Puffs.Material(new(.2f, .18f, .17f)));

    /// <summary>Lets the roof of a house burn for a while.</summary>
    public static void Light(Transform village, int house)
    {
        var (roof, high, low) = Houses.Value[house];
        var blaze = village.ShowUnshadowed(high, Blaze.Material);
        FireGlow.Light(blaze.Transform, roof + new Vector3(0, 2, -2), range: 14, intensity: 2.2f, BlazeSeconds);
        Burn(blaze, BlazeSeconds);
        Burn(village.ShowUnshadowed(low, Blaze.Material), SmoulderSeconds);
        Burn(village.ShowUnshadowed(Smoke.Value, Soot.Value, roof + new Vector3(0, 2.4f, 0)), SmoulderSeconds, Puffs.ColumnLifetime);
    }

    /// <param name="after">Seconds for which something of it is seen after it has burnt down.</param>
    private static void Burn(MeshRenderer fire, float seconds, float after = 0)
    {
        fire.Kindle(Clock.Now, seconds);
        fire.Owner.Destroy(seconds + after);
    }

    private static (Vector3 Roof, Mesh High, Mesh Low) Prepare(int house)
    {
        var spots = MountainVillage.Burning(house);
        return (spots[0].AsVector3(), Blaze.Make(20 + house, Grown(spots[..4], 1.9f)), Blaze.Make(30 + house, spots[4..]));
    }

    private static Vector4[] Grown(Vector4[] spots, float factor) => [.. spots.Select(spot => spot with { W = factor * spot.W })];
}
