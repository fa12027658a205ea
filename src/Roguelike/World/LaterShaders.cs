namespace Roguelike.World;

/// <summary>
/// The variants of shaders that a run needs only later, as in <see cref="Shader.DeferredVariants"/>. The harness names those that are missing
/// here.
/// </summary>
internal static class LaterShaders
{
    /// <summary>Shaders of things that fade in front of the hero, and are drawn one by one or many at once.</summary>
    private static readonly string[] Fading =
        ["Roguelike/MossyRock", "Valley/Masonry", "Valley/Timber", "Valley/Tree", "Varrow/Storybook Matte", "Zododiza/LowPolyFoliage"];

    /// <summary>Snow and burnt ground, as arenas have them. While one place turns into another, both apply.</summary>
    private static readonly string[] Weathers = ["RL_SNOW", "RL_BURNT", "RL_SNOW RL_BURNT"];

    public static IReadOnlyList<string> All { get; } =
    [
        .. from form in Drawn("INSTANCED", "", "INSTANCED RL_NO_DITHER", "RL_NO_DITHER", "RL_NO_DITHER THINNED")
        from shader in Fading
        select $"{shader}: {form}",
        .. from form in Drawn("TEXTURED", "RL_NO_DITHER TEXTURED THINNED")
        select $"Valley/Timber: {form}",
        .. from form in Drawn("INSTANCED TRODDEN", "RL_NO_DITHER TRODDEN", "INSTANCED RL_NO_DITHER TRODDEN")
        from shader in (string[])["Valley/Foliage", "Valley/Flower"]
        select $"{shader}: {form}",
        "Roguelike/Character: THINNED", $"Roguelike/Character: THINNED {Shader.Unshaded}", "Standard: ", $"Standard: {Shader.Unshaded}",
        .. from weather in Weathers
        from form in (string[])["Valley/Ground: ", "Valley/Floor: ", "Roguelike/VistaPanorama: ", "Roguelike/VistaPanorama: CUT "]
        select form + weather,
        .. from weather in Weathers.Prepend("")
        select $"Valley/Ground: RL_WET {weather}",
    ];

    /// <summary>Returns the forms in which things of the shared materials are drawn. Software renderers draw single things as copies, too.</summary>
    private static IEnumerable<string> Drawn(params string[] forms) =>
        RenderSettings.IsSoftware ? forms.Select(static form => form.StartsWith("INSTANCED") ? form : $"INSTANCED {form}").Distinct() : forms;
}
