using Battlefield.Match;
using Domain.Match.DayNight;

namespace Battlefield.Network;

/// <summary>
/// The time of day at a host, as his guests know it. Between two of his messages the time goes on by itself, until the match ends.
/// </summary>
internal sealed class RemoteTimeOfDay(Component guest) : IDayNightReadModel
{
    private double receivedSeconds, receivedAt;

    public void Tell(double elapsedSeconds) => (receivedSeconds, receivedAt) = (elapsedSeconds, SceneSimulation.Time(guest));

    public DayNightSnapshot Read() =>
        new(receivedSeconds + (guest.Get<ArenaMatch>()!.IsRunning ? SceneSimulation.Time(guest) - receivedAt : 0));
}
