using Engine.Graphics;
using Varrow.Interface;

namespace Varrow.Updates;

/// <summary>Tells the updater of an Android application, once a second and at every change, whether it may disturb the player.</summary>
public sealed class ApkUpdateRuntime : Component
{
    private const string VarrowPackage = "dev.quorl.zevrin", OrvanePackage = "dev.quorl.zevrin.orvane";

    private static bool gameIdle;

    private IPackageUpdater updater = null!;
    private bool hadFocus = true;
    private double nextPoll;

    /// <summary>Says whether the roguelike shows a page on which an update disturbs nobody.</summary>
    public static void SetIdleForGame(bool idle) => gameIdle = idle;

    /// <summary>Begins to tell the updater, if this is one of the two games' packages and is updated at all.</summary>
    public static void Install()
    {
        if (Platform.Current.Updater is not { } updater) return;
        if (updater.Package is VarrowPackage or OrvanePackage && updater.IsEnabled)
            Game.Lasting.Add("APK updates").Add<ApkUpdateRuntime>().updater = updater;
    }

    protected override void OnCreate() => Game.SceneLoaded += PollAfterLoading;

    protected override void OnUpdate()
    {
        var isDue = Clock.RealNow >= nextPoll;
        if (isDue) nextPoll = Clock.RealNow + 1;
        if (!isDue && hadFocus == Screen.HasFocus) return;
        hadFocus = Screen.HasFocus;
        Poll();
    }

    protected override void OnDestroy()
    {
        Game.SceneLoaded -= PollAfterLoading;
        updater.Detach();
    }

    private void PollAfterLoading(Scene scene) => Poll();

    private void Poll() => updater.Poll(
        hadFocus,
        // Varrow has no page of its own for this: on its map of the campaign nothing goes on.
        updater.Package == VarrowPackage ? Game.Scene.Name == "Map" : gameIdle,
        UiLocalization.Language.Code());
}
