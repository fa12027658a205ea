namespace Engine;

/// <summary>What a routine yields: until when it rests.</summary>
public readonly struct Wait
{
    private Wait(WaitKind kind, float seconds = 0, object? other = null) => (Kind, Length, Other) = (kind, seconds, other);

    /// <summary>Until the routines' turn in the next frame.</summary>
    public static Wait Frame => default;

    /// <summary>Until the frame is drawn and its picture can be read.</summary>
    public static Wait EndOfFrame => new(WaitKind.EndOfFrame);

    internal WaitKind Kind { get; }

    internal float Length { get; }

    internal object? Other { get; }

    /// <summary>So many seconds of game time, which can stand still. At least one frame.</summary>
    public static Wait Seconds(float seconds) => new(WaitKind.Game, seconds);

    /// <summary>So many seconds on the wall clock. At least one frame.</summary>
    public static Wait RealSeconds(float seconds) => new(WaitKind.Real, seconds);

    /// <summary>Until these steps have ended. They belong to whoever waits for them and cost no frame of their own.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(WaitKind.Steps, other: steps);

    /// <summary>So many frames.</summary>
    public static Wait Frames(int count)
    {
        return For(Steps(count));

        static IEnumerator<Wait> Steps(int count)
        {
            for (var i = 0; i < count; i++) yield return Frame;
        }
    }

    /// <summary>Until another routine has ended, whoever runs it.</summary>
    public static Wait For(Routine routine) => new(WaitKind.Routine, other: routine);
}
