namespace Battlefield.Audio;

/// <summary>How much of a crowd can be heard. More people, nearer people and people on the screen weigh more.</summary>
/// <param name="Weight">1 for one person right before the camera.</param>
/// <param name="Distance">Average distance in metres, by the same weights.</param>
public readonly record struct CrowdLoudness(float Weight, float Distance)
{
    private const float Near = 25;

    public static CrowdLoudness Of(ReadOnlySpan<Vector3> places, ListenerView view)
    {
        float weight = 0, way = 0;
        var reach = view.Reach * view.Reach;
        foreach (var place in places)
        {
            var far = Vector3.DistanceSquared(place, view.Camera);
            var own = 1 / (1 + far / (Near * Near));
            if (Vector3.DistanceSquared(place, view.Focus) > reach) own *= 0.35f;
            weight += own;
            way += own * MathF.Sqrt(far);
        }
        return new(weight, weight > 0 ? way / weight : 0);
    }
}
