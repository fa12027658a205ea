namespace Roguelike.Run;

/// <summary>Measures how smoothly the party came from one arena to the next.</summary>
internal sealed class TravelFrames
{
    private float worstStaging;
    private int stagingFrames;

    public float HandOver { get; set; }

    public void Staging()
    {
        stagingFrames++;
        worstStaging = MathF.Max(worstStaging, Clock.RealDelta);
    }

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
