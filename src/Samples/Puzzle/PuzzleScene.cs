using Content.Puzzle;
using Engine.Audio;

namespace Samples.Puzzle;

/// <summary>A puzzle: equal numbers that are pushed together merge into one.</summary>
public static class PuzzleScene
{
    public const string Name = "Puzzle";

    private const float Spacing = 1;

    public static void Register() => Game.Register(Name, Build);

    private static void Build(Scene scene)
    {
        Light();
        GamingTable.Lay(scene.Add("Table").Transform, Board.Size, Spacing);
        var game = scene.Add("Game").Add<GameManager>();
        var middle = new Vector3(1, 0, 1) * ((Board.Size - 1) / 2f);
        foreach (var cell in Board.Cells)
        {
            var tile = new SceneObject($"Cell {cell.Row} {cell.Column}", game.Transform).Add<Tile>();
            tile.Home = tile.Transform.LocalPosition = (new Vector3(cell.Row, 0, cell.Column) - middle) * Spacing;
            game[cell] = tile;
        }
        game.Add<ScoreTracker>();
        game.Add<PuzzleSoundManager>();
        game.Add<InputManager>();
        game.Add<TouchInputManager>();
        scene.Add("Page").Add<PuzzlePage>().Show(game);
        var view = scene.Add("Main Camera");
        view.Tag = Camera.MainTag;
        view.Add<PuzzleView>();
        view.Add<AudioListener>();
    }

    /// <summary>Adds the evening sun of an autumn day, and the light that the walls reflect.</summary>
    private static void Light()
    {
        var sun = new SceneObject("Sun").Add<Light>();
        (sun.IsSun, sun.Colour, sun.Intensity, sun.ShadowStrength) = (true, new(1, .85f, .64f), 1.25f, .72f);
        sun.Transform.Rotation = Rotations.Euler(40, -67.5f, 0);
        RenderSettings.AmbientSky = new(.46f, .48f, .56f);
        RenderSettings.AmbientSide = new(.36f, .31f, .28f);
        RenderSettings.AmbientGround = new(.2f, .14f, .1f);
        (RenderSettings.FogDensity, RenderSettings.MistDensity, RenderSettings.SunGlow, RenderSettings.Sky) = (0, 0, 0, null);
        RenderSettings.Vignette = .4f;
        RenderSettings.Quality = new(Scale: 1, Cascades: 1, ShadowDistance: 40, ShadowSize: 2048, Effects: true) { SoftShadows = true };
    }
}
