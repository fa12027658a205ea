using Battlefield.Match;

namespace Battlefield.Hud;

/// <summary>What a village has to show for a match.</summary>
/// <param name="Name">Whoever led it.</param>
/// <param name="Side">The colour of his side.</param>
public readonly record struct VillageAccount(string Name, Colour Side, int Houses, VillageDeeds Deeds);
