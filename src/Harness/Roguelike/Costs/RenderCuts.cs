using System.Globalization;
using Content.Plants;
using Content.Props;

namespace Harness.Roguelike;

/// <summary>Carries out the developer knobs that switch parts of the picture off or make them cheaper, to measure what they cost.</summary>
internal static class RenderCuts
{
    /// <summary>Result for knobs that other code reads.</summary>
    private const int ReadElsewhere = -1;

    /// <summary>Metres of size from which on a thing is the ground itself. All that stands on it is smaller.</summary>
    private const float GroundSize = 60;

    private static bool resized;

    private static readonly Dictionary<string, Func<string, int>> Cuts = new()
    {
        ["far"] = static value => HideAll(value switch
        {
            "mountains" => static thing => IsUnder(thing, "Horizon"),
            "firs" => IsFarTree,
            "towers" => IsFarTower,
            _ => static thing => IsFarTree(thing) || IsFarTower(thing),
        }),
        ["edge"] = static value => value == "off" ? Hide("Palisade") : 0,
        ["meadow"] = static value => value switch { "off" => Hide("MeadowChunk"), "mobile" => ReadElsewhere, _ => 0 },
        ["post"] = static value => value == "off" ? ForAll<Camera>(static camera => camera.Effects = false) : 0,
        ["grade"] = static value => ApplyOnce(value == "off", static () => RenderSettings.Grading = null),
        ["vignette"] = static value => ApplyOnce(value == "off", static () => RenderSettings.Vignette = 0),
        ["particles"] = static value => value == "off" ? ForAll<Engine.Effects.ParticleSystem>(static system =>
        {
            system.Stop();
            system.Clear();
            system.ForcedOff = true;
        }) : 0,
        ["fps"] = static value => Number(value, static rate => (Screen.VerticalSync, Screen.FrameRate) = (0, (int)rate)),
        ["res"] = static value => resized ? 0 : Number(value, static scale =>
        {
            resized = true;
            Screen.Resize((int)MathF.Round(Screen.Width * scale), (int)MathF.Round(Screen.Height * scale));
        }),
        ["shadows"] = static value => value switch
        {
            "off" => ChangeQuality(static quality => quality with { ShadowDistance = 0 }),
            "2c40" => ChangeQuality(static quality => quality with { Cascades = 2, ShadowDistance = 40 }),
            _ => 0,
        },
        ["cascades"] = static value => Number(value, static count => ChangeQuality(quality => quality with { Cascades = (int)count })),
        ["shadowres"] = static value => Number(value, static size => ChangeQuality(quality => quality with { ShadowSize = (int)size })),
        ["shadowdist"] = static value => Number(value, static reach => ChangeQuality(quality => quality with { ShadowDistance = reach })),
        ["epic"] = static value =>
        {
            var boss = UltimateBoss.ById(value);
            return ApplyOnce(value == "on" || boss is not null, () => (UltimateRoute.Enabled, UltimateRoute.Forced) = (true, boss));
        },
        ["epicbreak"] = static value => Number(value, static tier => UltimateRoute.BreakAtTier = (int)tier),
        ["epicfollow"] = static value => ApplyOnce(true, () => (UltimateRoute.Enabled, UltimateRoute.FollowSign) = (true, value)),
        ["epicroutes"] = static value => ApplyOnce(value == "all", static () => UltimateRoute.Enabled = UltimateRoute.AllRoutes = true),
        ["adopt"] = static _ => ReadElsewhere,
        ["ditherlog"] = static _ => ReadElsewhere,
        ["ditherpick"] = static _ => ReadElsewhere,
    };

    /// <summary>Carries out all knobs that are set, and returns for each how many things it changed.</summary>
    public static string Apply()
    {
        var results = string.Join(' ', PerfKnobs.All.Select(static knob => $"{knob.Key}={knob.Value}:{Apply(knob.Key, knob.Value)}"));
        Log.Info($"[PerfKnobs] -rlknob {PerfKnobs.Spec}: {results}");
        return results;
    }

    private static int Apply(string key, string value) =>
        Cuts.TryGetValue(key, out var cut) && Setting.FindError(DeveloperSettings.All, key, value) is null ? cut(value) : 0;

    /// <summary>Whether a thing, or an object above it, has a name that begins like this.</summary>
    public static bool IsUnder(Renderer thing, string group)
    {
        for (var ancestor = thing.Transform; ancestor != null; ancestor = ancestor.Parent)
            if (ancestor.Name.StartsWith(group, StringComparison.Ordinal)) return true;
        return false;
    }

    /// <summary>Whether a thing stands where the hero never comes: outside the fence, and not along a passage.</summary>
    private static bool IsBeyond(Renderer thing) =>
        thing is MeshRenderer && thing.Bounds.Size.Length() < GroundSize && (thing.Bounds.Centre with { Y = 0 }).Length() > Palisade.Radius
        && thing.Owner.GetInParents<ArenaPassage>() == null && thing.Owner.GetInParents<CombatTargetComponent>() == null;

    private static bool IsFarTree(Renderer thing) => IsBeyond(thing) && Flora.HasTreeName(NameOf(thing));

    private static bool IsFarTower(Renderer thing) => IsBeyond(thing) && thing.Name.Contains("tower", StringComparison.OrdinalIgnoreCase);

    private static string NameOf(Renderer thing) => thing is MeshRenderer { Mesh: { } mesh } ? mesh.Name : thing.Name;

    private static int Hide(string group) => HideAll(thing => IsUnder(thing, group));

    private static int HideAll(Func<Renderer, bool> isHidden)
    {
        var hidden = 0;
        foreach (var renderer in Find.All<Renderer>())
        {
            if (!renderer.Enabled || !isHidden(renderer)) continue;
            renderer.ForcedOff = true;
            hidden++;
        }
        return hidden;
    }

    private static int ForAll<T>(Action<T> change)
        where T : class
    {
        var components = Find.All<T>();
        foreach (var component in components) change(component);
        return components.Length;
    }

    private static int ChangeQuality(Func<RenderQuality, RenderQuality> change)
    {
        RenderSettings.Quality = change(RenderSettings.Quality);
        return 1;
    }

    private static int ApplyOnce(bool isRequested, Action change)
    {
        if (isRequested) change();
        return isRequested ? 1 : 0;
    }

    private static int Number(string text, Action<float> change)
    {
        if (!float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)) return 0;
        change(value);
        return 1;
    }
}
