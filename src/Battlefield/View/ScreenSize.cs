namespace Battlefield.View;

/// <summary>Calculates how large things of the world are on the screen, for marks that must stay readable from any height.</summary>
internal static class ScreenSize
{
    /// <summary>
    /// Factor by which labels over the world are enlarged on this screen. Above 1080 pixels they grow with the screen, as the interface
    /// does.
    /// </summary>
    public static float LabelScale
    {
        get
        {
            var side = MathF.Min(Screen.Width, Screen.Height);
            return Math.Clamp(side / 540f, 1, 1.35f) * MathF.Max(side / 1080f, 1);
        }
    }

    /// <summary>Metres across the walls of a tower or camp, and across the ring that shows that it can be selected.</summary>
    public const float Footprint = 9.9f, Ring = 18;

    /// <summary>Returns the pixels that the ring around a stronghold covers, or null while it is out of sight.</summary>
    public static (Vector2 Low, Vector2 High)? RingOnScreen(Vector3 place) => OnScreen(place, Footprint * RingScale(place, Footprint));

    /// <summary>Returns the pixels that something on the ground covers, or null while it is out of sight.</summary>
    public static (Vector2 Low, Vector2 High)? OnScreen(Vector3 place, float width)
    {
        if (Camera.Main.OrNull() is not { } eye) return null;
        var half = width / 2;
        Vector3 left = eye.WorldToScreen(place - new Vector3(half, 0, 0)), right = eye.WorldToScreen(place + new Vector3(half, 0, 0));
        Vector3 near = eye.WorldToScreen(place - new Vector3(0, 0, half)), far = eye.WorldToScreen(place + new Vector3(0, 0, half));
        var isSeen = near.Z > 0 && right.X > 0 && left.X < Screen.Width && far.Y > 0 && near.Y < Screen.Height;
        return isSeen ? (new(left.X, near.Y), new(right.X, far.Y)) : null;
    }

    /// <summary>Returns the factor by which a ring around a building is widened, so that three numbers fit around it.</summary>
    public static float RingScale(Vector3 place, float footprint)
    {
        // The ring is at least this much wider than the building, and covers at least this many pixels on a screen of usual size.
        const float MinScale = 1.75f, LabelsWidth = 200, LabelsDepth = 144;
        if (Camera.Main.OrNull() is not { } eye) return MinScale;
        var half = footprint / 2;
        var widthOnScreen = Vector2.Distance(On(place - new Vector3(half, 0, 0)), On(place + new Vector3(half, 0, 0)));
        var depthOnScreen = Vector2.Distance(On(place - new Vector3(0, 0, half)), On(place + new Vector3(0, 0, half)));
        return MathF.Max(MinScale, LabelScale * MathF.Max(LabelsWidth / MathF.Max(widthOnScreen, 1), LabelsDepth / MathF.Max(depthOnScreen, 1)));

        Vector2 On(Vector3 at)
        {
            var spot = eye.WorldToScreen(at);
            return new(spot.X, spot.Y);
        }
    }
}
