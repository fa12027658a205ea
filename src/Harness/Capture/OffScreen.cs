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
        var eye = new SceneObject("Second eye").Add<Camera>();
        if (Camera.Main.OrNull() is { } main) eye.CopyFrom(main);
        (eye.Enabled, eye.Scale, eye.HiddenLowerShare) = (false, 1, 0);
        return eye;
    }

    public static Texture Take(this Camera eye, RenderTarget film)
    {
        eye.Render(film);
        return film.Read();
    }

    /// <summary>Draws a picture, and returns the milliseconds until its first pixel can be read.</summary>
    /// <param name="scale">Share of the resolution, across and up, at which the picture is drawn before it is stretched.</param>
    public static double Time(this Camera eye, RenderTarget film, float scale = 1)
    {
        Span<byte> pixel = stackalloc byte[4];
        var usual = eye.Scale;
        eye.Scale = scale;
        var began = Stopwatch.GetTimestamp();
        eye.Render(film);
        film.Read(0, 0, 1, 1, pixel);
        var took = Stopwatch.GetElapsedTime(began).TotalMilliseconds;
        eye.Scale = usual;
        return took;
    }

    public static void Save(this Camera eye, RenderTarget film, string path)
    {
        using var picture = eye.Take(film);
        ImageFile.Save(picture, path);
    }
}
