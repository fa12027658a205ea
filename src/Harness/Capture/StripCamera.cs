using System.Numerics;

namespace Harness.Capture;

/// <summary>Small square pictures of an actor from where one likes, and a sheet of them side by side.</summary>
internal sealed class StripCamera
{
    private const int Size = 256, Columns = 8;
    private const float View = 30;

    private readonly RenderTarget target = new(Size, Size, "Strip");
    private readonly Sheet sheet = new(Size, Size, Columns);
    private Camera? camera;

    /// <summary>Looks at a point from a direction, so far off that the picture shows so many metres of height.</summary>
    public void Shoot(string path, Vector3 focus, Vector3 from, float height, bool ontoSheet = false)
    {
        if (!Platform.Current.HasGraphics) return;
        if (camera == null) Make();
        var distance = height / 2 / MathF.Tan(View / 2 * Angles.ToRadians);
        camera!.Transform.Place(focus + from.Unit() * distance, Turns.Look(-from));
        camera.Near = MathF.Max(.1f, distance - .6f * height);
        camera.Render(target);
        Save(path, ontoSheet);
    }

    /// <summary>What the player sees, twice as large.</summary>
    public void ShootGame(string path)
    {
        var main = Camera.Main;
        if (main == null || !Platform.Current.HasGraphics) return;
        var usual = main.FieldOfView;
        main.FieldOfView = 2 * MathF.Atan(MathF.Tan(usual / 2 * Angles.ToRadians) / 2) / Angles.ToRadians;
        main.Render(target);
        main.FieldOfView = usual;
        Save(path, ontoSheet: false);
    }

    /// <summary>Lays all pictures that were meant for it side by side into one file.</summary>
    public void SaveSheet(string path) => sheet.Save(path);

    private void Make()
    {
        camera = new SceneObject("AnimStripCamera").Add<Camera>();
        if (Camera.Main is var main && main != null) camera.CopyFrom(main);
        (camera.Enabled, camera.FieldOfView) = (false, View);
    }

    private void Save(string path, bool ontoSheet)
    {
        var picture = target.Read();
        ImageFile.Save(picture, path);
        if (ontoSheet) sheet.Add(picture);
        else picture.Dispose();
    }
}
