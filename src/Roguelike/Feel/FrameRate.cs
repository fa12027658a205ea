namespace Roguelike.Feel;

/// <summary>Limits the frames per second: while playing, and in menus of devices that get warm.</summary>
public static class FrameRate
{
    private const int MenuFps = 30;

    private static int play;

    /// <summary>The limit that was last applied, whether for menus or for playing; 0 before the first.</summary>
    private static int applied;

    /// <summary>The screen's synchronisation before the first limit. It returns when there is no limit.</summary>
    private static int savedSync;

    /// <summary>Most frames per second while playing; 0 or less leaves them to the platform.</summary>
    public static int Play
    {
        get => play;
        set
        {
            play = value;
            Apply();
        }
    }

    public static bool MenuCapped { get; private set; }

    /// <summary>Whether a menu is showing.</summary>
    public static bool Menu
    {
        set
        {
            var capped = value && Platform.Current.IsMobile && !RoguelikeHarness.Active && !DeveloperSettings.MenuCap.Is("off");
            if (capped == MenuCapped) return;
            MenuCapped = capped;
            Apply();
        }
    }

    private static void Apply()
    {
        var target = MenuCapped ? MenuFps : play;
        if (target == applied) return;
        if (applied == 0) savedSync = Screen.VerticalSync;
        applied = target;
        if (!Platform.Current.IsMobile) Screen.VerticalSync = target <= 0 ? savedSync : 0;
        Screen.FrameRate = target <= 0 ? -1 : target;
        Log.Info($"[FrameRate] {(target <= 0 ? "platform pacing" : $"{target} fps")} ({(MenuCapped ? "menu" : "play")})");
    }
}
