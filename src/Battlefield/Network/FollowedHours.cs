using Domain.Match.DayNight;

namespace Battlefield.Network;

/// <summary>The time of day at a host, as his guests know it. Between two of his messages the time goes on by itself.</summary>
internal sealed class FollowedHours(Component guest) : IDayNightReadModel
{
    private double told, heardAt;

    public void Tell(double elapsedSeconds) => (told, heardAt) = (elapsedSeconds, SceneSimulation.Time(guest));

    public DayNightSnapshot Read() => new(told + SceneSimulation.Time(guest) - heardAt);
}
