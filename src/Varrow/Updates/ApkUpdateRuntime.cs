using Engine.Graphics;
using Varrow.Interface;

namespace Varrow.Updates;

/// <summary>
/// Tells the updater of an Android application whether it may disturb the player: once a second, and when the focus or the scene changes.
/// </summary>
public sealed class ApkUpdateRuntime : Component
{
    private const string VarrowPackage = "dev.quorl.zevrin", OrvanePackage = "dev.quorl.zevrin.orvane";

    private static bool gameIdle;

    private IPackageUpdater updater = null!;
    private bool hadFocus = true;
    private double nextPoll;

    /// <summary>Sets whether the roguelike shows a page on which an update disturbs nobody.</summary>
    public static void SetIdleForGame(bool idle) => gameIdle = idle;

    /// <summary>
    /// Begins to tell the updater before the first scene loads, if this is one of the two games' packages and is updated at all.
    /// </summary>
    public static void Install()
    {
        if (Platform.Current.Updater is not { } updater) return;
        // Posted, since an error in the updater would otherwise end the game.
        Game.Post(() =>
        {
            if (updater.Package is VarrowPackage or OrvanePackage && updater.IsEnabled)
                Game.Lasting.Add("APK updates").Add<ApkUpdateRuntime>().updater = updater;
        });
    }

    protected override void OnCreate() => Game.SceneLoaded += PollSoon;

    protected override void OnUpdate()
    {
        if (Clock.RealNow < nextPoll && hadFocus == Screen.HasFocus) return;
        (hadFocus, nextPoll) = (Screen.HasFocus, Clock.RealNow + 1);
        // In Varrow only the campaign's map is such a page.
        updater.Poll(hadFocus, updater.Package == VarrowPackage ? Game.Scene.Name == "Map" : gameIdle, UiLocalization.Language.Code());
    }

    protected override void OnDestroy()
    {
        Game.SceneLoaded -= PollSoon;
        updater.Detach();
    }

    private void PollSoon(Scene scene) => nextPoll = 0;
}
