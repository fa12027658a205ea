namespace Roguelike.Run;

/// <summary>Something that the players of this machine should learn.</summary>
public abstract record News
{
    /// <summary>A line of English text, and how long it stays.</summary>
    public sealed record Line(string Text, float Seconds) : News;

    /// <summary>Where something lies: told as long as the player doesn't see it, and never on the wrong side.</summary>
    /// <param name="Side">None once he looks there, or needs to go there no more.</param>
    public sealed record Way(string Lead, Func<string?> Side, float Seconds) : News;

    /// <summary>The next wave begins in so many seconds.</summary>
    public sealed record Countdown(int Seconds) : News;

    /// <summary>On a client: the host has begun a wave.</summary>
    public sealed record HostWave(int Number) : News;

    /// <summary>On a client: the host holds the world, or lets it go on.</summary>
    public sealed record HostPause(bool Holds) : News;

    public sealed record DeedEarned(Deed Deed, int Level, int Valor) : News;
}
