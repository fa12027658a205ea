namespace Battlefield.Campaign;

/// <summary>Sizes of the campaign map's interface, and the area where it may stand.</summary>
public static class MapMeasures
{
    /// <summary>
    /// Returns the part of the screen that no notch covers, or the whole screen if <paramref name="area"/> makes no sense: left,
    /// bottom, width, height.
    /// </summary>
    public static Vector4 ClampSafeArea(int width, int height, Vector4 area)
    {
        float x = Math.Clamp(area.X, 0, width), y = Math.Clamp(area.Y, 0, height);
        float right = Math.Clamp(area.X + area.Z, x, width), top = Math.Clamp(area.Y + area.W, y, height);
        return right - x < 1 || top - y < 1 ? new(0, 0, width, height) : new(x, y, right - x, top - y);
    }

    /// <summary>Returns the pixels per unit of the route and the header.</summary>
    public static float CanvasScale(float width, float height, bool mobile) =>
        width < height ? MathF.Sqrt(width / 720 * (height / 1280))
        : mobile ? height / 720
        : Math.Clamp(height / 1440, .5f, .65f) * Enlargement(height);

    /// <summary>Returns the pixels per unit of the corner buttons and the villages' signs, which can be smaller where a mouse is used.</summary>
    public static float Density(float width, float height, bool mobile)
    {
        var density = MathF.Max(MathF.Min(width, height) / 360, 1);
        return width < height || mobile ? density : MathF.Min(density, 1.25f) * Enlargement(height);
    }

    /// <summary>Returns how much larger everything must be on a monitor with more than 1080 rows of pixels, so that it stays readable.</summary>
    private static float Enlargement(float height) => MathF.Max(height / 1080, 1);
}
