namespace Battlefield.Campaign.Mountains;

/// <summary>A village of the campaign on the relief.</summary>
/// <param name="Scene">The scene that plays it.</param>
/// <param name="Spot">Where it stands on the map, to the right and away from the eye.</param>
/// <param name="Height">How high up its terrace lies.</param>
public sealed record Place(string Scene, string Name, Vector2 Spot, float Height)
{
    public static readonly Place[] All =
    [
        new("Shatoy", "Shatoy", new(-25, -24), 4),
        new("Veduchi", "Veduchi", new(7, -19), 6.5f),
        new("ItumKali", "Itum-Kali", new(31, 0), 10),
        new("NohchKeloy", "Nohch Keloy", new(2, 13), 16),
        new("KezenoyAm", "Kezenoy Am", new(-24, 27), 21),
    ];

    public Vector3 Ground => new(Spot.X, Height, Spot.Y);

    /// <summary>In a few words, which victory opens a village.</summary>
    public static string Opener(int village) => village > 0 ? $"AFTER {All[village - 1].Name}" : "";
}
