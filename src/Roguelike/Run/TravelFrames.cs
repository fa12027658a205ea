namespace Roguelike.Run;

/// <summary>Measures how smoothly the party came from one arena to the next.</summary>
internal sealed class TravelFrames
{
    private float worstStaging;
    private int stagingFrames;

    /// <summary>Seconds of the frame in which the arenas changed.</summary>
    public float HandOver { get; set; }

    /// <summary>Called in every frame in which the next arena is being built.</summary>
    public void Staging()
    {
        stagingFrames++;
        worstStaging = MathF.Max(worstStaging, Clock.RealDelta);
    }

    /// <summary>Measures the first frames in the new arena, and logs all results.</summary>
    public IEnumerator<Wait> Follow(ArenaMapDirector arenas)
    {
        var worst = 0f;
        for (var frame = 0; frame < 30; frame++)
        {
            worst = MathF.Max(worst, Clock.RealDelta);
            yield return Wait.Frame;
        }
        Log.Info(
            $"[Roguelike] passage travel frames: worst while staging {worstStaging * 1000:0.0} ms ({stagingFrames} frames), "
            + $"hand-over frame {HandOver * 1000:0.0} ms (hand-over work {arenas.LastHandOverMs:0.0} ms), "
            + $"worst after {worst * 1000:0.0} ms");
    }
}
