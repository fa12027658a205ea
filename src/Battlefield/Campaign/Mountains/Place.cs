using Battlefield.Battles;

namespace Battlefield.Campaign.Mountains;

/// <summary>A village of the campaign on the relief.</summary>
/// <param name="Spot">Where it stands on the map, to the right and away from the eye.</param>
/// <param name="Height">How high up its terrace lies.</param>
/// <param name="Bend">How far the road swings to the left or right on its way to it.</param>
public sealed record Place(string Name, Vector2 Spot, float Height, float Bend = 0)
{
    /// <summary>In the order of the road.</summary>
    public static readonly Place[] All = [.. BattleTable.Campaign.Select(static battle => battle.Place!)];

    public Vector3 Ground => new(Spot.X, Height, Spot.Y);

    /// <summary>In a few words, which victory opens a village.</summary>
    public static string Opener(int village) => village > 0 ? $"AFTER {All[village - 1].Name}" : "";
}

/// <summary>How far the player has come with a village.</summary>
public enum Standing
{
    Locked, Open, Won,
}
