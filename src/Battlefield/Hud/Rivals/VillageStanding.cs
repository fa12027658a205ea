using Battlefield.Match;

namespace Battlefield.Hud;

/// <summary>How a village of a match stands.</summary>
/// <param name="Name">Whoever leads it, as the player at this machine knows him.</param>
/// <param name="Side">The colour of his side.</param>
/// <param name="Flash">1 right after it was hurt, fading to 0.</param>
public readonly record struct VillageStanding(string Name, Colour Side, float Houses, float Most, float Flash, Participant Leader)
{
    public bool HasFallen => Houses <= 0;
}
