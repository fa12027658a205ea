using Battlefield.Battles;

namespace Battlefield.Campaign.Mountains;

/// <summary>A village of the campaign on the relief.</summary>
/// <param name="Spot">Position on the map, to the right and away from the camera.</param>
/// <param name="Height">Height of the village's terrace.</param>
/// <param name="Bend">How far the road to the village swings to the left or right.</param>
public sealed record CampaignVillage(string Name, Vector2 Spot, float Height, float Bend = 0)
{
    /// <summary>All villages, in the order of the road.</summary>
    public static readonly CampaignVillage[] All = [.. BattleTable.Campaign.Select(static battle => battle.Place!)];

    public Vector3 Ground => new(Spot.X, Height, Spot.Y);

    /// <summary>Returns a short text that says which victory unlocks the village.</summary>
    public static string UnlockText(int village) => village > 0 ? $"AFTER {All[village - 1].Name}" : "";
}

/// <summary>The player's progress with a village.</summary>
public enum VillageProgress
{
    Locked, Open, Won,
}
