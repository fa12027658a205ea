using System.Globalization;

namespace Samples.Scenes;

/// <summary>Writes on its label how many pictures a second there are, on average.</summary>
[Requires(typeof(Label))]
public sealed class FpsCounter : Component
{
    private const float Interval = .1f;

    private float average;

    /// <summary>How many looks the average goes back, roughly.</summary>
    public int AveragingNumber { get; set; } = 20;

    protected override void OnStart()
    {
        average = Clock.RealDelta;
        Run(Count());
    }

    private IEnumerator<Wait> Count()
    {
        while (true)
        {
            average += (Clock.RealDelta - average) / AveragingNumber;
            if (average > 0) Get<Label>()!.Text = (1 / average).ToString("0.0", CultureInfo.InvariantCulture);
            yield return Wait.Seconds(Interval);
        }
    }
}
