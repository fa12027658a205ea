namespace Battlefield.Audio;

/// <summary>How much of a crowd can be heard. More people, nearer people and people on the screen weigh more.</summary>
/// <param name="Weight">1 for one person right before the camera.</param>
/// <param name="Distance">Average distance in metres, by the same weights.</param>
public readonly record struct CrowdLoudness(float Weight, float Distance)
{
    /// <summary>Metres from the camera at which a person weighs half as much as right before it.</summary>
    private const float HalfWeightDistance = 25;

    /// <summary>Factor for the weight of people who aren't on the screen.</summary>
    private const float UnseenWeight = 0.35f;

    public static CrowdLoudness Of(ReadOnlySpan<Vector3> places, ListenerView view)
    {
        float total = 0, weightedDistance = 0;
        var reach = view.Reach * view.Reach;
        foreach (var place in places)
        {
            var squared = Vector3.DistanceSquared(place, view.Camera);
            var weight = 1 / (1 + squared / (HalfWeightDistance * HalfWeightDistance));
            if (Vector3.DistanceSquared(place, view.Focus) > reach) weight *= UnseenWeight;
            total += weight;
            weightedDistance += weight * MathF.Sqrt(squared);
        }
        return new(total, total > 0 ? weightedDistance / total : 0);
    }
}
