using System.Diagnostics;

namespace Harness.Capture;

/// <summary>Pictures of any size that aren't of the screen: a camera draws them at once, wherever in a frame that is.</summary>
internal static class OffScreen
{
    /// <summary>An eye beside the player's, which sees as his does, but never coarsely nor cut off, until it is told otherwise.</summary>
    public static Camera SecondEye()
    {
        var eye = new SceneObject("Second eye").Add<Camera>();
        if (Camera.Main.OrNull() is { } main) eye.CopyFrom(main);
        (eye.Enabled, eye.Scale, eye.LowerCut) = (false, 1, 0);
        return eye;
    }

    public static Texture Take(this Camera eye, RenderTarget film)
    {
        eye.Render(film);
        return film.Read();
    }

    /// <summary>Draws a picture and waits until its first pixel can be read; answers how many milliseconds that took.</summary>
    /// <param name="scale">How many of its pixels are drawn, across and up, before it is stretched.</param>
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
