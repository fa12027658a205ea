using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Desktop.Tests;

/// <summary>
/// An offscreen window with an empty scene. Every picture that a test takes is saved under artifacts/, so that developers can look at
/// it.
/// </summary>
internal static class Studio
{
    private static DesktopWindow? window;

    public static DesktopWindow Window => window ??= new("Studio", 640, 360, offscreen: true);

    /// <summary>Loads an empty scene in late afternoon light, and returns its camera.</summary>
    public static Camera Clear(Vector3 eye, Vector3 target, int width = 640, int height = 360)
    {
        Window.Resize(width, height);
        Game.Register("Studio", static _ => { });
        Game.Load("Studio");
        Game.Step();
        CanvasBatch.Overlay.Clear();
        RenderSettings.Quality = RenderQuality.Levels[0].Reduced();
        (RenderSettings.FogDensity, RenderSettings.SunGlow, RenderSettings.MistDensity) = (.0044f, 1, 0);
        RenderSettings.Vignette = .25f;
        RenderSettings.Sky = new(Shader.Find("Sky/Air"));
        var sun = new SceneObject("Sun").Add<Light>();
        (sun.IsSun, sun.Colour, sun.Intensity) = (true, new(1, .7f, .42f), 1.3f);
        sun.Transform.Rotation = Turn(17, 125);
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Transform.Position = eye;
        camera.Transform.Rotation = Towards(target - eye);
        return camera;
    }

    /// <summary>Returns a rotation by pitch and yaw, in degrees.</summary>
    public static Quaternion Turn(float pitch, float yaw) =>
        Quaternion.CreateFromYawPitchRoll(yaw * MathF.PI / 180, pitch * MathF.PI / 180, 0);

    public static Quaternion Towards(Vector3 way) =>
        Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()), 0);

    public static MeshRenderer Put(Mesh mesh, Vector3 place, Colour colour, string shader = "Standard")
    {
        var thing = new SceneObject(mesh.Name).Add<MeshRenderer>();
        thing.Transform.Position = place;
        thing.Mesh = mesh;
        thing.Material = new(Shader.Find(shader)) { Colour = colour };
        return thing;
    }

    /// <param name="cells">
    /// Number of cells along each side. Lamps and mist are calculated at corners, so they show only on ground with many cells.
    /// </param>
    public static MeshRenderer PutGround(Colour colour, int cells = 1)
    {
        List<MeshPiece> pieces = [];
        var first = .5f - cells / 2f;
        for (var i = 0; i < cells * cells; i++)
            pieces.Add(new(Primitives.Quad, 0, Matrix4x4.CreateTranslation(first + i % cells, first + i / cells, 0)));
        var ground = Put(MeshPiece.Join("Ground", [.. pieces]), default, colour);
        ground.Transform.Rotation = Turn(90, 0);
        ground.Transform.LocalScale = new(60f / cells, 60f / cells, 1);
        return ground;
    }

    /// <summary>Draws a few frames, and saves and returns the last one.</summary>
    public static Picture Take(string name, int frames = 2)
    {
        for (var i = 0; i < frames; i++) Window.Step();
        return Keep(Screenshot.Take()!, name, Camera.Main);
    }

    /// <summary>Draws a frame for which all shadows are drawn anew, and returns it.</summary>
    public static Picture TakeWithNewShadows(string name)
    {
        Light.Sun!.Transform.Rotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1e-5f);
        var before = RenderStatistics.LastFrame.ShadowCasters;
        var picture = Take(name, 1);
        Assert.InRange(RenderStatistics.LastFrame.ShadowCasters, Math.Max(1, before), int.MaxValue);
        return picture;
    }

    public static Picture Keep(Texture picture, string name, Camera? camera = null)
    {
        var root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "Orvane.slnx"))) root = Path.GetDirectoryName(root)!;
        var folder = Directory.CreateDirectory(Path.Combine(root, "artifacts", "pictures"));
        ImageFile.Save(picture, Path.Combine(folder.FullName, name + ".png"));
        return new(picture, camera);
    }
}
