namespace Roguelike.Run;

/// <summary>Something that the players of this machine should learn.</summary>
public abstract record News
{
    /// <summary>A line of English text, and the seconds for which it is shown.</summary>
    public sealed record Line(string Text, float Seconds) : News;

    /// <summary>The seconds until the next wave begins.</summary>
    public sealed record Countdown(int Seconds) : News;

    /// <summary>On a guest's machine: the host has begun a wave.</summary>
    public sealed record HostWave(int Number) : News;

    /// <summary>On a guest's machine: the host has paused the game, or lets it go on.</summary>
    public sealed record HostPause(bool Holds) : News;

    public sealed record DeedEarned(Deed Deed, int Level, int Valor) : News;
}
