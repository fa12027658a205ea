namespace Harness.Probes;

public sealed partial class AndroidRenderCostProbe
{
    private const int MostPasses = 15000, StepsASecond = 120, Settling = 2;
    private const float Shortest = 5, Longest = 90;

    /// <summary>Measures the game as it is played, for some seconds.</summary>
    private IEnumerator<Wait> Watch(Camera camera, RenderCostReport report)
    {
        List<double> frames = [], main = [], drawing = [], draws = [], triangles = [];
        var usualFrameRate = Screen.FrameRate;
        if (files.Number("target-frame-rate") is (30 or 60) and var wanted) Screen.FrameRate = (int)wanted;
        report.TargetFrameRate = Screen.FrameRate;
        Camera.BeforeDraw += Begin;
        Camera.AfterDraw += End;
        try
        {
            var seconds = Math.Clamp(files.Number("live-seconds") ?? Shortest, Shortest, Longest);
            (report.LiveWarriorsAtStart, report.LiveVisibleWarriorsAtStart) = CountWarriors(camera);
            var until = Clock.RealNow + seconds;
            for (var i = 0; i < seconds * StepsASecond && (i <= Settling || Clock.RealNow < until); i++)
            {
                yield return Wait.Frame;
                if (camera == null) yield break;
                if (i < Settling) continue;
                if (Clock.Scale == 0) report.LivePausedFrameCount++;
                frames.Add(Clock.RealDelta * 1000);
                main.Add(Clock.FrameMilliseconds - Clock.DrawMilliseconds);
                drawing.Add(Clock.DrawMilliseconds);
                draws.Add(RenderStatistics.LastFrame.Draws);
                triangles.Add(RenderStatistics.LastFrame.Triangles);
            }
        }
        finally
        {
            Camera.BeforeDraw -= Begin;
            Camera.AfterDraw -= End;
            if (Screen.FrameRate == report.TargetFrameRate) Screen.FrameRate = usualFrameRate;
        }
        (report.LiveWarriorsAtEnd, report.LiveVisibleWarriorsAtEnd) = CountWarriors(camera);
        report.LiveFrameCount = frames.Count;
        report.LiveSampleSeconds = frames.Sum() / 1000;
        report.LiveAverageFps = frames.Count * 1000 / frames.Sum();
        report.LiveFrameMedianMs = frames.At(.5);
        report.LiveFrameP95Ms = frames.At(.95);
        report.LiveMedianFps = 1000 / report.LiveFrameMedianMs;
        report.MainThreadMedianMs = main.At(.5);
        report.RenderThreadMedianMs = drawing.At(.5);
        report.DrawCallsMedian = draws.At(.5);
        report.TrianglesMedian = triangles.At(.5);
        report.LiveWorldScale = camera.Scale;
        report.BottomCrop = camera.HiddenLowerShare;
        (report.LiveWorldWidth, report.LiveWorldHeight) = PixelsOf(camera);

        void Begin(Camera one) => Note(one, ended: false);

        void End(Camera one) => Note(one, ended: true);

        void Note(Camera one, bool ended)
        {
            var (width, height) = PixelsOf(one);
            if (report.CameraPasses.Count < MostPasses)
                report.CameraPasses.Add(new(Clock.Frame, width, height, one.Name, one.Target?.Name ?? "screen", ended));
        }
    }

    /// <summary>Returns the pixels that a camera draws, across and up, before its picture is stretched.</summary>
    private static (int Width, int Height) PixelsOf(Camera camera)
    {
        var scale = camera.Target is null ? camera.Scale * RenderSettings.Quality.Scale : camera.Scale;
        return ((int)MathF.Round((camera.Target?.Width ?? Screen.Width) * scale), (int)MathF.Round((camera.Target?.Height ?? Screen.Height) * scale));
    }
}
