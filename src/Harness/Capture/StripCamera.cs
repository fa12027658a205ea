using System.Numerics;

namespace Harness.Capture;

/// <summary>Photographs an actor from any direction, as small square pictures or as frames of a video.</summary>
internal sealed class StripCamera
{
    /// <summary>Pixels of a strip's pictures, and of a video's frames.</summary>
    private const int Size = 256, Wide = 1280, High = 720;

    /// <summary>Degrees from the lower to the upper edge of a picture.</summary>
    private const float FieldOfView = 30;

    /// <summary>Factor by which a video shows more around its actor than a strip.</summary>
    private const float VideoMargin = 1.3f;

    private readonly RenderTarget small = new(Size, Size, "Strip"), large = new(Wide, High, "Film");
    private Camera? camera;

    /// <summary>Photographs a point from a direction, at such a distance that the picture shows this many metres of height.</summary>
    public void Shoot(string path, Vector3 focus, Vector3 direction, float height)
    {
        if (Platform.Current.HasGraphics) Aim(focus, direction, height).Save(small, path);
    }

    /// <summary>Photographs what the player sees, at twice the size.</summary>
    public void ShootGame(string path)
    {
        var main = Camera.Main;
        if (main == null || !Platform.Current.HasGraphics) return;
        var usualFieldOfView = main.FieldOfView;
        // Half the tangent of half the angle shows things twice as large.
        main.FieldOfView = 2 * MathF.Atan(MathF.Tan(usualFieldOfView / 2 * Angles.ToRadians) / 2) / Angles.ToRadians;
        main.Save(small, path);
        main.FieldOfView = usualFieldOfView;
    }

    /// <summary>Saves a frame of what the player sees.</summary>
    public void Film(string path)
    {
        if (Camera.Main is var main && main != null && Platform.Current.HasGraphics) main.Save(large, path);
    }

    /// <summary>Saves a frame of the actor from the side.</summary>
    public void FilmSide(string path, Vector3 focus, float height)
    {
        if (Platform.Current.HasGraphics) Aim(focus, new(0, .08f, -1), VideoMargin * height).Save(large, path);
    }

    private Camera Aim(Vector3 focus, Vector3 direction, float height)
    {
        if (camera == null)
        {
            camera = OffScreen.CopyCamera();
            camera.FieldOfView = FieldOfView;
        }
        var distance = height / 2 / MathF.Tan(FieldOfView / 2 * Angles.ToRadians);
        camera.Transform.Place(focus + direction.Unit() * distance, Rotations.Look(-direction));
        camera.Near = MathF.Max(.1f, distance - .6f * height);
        return camera;
    }
}
