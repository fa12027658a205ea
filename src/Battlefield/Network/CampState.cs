using Battlefield.Forces;

namespace Battlefield.Network;

/// <param name="Owner">The place of the village that has claimed it in the match, below 0 for none.</param>
/// <param name="Aim">The same of the village to which it sends its waves.</param>
/// <param name="Raid">How near the next wave is, in percent; below 0 when none comes.</param>
internal readonly record struct CampState(
    int Owner, int Aim, bool IsCaptured, bool IsAlarmed, float Health, float MaxHealth, People Inside, int Level, int Raid)
{
    public static readonly CampState Asleep = new(-1, -1, false, false, 0, 0, default, 0, -1);
}
