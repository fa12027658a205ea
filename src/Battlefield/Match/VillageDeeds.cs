namespace Battlefield.Match;

/// <summary>What a village has done in a match between villages so far. All machines of the match know the same.</summary>
/// <param name="Sent">Number of warriors that set out.</param>
/// <param name="Fallen">Number of those who fell on the way.</param>
/// <param name="Towers">How often the village has raised a tower from a ruin.</param>
/// <param name="Camps">How often the village has captured a camp.</param>
public readonly record struct VillageDeeds(int Sent, int Fallen, int Towers, int Camps);
