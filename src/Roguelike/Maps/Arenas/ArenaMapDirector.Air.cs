using Content.Places;

namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    private ArenaTheme? activeTheme;
    private Routine? blend;
    private Light? sun;

    /// <summary>Name of the theme whose light and weather apply now.</summary>
    public string? ThemeName => activeTheme?.Name;

    private void ApplyTheme(ArenaTheme theme, float seconds)
    {
        if (theme == activeTheme) return;
        var previous = activeTheme ?? theme;
        activeTheme = theme;
        blend?.Stop();
        SetActiveByName("Palisade", theme.ShowPalisade);
        SetActiveByName("Braziers", theme.ShowBraziers);
        SetActiveByName("BogPools", theme.ShowPools);
        SetActiveByName("GroveDressing", theme.ShowGrove);
        if (seconds > 0 && previous != theme)
        {
            blend = Run(Blend(previous, theme, seconds));
            Log.Info($"[ArenaMap] theme applied: {theme.Name} (over {seconds:0.0} s)");
            return;
        }
        BlendAtmosphere(previous, theme, 1);
        RenderSettings.Sky = Weather.Sky(theme);
        Log.Info($"[ArenaMap] theme applied: {theme.Name}");
    }

    private IEnumerator<Wait> Blend(ArenaTheme from, ArenaTheme to, float seconds)
    {
        var (oldSky, nextSky) = (Weather.Sky(from), Weather.Sky(to));
        Material sky = new(nextSky) { Name = "ArenaSky_blend" };
        RenderSettings.Sky = sky;
        for (var progress = 0f; progress < 1; progress += Clock.RealDelta / seconds)
        {
            var share = Smooth.Ease(progress);
            BlendAtmosphere(from, to, share);
            sky.Mix(oldSky, nextSky, share);
            yield return Wait.Frame;
        }
        BlendAtmosphere(from, to, 1);
        RenderSettings.Sky = nextSky;
    }

    private void BlendAtmosphere(ArenaTheme from, ArenaTheme to, float share)
    {
        if (sun == null) sun = Light.Sun;
        Weather.Mix(from, to, share, sun);
        ArenaTheme.PushShaderGlobals(from, to, share);
        var ground = Colour.Mix(from.GroundTint, to.GroundTint, share);
        TintNamed("Ground", ground);
        if (current is { } layout)
        {
            foreach (var passage in layout.Passages) passage.TintGround(ground);
            if (layout.WayBack != null) layout.WayBack.TintGround(ground);
        }
        TintNamed("OuterPlain", Colour.Mix(from.OuterTint, to.OuterTint, share));
    }

    /// <summary>Returns a part of the surroundings that move along from arena to arena, even if it is hidden.</summary>
    private SceneObject? Named(string name) => shell.OrNull()?.Child(name).OrNull()?.Owner;

    private void SetActiveByName(string name, bool active)
    {
        var thing = Named(name);
        if (thing != null && thing.ActiveSelf != active) thing.SetActive(active);
    }

    private void TintNamed(string name, Colour colour)
    {
        var thing = Named(name);
        var renderer = thing != null ? thing.Get<Renderer>() : null;
        if (renderer != null) renderer.Tint(colour);
    }
}
