namespace Roguelike.World;

/// <summary>Draws the world smaller than the screen while it is enabled. The interface stays sharp.</summary>
public sealed class RenderScale : Component
{
    private (int Width, int Height, float Scale) lastLogged;

    /// <summary>Share of the screen's width and height at which the world is drawn.</summary>
    public float Scale { get; set; } = .8f;

    protected override void OnLateUpdate()
    {
        var now = (Screen.Width, Screen.Height, Scale);
        if (RenderSettings.Quality.Scale != Scale) RenderSettings.Quality = RenderSettings.Quality with { Scale = Scale };
        if (now == lastLogged) return;
        lastLogged = now;
        Log.Info(
            $"[RenderScale] world at {Pixels(Screen.Width)}x{Pixels(Screen.Height)} ({Scale:0.00} of {Screen.Width}x{Screen.Height})");
    }

    protected override void OnDisable()
    {
        lastLogged = default;
        RenderSettings.Quality = RenderSettings.Quality with { Scale = 1 };
    }

    private int Pixels(int size) => Math.Max(1, (int)MathF.Round(size * Scale));
}
