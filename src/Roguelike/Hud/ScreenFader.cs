namespace Roguelike.Hud;

/// <summary>Covers the whole screen while something changes behind it.</summary>
public sealed class ScreenFader : Component
{
    private const int TopLayer = 500;

    private const float CoveredSeconds = .2f;

    private static ScreenFader? instance;

    private Image overlay = null!;
    private Routine? running;

    public bool IsRunning => running is { IsDone: false };

    private static float FrameSeconds => GameFeel.SuppressTimeEffects ? Clock.Delta : Clock.RealDelta;

    public static ScreenFader Get()
    {
        if (instance != null) return instance;
        var root = new SceneObject("ScreenFader").Add<CanvasRoot>();
        root.Order = TopLayer;
        var cover = new SceneObject("Overlay", root.Transform).Add<Image>();
        cover.Colour = new(0, 0, 0, 0);
        cover.Box.Fill();
        instance = root.Add<ScreenFader>();
        instance.overlay = cover;
        return instance;
    }

    /// <summary>Darkens the screen, calls an action, and brightens the screen again. If a fade is under way, it continues from there.</summary>
    public void Run(float fadeOut, Action? action, float fadeIn)
    {
        running?.Stop();
        running = Run(Fade(fadeOut, action, fadeIn));
    }

    private IEnumerator<Wait> Fade(float fadeOut, Action? action, float fadeIn)
    {
        yield return Wait.For(FadeTo(1, fadeOut));
        action?.Invoke();
        for (var waited = 0f; waited < CoveredSeconds; waited += FrameSeconds) yield return Wait.Frame;
        yield return Wait.For(FadeTo(0, fadeIn));
    }

    private IEnumerator<Wait> FadeTo(float alpha, float seconds)
    {
        var from = overlay.Colour.A;
        for (var time = 0f; time < seconds; time += FrameSeconds)
        {
            overlay.Colour = overlay.Colour with { A = float.Lerp(from, alpha, time / seconds) };
            yield return Wait.Frame;
        }
        overlay.Colour = overlay.Colour with { A = alpha };
    }
}
