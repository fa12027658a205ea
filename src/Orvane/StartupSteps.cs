using Battlefield.Accounts;
using Battlefield.Campaign;
using Battlefield.Scenes;
using Engine;
using Engine.Desktop;
using Engine.Text;
using Harness;
using Harness.Accounts;
using Harness.Battlefield;
using Harness.Gallery;
using Harness.Lobby.Walk;
using Harness.Match;
using Harness.Match.Proofs;
using Harness.Probes;
using Harness.Replay;
using Harness.Roguelike;
using Harness.Soak;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Hud;
using Roguelike.Scenes;
using Roguelike.World;
using Samples.Puzzle;
using Varrow.Interface;
using Varrow.Updates;

namespace Orvane;

/// <summary>Steps that set up the program, grouped by when they run. Each runs once, in this order.</summary>
internal static class StartupSteps
{
    public static readonly Action[] BeforeLoading =
    [
        GameplayReplayBootstrap.Install,
        static () => Platform.Current.Languages = SystemLanguages.Read(),
        RoguelikeHarnessBootstrap.Prepare,
        GameTime.Reset,
        WorldImpacts.RegisterRelays,
        MatchHarnessLaunch.Prepare,
        GuestLine.Prepare,
        static () => Log.TracesPlainLines = DeveloperSettings.LogTrace.IsSet,
    ];

    public static readonly Action[] BeforeFirstScene =
    [
        RoguelikeHUD.AttachToRuns,
        BattleScenes.Register,
        CampaignScenes.Register,
        GalleryScene.Register,
        PuzzleScene.Register,
        LocalPveRankingReporter.Install,
        ApkUpdateRuntime.Install,
        OnlineTour.TryLaunch,
    ];

    public static readonly Action[] AfterFirstScene =
    [
        RoguelikeHarnessBootstrap.TryLaunch,
        SoakRun.TryLaunch,
        BattleWatch.TryLaunch,
        Duellist.TryLaunch,
        Challenger.TryLaunch,
        LobbyWalk.TryLaunch,
        CommandTiming.TryLaunch,
        ArenaGuests.TryLaunch,
        AndroidRenderCostProbe.Install,
        FoliageRenderProbe.Install,
        ImpactInitializationProbe.Install,
        WorldOrientationProbe.Install,
        StartTimer.Install,
    ];

    /// <summary>Loads the first scene, with the steps that belong before and after it.</summary>
    public static void Open(string scene)
    {
        foreach (var step in BeforeLoading) step();
        // Preparing runs takes all processors for seconds. Other games prepare their own things in that time.
        if (scene is ValleyScene.Name or GalleryScene.Name) ValleyScene.Register();
        else if (Platform.Current.HasGraphics) _ = Task.Run(StoneBronzeUiTheme.Prepare);
        foreach (var step in BeforeFirstScene) step();
        Game.SceneLoaded += Finish;
        Game.Load(scene);
    }

    private static void Finish(Scene scene)
    {
        Game.SceneLoaded -= Finish;
        foreach (var step in AfterFirstScene) step();
        // Without a picture nobody sees that a frame is late.
        if (Platform.Current.HasGraphics) Game.WhenShown(static () => AllCores.Invoke(Preferences.Prepare, Typeface.Prepare));
    }
}
