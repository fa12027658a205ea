namespace Engine;

/// <summary>Yielded by a routine to say how long it waits.</summary>
public readonly struct Wait
{
    private Wait(WaitKind kind, float seconds = 0, object? other = null) => (Kind, Length, Other) = (kind, seconds, other);

    /// <summary>Waits until the routines' turn in the next frame.</summary>
    public static Wait Frame => default;

    /// <summary>Waits until the frame is drawn and its picture can be read.</summary>
    public static Wait EndOfFrame => new(WaitKind.EndOfFrame);

    internal WaitKind Kind { get; }

    internal float Length { get; }

    internal object? Other { get; }

    /// <summary>Waits for seconds of game time, which can stand still; at least one frame.</summary>
    public static Wait Seconds(float seconds) => new(WaitKind.Game, seconds);

    /// <summary>Waits for seconds on the wall clock; at least one frame.</summary>
    public static Wait RealSeconds(float seconds) => new(WaitKind.Real, seconds);

    /// <summary>Waits until nested steps have ended. They are part of the waiting routine and cost no frame of their own.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(WaitKind.Steps, other: steps);

    /// <summary>Waits for a number of frames.</summary>
    public static Wait Frames(int count)
    {
        return For(Steps(count));

        static IEnumerator<Wait> Steps(int count)
        {
            for (var i = 0; i < count; i++) yield return Frame;
        }
    }

    /// <summary>Waits until another routine has ended, whichever component runs it.</summary>
    public static Wait For(Routine routine) => new(WaitKind.Routine, other: routine);
}
