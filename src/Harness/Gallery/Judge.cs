namespace Harness.Gallery;

/// <summary>
/// Judges an exhibit in runs that no user watches. With <c>-judge</c> the program ends with 0 when everything has done what it should,
/// or with 1 when that takes too long or an error is logged.
/// </summary>
internal sealed class Judge : Component
{
    private const float Frame = 1 / 30f;

    private string? fault;

    /// <param name="complaint">Returns what is still missing, or null when all is well.</param>
    public static void Await(float patience, Func<string?> complaint)
    {
        if (!Platform.Current.Arguments.Contains("-judge")) return;
        Clock.FixedFrameSeconds = Frame;
        var judge = new SceneObject("Judge").Add<Judge>();
        judge.Run(judge.Wait(patience, complaint));
    }

    protected override void OnCreate() => Log.Written += Notice;

    protected override void OnDestroy() => Log.Written -= Notice;

    private void Notice(LogLine line)
    {
        if (line.Kind is LogKind.Error or LogKind.Exception) fault ??= line.Message;
    }

    private IEnumerator<Wait> Wait(float patience, Func<string?> complaint)
    {
        string? complaintText = "";
        for (var end = Clock.Now + patience; Clock.Now < end; complaintText = complaint())
        {
            if (complaintText is null || fault is not null) break;
            yield return Engine.Wait.Frame;
        }
        complaintText = fault ?? complaintText;
        Log.Info(complaintText is null ? $"[Gallery] OK after {Clock.SceneNow:0.0} s" : $"[Gallery] FAIL: {complaintText}");
        Game.Quit(complaintText is null ? 0 : 1);
    }
}
