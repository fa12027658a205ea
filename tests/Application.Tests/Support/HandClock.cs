using SharedKernel.Time;

namespace Application.Tests.Support;

/// <summary>A clock that advances only when a test says so, and then calls the timers that are due.</summary>
internal sealed class HandClock : TimeProvider, IClock
{
    private readonly List<Alarm> alarms = [];

    public double NowSeconds { get; private set; }

    public void Pass(double seconds)
    {
        NowSeconds += seconds;
        foreach (var due in alarms.Where(alarm => alarm.At <= NowSeconds).ToArray())
        {
            alarms.Remove(due);
            due.Ring();
        }
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        Alarm set = new(this, NowSeconds + dueTime.TotalSeconds, () => callback(state));
        alarms.Add(set);
        return set;
    }

    private sealed record Alarm(HandClock Clock, double At, Action Ring) : ITimer
    {
        public bool Change(TimeSpan dueTime, TimeSpan period) => false;

        public void Dispose() => Clock.alarms.Remove(this);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
