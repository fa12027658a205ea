using System.Diagnostics;

namespace Harness.Roguelike;

/// <summary>Logs how long the frames of each wave took in real time.</summary>
public sealed class HarnessFrameTimer : Component
{
    private const int FlushEvery = 600;

    private readonly List<float> frames = [], scripts = [], render = [];
    private WaveManager? waves;
    private long lastTimestamp;
    private int wave;

    protected override void OnUpdate()
    {
        if (waves == null) FindWaves();
        var timestamp = Stopwatch.GetTimestamp();
        if (wave > 0 && lastTimestamp > 0)
        {
            frames.Add((float)Stopwatch.GetElapsedTime(lastTimestamp, timestamp).TotalMilliseconds);
            scripts.Add(Clock.UpdateMilliseconds);
            render.Add(Clock.DrawMilliseconds);
            if (frames.Count % FlushEvery == 0) Flush("running", clear: false);
        }
        lastTimestamp = timestamp;
    }

    protected override void OnDisable() => Flush("end", clear: true);

    private void FindWaves()
    {
        waves = Find.First<WaveManager>();
        if (waves == null) return;
        waves.OnWaveStarted += (number, _) =>
        {
            Flush("next wave", clear: true);
            wave = number;
        };
        waves.OnWaveCleared += _ =>
        {
            Flush("cleared", clear: true);
            wave = 0;
        };
    }

    private void Flush(string reason, bool clear)
    {
        if (wave < 1 || frames.Count == 0) return;
        var sorted = frames.Order().ToArray();
        Log.Info(
            $"[HarnessFrameTimer] frame time wave {wave} ({reason}, {frames.Count} frames): "
            + $"avg {frames.Average():0.0} ms, p95 {FrameMeter.At(sorted, .95):0.0} ms, "
            + $"script Update avg {scripts.Average():0.0} ms, Camera.Render avg {render.Average():0.0} ms");
        if (!clear) return;
        frames.Clear();
        scripts.Clear();
        render.Clear();
    }
}
