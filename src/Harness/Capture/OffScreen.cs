using System.Diagnostics;

namespace Harness.Capture;

/// <summary>Draws pictures of any size that aren't shown on the screen, at any time in a frame.</summary>
internal static class OffScreen
{
    /// <summary>
    /// Returns a copy of the main camera that draws at full resolution and without cuts. It is disabled, so it draws only when told to.
    /// </summary>
    public static Camera CopyCamera()
    {
        var camera = new SceneObject("Second eye").Add<Camera>();
        if (Camera.Main.OrNull() is { } main) camera.CopyFrom(main);
        (camera.Enabled, camera.Scale, camera.HiddenLowerShare) = (false, 1, 0);
        return camera;
    }

    public static Texture Take(this Camera camera, RenderTarget target)
    {
        camera.Render(target);
        return target.Read();
    }

    /// <summary>Draws a picture, and returns the milliseconds until its first pixel can be read.</summary>
    /// <param name="scale">Share of the resolution, across and up, at which the picture is drawn before it is stretched.</param>
    public static double Time(this Camera camera, RenderTarget target, float scale = 1)
    {
        Span<byte> pixel = stackalloc byte[4];
        var usualScale = camera.Scale;
        camera.Scale = scale;
        var startedAt = Stopwatch.GetTimestamp();
        camera.Render(target);
        target.Read(0, 0, 1, 1, pixel);
        var milliseconds = Stopwatch.GetElapsedTime(startedAt).TotalMilliseconds;
        camera.Scale = usualScale;
        return milliseconds;
    }

    public static void Save(this Camera camera, RenderTarget target, string path)
    {
        using var picture = camera.Take(target);
        ImageFile.Save(picture, path);
    }
}
