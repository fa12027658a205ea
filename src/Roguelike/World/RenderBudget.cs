namespace Roguelike.World;

/// <summary>Chooses how much is drawn: one of four levels, from the richest, 0, to the cheapest.</summary>
public static partial class RenderBudget
{
    public const int Cheapest = 3;

    private const string LevelKey = "roguelike.qualityLevel";

    /// <summary>The present level, which a run that starts anew keeps; -1 until the first one is set.</summary>
    public static int Level { get; private set; } = -1;

    /// <summary>The level that a developer has forced, or -1.</summary>
    internal static int ForcedLevel => DeveloperSettings.Tier.Text is ['l', >= '0' and <= '9' and var digit] ? digit - '0' : -1;

    private static int FirstLevel => Platform.Current.IsMobile ? Cheapest : 0;

    /// <summary>Sets the level with which a scene starts.</summary>
    public static void Apply()
    {
        if (Level < 0 && DeveloperSettings.Governor.Is("fresh")) Preferences.Delete(LevelKey);
        var choice = RoguelikeHarness.Active ? (int)GraphicsChoice.Auto : GraphicsSetting.Choice;
        var (forced, planned) = (ForcedLevel, GraphicsSetting.Plan(choice).Level);
        // The first of these that there is: a developer's, the player's, that of the last run, the saved one.
        var level = forced >= 0 ? forced : planned >= 0 ? planned : Level >= 0 ? Level : SavedLevel();
        SetLevel(level, forced >= 0 ? "start (forced)" : "start");
        UseChoice(choice);
    }

    /// <summary>Follows the player's choice: a fixed level, or whatever the device can keep up with.</summary>
    public static void UseChoice(int choice)
    {
        var (level, battery) = GraphicsSetting.Plan(choice);
        FrameRate.Play = battery ? 30 : Platform.Current.IsMobile ? 60 : 0;
        var camera = Camera.Main;
        if (ForcedLevel >= 0 || camera == null) return;

        // The pictures and timings of a harness must not depend on how busy the machine is.
        var governed = level < 0 && !RoguelikeHarness.Active && !DeveloperSettings.Governor.Is("off");
        if (level >= 0 && level != Level) SetLevel(level, $"graphics {(GraphicsChoice)choice}");
        var governor = camera.Get<QualityGovernor>();
        if (governed && governor == null) camera.Add<QualityGovernor>();
        else if (!governed && governor != null) governor.Destroy();
    }

    public static void SetLevel(int level, string why)
    {
        Level = Math.Clamp(level, 0, Cheapest);
        var quality = RenderQuality.Levels[Level];
        if (RenderSettings.IsSoftware || Platform.Current.IsMobile) quality = quality.Reduced();
        var scale = DeveloperSettings.Scale.Number ?? quality.Scale;
        RenderSettings.Quality = quality with { Scale = 1 };
        var camera = Camera.Main;
        if (camera != null)
        {
            var scaled = camera.Get<RenderScale>().OrNull() ?? camera.Add<RenderScale>();
            (scaled.Scale, scaled.Enabled) = (scale, scale < 1);
        }
        Log.Info(
            $"[RenderBudget] L{Level} ({why}): scale {(camera != null && scale < 1 ? scale : 1):0.00}, "
            + $"shadows {quality.Cascades} cascades {quality.ShadowDistance:0} m, "
            + $"plants {quality.PlantReach:0} m, targetFrameRate {Screen.FrameRate}");
    }

    /// <summary>Saves the level for the next start.</summary>
    public static void Remember()
    {
        if (Preferences.GetInt(LevelKey, -1) == Level) return;
        Preferences.SetInt(LevelKey, Level);
        Preferences.Save();
        Log.Info($"[RenderBudget] settled at L{Level}");
    }

    private static int SavedLevel() => RoguelikeHarness.Active ? FirstLevel : Preferences.GetInt(LevelKey, FirstLevel);
}
