using System.Globalization;

namespace Samples.Scenes;

/// <summary>Shows the average number of frames a second on its label.</summary>
[Requires(typeof(Label))]
public sealed class FpsCounter : Component
{
    private const float Interval = .1f;

    private float average;

    /// <summary>Number of measurements over which the average is taken, roughly.</summary>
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
