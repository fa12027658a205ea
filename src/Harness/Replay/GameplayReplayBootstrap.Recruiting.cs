using Engine.Canvas;

namespace Harness.Replay;

/// <content>Measures how soon a press of a recruiting button has its effect in a match that another machine simulates.</content>
public sealed partial class GameplayReplayBootstrap
{
    private const float ShortestWatch = 2, LongestWatch = 5;
    private const int MostPresses = 10;

    /// <summary>Results of the command that is being carried out.</summary>
    private readonly List<RecruitmentLatencyProbe.Result> recruitments = [];

    private RangeProjectionProbe.Result? ranges;

    private IEnumerator<Wait> MeasureAfterClick(ReplayCommand command)
    {
        yield return Wait.For(Click(command with { Target = "" }));
        yield return Wait.For(Measure(command, 1));
    }

    private IEnumerator<Wait> Measure(ReplayCommand command, float times)
    {
        if (command.Target.Length == 0) throw new ArgumentException("A recruitment button target is required.");
        for (var remaining = Math.Clamp((int)times, 1, MostPresses); remaining > 0; remaining--)
        {
            Aim(command);
            using RecruitmentLatencyProbe probe = new(ReplaySurvey.Single<Button>(command.Target), ReplaySurvey.LocalVillage);
            recruitments.Add(probe.Sample);
            Mouse.Press(ClickFrames);
            for (var end = Clock.RealNow + Math.Clamp(command.Seconds, ShortestWatch, LongestWatch); Clock.RealNow < end;)
            {
                probe.Poll();
                yield return Wait.Frame;
            }
            if (!probe.Sample.Clicked) throw new InvalidOperationException("The recruitment button did not receive the replay click.");
        }
    }
}
