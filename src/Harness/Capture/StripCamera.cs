using System.Numerics;

namespace Harness.Capture;

/// <summary>
/// Photographs an actor from any direction, as small square pictures or as frames of a video, and lays the pictures side by side on a
/// sheet.
/// </summary>
internal sealed class StripCamera
{
    /// <summary>
    /// Pixels of a strip's pictures, pictures in a row of a sheet, pixels of a video's frames, the factor by which these are smaller on
    /// their sheet, and the most that it shows.
    /// </summary>
    private const int Size = 256, Columns = 8, Wide = 1280, High = 720, SheetShrinkFactor = 4, MaxSheetFrames = 48;
    /// <summary>Degrees from the lower to the upper edge of a picture.</summary>
    private const float FieldOfView = 30;

    /// <summary>Factor by which a video shows more around its actor than a strip.</summary>
    private const float VideoMargin = 1.3f;

    private readonly RenderTarget small = new(Size, Size, "Strip"), large = new(Wide, High, "Film");
    private readonly ContactSheet stripSheet = new(Size, Size, Columns),
        filmSheet = new(Wide / SheetShrinkFactor, High / SheetShrinkFactor, Columns, MaxSheetFrames);
    private Camera? camera;

    /// <summary>Photographs a point from a direction, at such a distance that the picture shows this many metres of height.</summary>
    public void Shoot(string path, Vector3 focus, Vector3 direction, float height, bool ontoSheet = false)
    {
        if (!Platform.Current.HasGraphics) return;
        Save(Aim(focus, direction, height), small, path, ontoSheet ? stripSheet : null);
    }

    /// <summary>Photographs what the player sees, at twice the size.</summary>
    public void ShootGame(string path)
    {
        var main = Camera.Main;
        if (main == null || !Platform.Current.HasGraphics) return;
        var usualFieldOfView = main.FieldOfView;
        // Half the tangent of half the angle shows things twice as large.
        main.FieldOfView = 2 * MathF.Atan(MathF.Tan(usualFieldOfView / 2 * Angles.ToRadians) / 2) / Angles.ToRadians;
        Save(main, small, path, null);
        main.FieldOfView = usualFieldOfView;
    }

    /// <summary>Saves a frame of what the player sees.</summary>
    public void Film(string path)
    {
        if (Camera.Main is var main && main != null && Platform.Current.HasGraphics) Save(main, large, path, filmSheet);
    }

    /// <summary>Saves a frame of the actor from the side.</summary>
    public void FilmSide(string path, Vector3 focus, float height)
    {
        if (Platform.Current.HasGraphics) Save(Aim(focus, new(0, .08f, -1), VideoMargin * height), large, path, null);
    }

    /// <summary>Saves the sheet: all pictures that were meant for it, side by side in one file.</summary>
    public void SaveSheet(string path)
    {
        stripSheet.Save(path);
        filmSheet.Save(path);
    }

    private static void Save(Camera source, RenderTarget target, string path, ContactSheet? onto)
    {
        var picture = source.Take(target);
        ImageFile.Save(picture, path);
        if (onto is null) picture.Dispose();
        else onto.Add(picture);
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
