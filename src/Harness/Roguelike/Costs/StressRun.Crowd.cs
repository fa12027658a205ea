namespace Harness.Roguelike;

/// <content>Describes the crowd, and takes features from it to measure what they cost.</content>
internal static partial class StressRun
{
    private static IEnumerable<Component> Fighters =>
        [.. Find.All<ThrallWarrior>(), .. Find.All<UlmarGiant>(), .. Find.All<AllyFollower>()];

    /// <summary>Takes the features that were asked for from every body: "cheapshader", "draw", "shadow", "propshadow", "anim", "feet".</summary>
    private static void ApplyCuts(RunDriver driver)
    {
        var words = DeveloperSettings.StressCut.IsSet ? DeveloperSettings.StressCut.Text : Switches.StressCut.Text;
        if (words.Length == 0) return;
        var (changes, bodies) = (0, 0);
        Dictionary<Material, Material> cheap = [];
        foreach (var fighter in Fighters)
        {
            bodies++;
            foreach (var renderer in fighter.Owner.GetAllInChildren<Renderer>())
            {
                if (renderer is not SpriteRenderer) Cut("cheapshader", () => renderer.Materials = [.. renderer.Materials.Select(Cheap)]);
                Cut("draw", () => renderer.Enabled = false);
                if (renderer is not SkinnedMeshRenderer || !words.Contains("propshadow")) Cut("shadow", () => renderer.Shadows = ShadowMode.Off);
            }
            foreach (var animator in fighter.Owner.GetAllInChildren<Engine.Animation.Animator>()) Cut("anim", () => animator.Enabled = false);
            if (fighter.Get<Footfalls>() is { } feet) Cut("feet", () => feet.Enabled = false);
        }
        driver.LogEvent($"stress cuts '{words}': {changes} changes on {bodies} bodies");

        void Cut(string word, Action change)
        {
            if (!words.Contains(word)) return;
            change();
            changes++;
        }

        Material? Cheap(Material? usual)
        {
            if (usual is null) return null;
            if (cheap.TryGetValue(usual, out var plain)) return plain;
            return cheap[usual] = new(Shader.Find("Varrow/Storybook Matte")) { Texture = usual.Texture, Colour = usual.Colour };
        }
    }

    /// <summary>Describes what the first body of each kind is drawn with.</summary>
    private static string Bodies()
    {
        var kinds = Fighters.Concat(Find.All<PlayerController>()).DistinctBy(Kind);
        return string.Join(" | ", kinds.Select(static body =>
            $"{Kind(body)}: {string.Join(' ', body.Owner.GetAllInChildren<Renderer>().Select(Describe))}"));

        // Kinsmen have their numbers after an underscore.
        static string Kind(Component body) => RootName(body).Split('_')[0];

        static string Describe(Renderer thing) =>
            $"{thing.Name}:{thing.GetType().Name.Replace("Renderer", "")}/{thing.Materials.Length}m"
            + $"/{(thing.Shadows != ShadowMode.Off ? "cast" : "nocast")}/{(thing.Enabled ? "on" : "off")}";
    }

    /// <summary>Counts what the scene holds, and logs what its bodies are drawn with.</summary>
    private static string Census()
    {
        Log.Info($"[RoguelikeHarness] stress bodies: {Bodies()}");
        var skinned = Find.All<SkinnedMeshRenderer>().Where(static body => body.Enabled).ToList();
        var playing = Find.All<Engine.Effects.ParticleSystem>().Where(static system => system.IsAlive).ToList();
        var sources = playing.CountBy(static system => RootName(system)).OrderByDescending(static group => group.Value).Take(8);
        return $"thralls {Find.All<ThrallWarrior>().Length}, giants {Find.All<UlmarGiant>().Length}, "
            + $"allies {Find.All<AllyFollower>().Length}, heroes {Find.All<PlayerController>().Length}; "
            + $"skinned {skinned.Count} ({skinned.Sum(static body => body.Bones.Length)} bones, "
            + $"{skinned.Count(static body => body.Shadows != ShadowMode.Off)} cast), "
            + $"animators {Find.All<Engine.Animation.Animator>().Count(static animator => animator.Enabled)}, "
            + $"particles playing {playing.Count} ({string.Join(", ", sources.Select(static group => $"{group.Key} {group.Value}"))}), "
            + $"audio playing {Find.All<AudioSource>().Count(static source => source.IsPlaying)}, "
            + $"canvases {Find.All<Engine.Canvas.CanvasRoot>().Count(static canvas => canvas.Enabled)}, "
            + $"character controllers {Find.All<CharacterBody>().Count(static body => body.Enabled)}, "
            + $"rigidbodies {Find.All<RigidBody>().Length}, fixedDeltaTime {Clock.FixedDelta:0.000}";
    }

    private static string RootName(Component component) => component.Transform.Root.Name.Split(' ', '(')[0];
}
