using Roguelike.Accounts;
using Varrow.Updates;

namespace Roguelike.Hud;

/// <summary>
/// Builds all screens of a run, and shows the one for its state. The run doesn't know of it: it is created once a run has begun, and
/// learns from the <see cref="NewsFeed"/> what happens.
/// </summary>
public sealed class RoguelikeHUD : Component
{
    /// <summary>Least width of a wide page, so that the deeds fit in beside the village's plaque.</summary>
    private const float MinWidePage = 1420;

    private static readonly Vector2 Page = new(1920, 1080), UprightPage = new(Page.Y, Page.X);

    private readonly InputHints device = new();
    private RoguelikeGameController game = null!;
    private UlmarUiSkin skin = null!;
    private MenuKeys keys = null!;
    private CanvasRoot canvas = null!;
    private MenuFocus focus = null!;
    private RunViews run = null!;
    private RewardPanel rewards = null!;
    private TitlePanel title = null!;
    private PausePanel pause = null!;
    private GameOverPanel gameOver = null!;
    private RoguelikeAccountDialog? account;
    private (Vector4 Safe, Vector2 Size, float Scale, float Dpi) laidOutFor;

    /// <summary>Safe area that overrides the device's own, as shares of the screen.</summary>
    public static Vector4 SafeAreaOverride { get; set; }

    /// <summary>Whether a control of a menu is selected, so that Enter or a gamepad's button acts on it and on nothing else.</summary>
    public static bool SelectionActive { get; private set; }

    private static bool IsWalkKeyHeld => Input.Held(Key.W) || Input.Held(Key.A) || Input.Held(Key.S) || Input.Held(Key.D);

    public Box CanvasRect => canvas.Box;

    /// <summary>Part of the screen that contains the views of the run.</summary>
    public Box SafeRect => run.Root;

    public int AbilitySocketCount => run.AbilitySlotCount;

    internal BoonsView Boons { get; private set; } = null!;

    internal TrialPanel Trials { get; private set; } = null!;

    internal HomePanel Home { get; private set; } = null!;

    /// <summary>Whether a pause of this player stops nothing, since only the host can pause the fight.</summary>
    private bool FightGoesOn => RoguelikeNetworkManager.IsRemoteClient && !run.Banner.IsPausedByHost;

    /// <summary>Adds these screens to every run from now on.</summary>
    public static void AttachToRuns() =>
        RoguelikeGameController.Shown += static game => new SceneObject("RoguelikeHUD").Add<RoguelikeHUD>().Show(game);

    private void Show(RoguelikeGameController controller)
    {
        (game, skin, keys) = (controller, new(StoneBronzeUiTheme.Skin), new(controller, this));
        Build();
        SubscribeToRun();
        HandleStateChanged(game.State);
    }

    /// <summary>Returns the panel for a state of the run.</summary>
    public Box PanelFor(RunState state) => state switch
    {
        RunState.Title => title.Root,
        RunState.Paused => pause.Root,
        RunState.GameOver => gameOver.Root,
        RunState.Home => Home.Root,
        RunState.Playing => run.Root,
    };

    /// <summary>Returns the views of the run and of the village by name, shown or hidden. None of them may cover another.</summary>
    public IEnumerable<(string Name, Box Region)> FixedRegions() => Home.Regions().Concat(run.Regions());

    /// <summary>Returns the texts on the cards that are shown, each with the room that it has.</summary>
    internal IEnumerable<(Box Texts, Box Room)> CardTextBlocks() => rewards.Texts();

    protected override void OnDestroy()
    {
        RewardChest.OnChoicesOffered -= HandleChoicesOffered;
        RewardChest.OnChoicesResolved -= HandleChoicesResolved;
        UiLocalization.Changed -= HandleLanguageChanged;
        UiFactory.Tapped -= JuiceKit.PlayUiTap;
        NewsFeed.Announced -= ShowNews;
        SelectionActive = false;
        BoonsView.Forget();
        TrialPanel.Forget();
    }

    protected override void OnUpdate()
    {
        if (game == null) return;
        keys.Read();
        FrameRate.Menu = rewards.IsOpen || game.State != RunState.Playing || Clock.Scale == 0;
        ApkUpdateRuntime.SetIdleForGame(
            game.State is RunState.Title or RunState.GameOver or RunState.Home
            && !RoguelikeAccountDialog.AnyOpen && !RoguelikeNetworkManager.IsNetworkActive);
        if (TouchControls.Enabled) FitOrientation();
        Relayout();
        if (run.ShowParty()) gameOver.AddParty(skin);
        gameOver.Refresh();
        run.RefreshNews();
        title.Refresh();
        Trials.RefreshSearch();
        if (game.State == RunState.Playing) rewards.ReadKeys();
        Home.ReadKeys();
        if (RoguelikeAccountDialog.AnyOpen)
        {
            focus.Move(account!.Get<Box>()!);
            return;
        }
        Boons.Refresh();
        MoveFocus();
        device.Refresh(run.IsTouchHidden);
        run.Refresh();
    }

    /// <summary>Adapts the page to the screen. A phone held upright has an upright page, on which everything keeps its size.</summary>
    private void FitOrientation() =>
        (canvas.ReferenceSize, canvas.MinWidth) = Screen.IsPortrait ? (UprightPage, UprightPage.X) : (Page, MinWidePage);

    /// <summary>Returns the part of the screen that no notch covers: left, bottom, right and top, as shares.</summary>
    private static Vector4 SafeArea()
    {
        if (SafeAreaOverride is { Z: > 0, W: > 0 } forced) return new(forced.X, forced.Y, forced.X + forced.Z, forced.Y + forced.W);
        var (safe, screen) = (Screen.SafeArea, Screen.Size);
        if (screen.X < 1 || screen.Y < 1 || safe.Z < 1 || safe.W < 1) return new(0, 0, 1, 1);
        return Vector4.Clamp(
            new(safe.X / screen.X, safe.Y / screen.Y, (safe.X + safe.Z) / screen.X, (safe.Y + safe.W) / screen.Y), Vector4.Zero, Vector4.One);
    }

    /// <summary>Builds the views. Later ones lie above earlier ones.</summary>
    private void Build()
    {
        canvas = new SceneObject("RoguelikeCanvas", Transform).Add<CanvasRoot>();
        canvas.MatchesHeight = TouchControls.Enabled;
        focus = new(canvas.Box);
        run = new(canvas.Box, game, skin, device, map => Boons.Open(map), () => Boons.Toggle());
        rewards = new(canvas.Box, skin, device, focus);
        Boons = new(canvas.Box, game, skin, device, rewards);
        title = new(canvas.Box, game, skin, device, () => Trials.OpenTrials(true), () => Trials.OpenPvp());
        Trials = new(canvas.Box, game, () => HandleStateChanged(game.State));
        pause = new(canvas.Box, game, device);
        gameOver = new(canvas.Box, game, skin, device);
        Home = new(canvas.Box, game, skin, device, focus);
        var services = RoguelikeAccountRuntime.GetOrCreate();
        if (services == null) return;
        account = RoguelikeAccountDialog.Create(canvas.Box, services);
        title.AddAccount(account.Show);
    }

    private void SubscribeToRun()
    {
        game.OnHeroChanged += run.Follow;
        game.OnStateChanged += HandleStateChanged;
        game.OnStonesBanked += gameOver.RefreshHaul;
        if (game.Waves != null)
        {
            game.Waves.OnWaveStarted += (wave, _) => ShowWave(wave);
            game.Waves.OnWaveCleared += wave => run.Banner.Tell($"Wave {wave} cleared!", 2);
            game.Waves.OnChestUnsealed += _ => run.Banner.Tell("The hoard is unsealed!", 2.5f);
            game.Waves.OnRewardGranted += label => run.Banner.Tell(label, 3);
            game.Waves.OnCountdownTick += run.Banner.CountDown;
        }
        RewardChest.OnChoicesOffered += HandleChoicesOffered;
        RewardChest.OnChoicesResolved += HandleChoicesResolved;
        UiLocalization.Changed += HandleLanguageChanged;
        UiFactory.Tapped += JuiceKit.PlayUiTap;
        NewsFeed.Announced += ShowNews;
        run.ShowWave(Math.Max(game.Waves != null ? game.Waves.WaveNumber : 1, 1));
    }

    private void ShowNews(News news)
    {
        switch (news)
        {
            case News.Line line: run.Banner.Tell(line.Text, line.Seconds); break;
            case News.Countdown countdown: run.Banner.CountDown(countdown.Seconds); break;
            case News.HostWave wave: ShowWave(wave.Number); break;
            case News.HostPause hostPause:
                run.Banner.ShowPause(hostPause.Holds);
                ShowPause();
                break;
            case News.DeedEarned deed: run.ShowDeed(deed); break;
        }
    }

    private void ShowPause() => pause.Show(game.State == RunState.Paused, FightGoesOn);

    private void ShowWave(int wave)
    {
        run.ShowWave(wave);
        run.Banner.ShowWave(wave);
    }

    private void HandleChoicesOffered(IReadOnlyList<RewardChoice> choices, Action<int> choose)
    {
        // An offer without cards shows nothing.
        if (choices.Count == 0)
        {
            HandleChoicesResolved();
            return;
        }
        run.Banner.IsMuted = true;
        // In a shared run the game goes on behind the map, and a friend may open the hoard.
        Boons.Close();
        rewards.Offer(choices, choose);
    }

    private void HandleChoicesResolved()
    {
        run.Banner.IsMuted = false;
        rewards.Close();
    }

    private void HandleStateChanged(RunState state)
    {
        ShowPages(state);
        // A fight may have been interrupted by accident, or by its end.
        NewPage.Open(isKnown: state is RunState.Title or RunState.Home, endsFight: state == RunState.GameOver);
    }

    private void ShowPages(RunState state)
    {
        if (state != RunState.Title && account != null) account.Owner.SetActive(false);
        Trials.Follow(state);
        title.Show(state == RunState.Title && !TrialPanel.IsOpen);
        ShowPause();
        gameOver.Root.Owner.SetActive(state == RunState.GameOver);
        run.Root.Owner.SetActive(state is RunState.Playing or RunState.Paused);
        Home.Show(state == RunState.Home);
        // A trial begins at the map's end.
        if (state == RunState.Playing && BossTrial.Active) run.ShowWave(WaveManager.MapLength);
        if (state == RunState.Playing)
        {
            // A control that was selected by gamepad in one pause must not be pressed by Enter in a later one.
            Focus.Selected = null;
            // The gamepad's button that presses a control also makes the hero roll.
            KeyboardCommandSource.MenuTakesInput(Clock.Frame);
        }
        // A player who leaves the fight leaves its offer too.
        if (state is not (RunState.Playing or RunState.Paused)) HandleChoicesResolved();
        Boons.Follow(state);
        if (state == RunState.GameOver) gameOver.Fill();
    }

    private void HandleLanguageChanged()
    {
        title.RefreshLanguage();
        pause.RefreshLanguage();
        rewards.RefreshLanguage();
        run.RefreshLanguage();
        ShowPages(game.State);
    }

    private void MoveFocus()
    {
        // The village moves its own focus, and the press that leaves it must not begin a run.
        SelectionActive = MenuFocus.IsIn(Home.Root);
        // A player who has just fallen still runs and rolls. He must not select and press a button that he hasn't seen.
        MoveFocusIn(title.Root, title.FirstButton, isWalking: NewPage.IsUnseen);
        MoveFocusIn(Trials.Root, Trials.FirstButton);
        MoveFocusInPause();
        MoveFocusIn(gameOver.Root, isWalking: NewPage.IsUnseen);
    }

    private void MoveFocusIn(Box menu, Button? first = null, bool isWalking = false)
    {
        if (menu.Owner.Active) SelectionActive = focus.Move(menu, first, isWalking);
    }

    private void MoveFocusInPause()
    {
        // After two steps in a pause, Enter, which resumes the run, would press the row that gives it up. Where the fight goes on, so would
        // the pad's button for rolls.
        var isWalking = IsWalkKeyHeld || FightGoesOn && GamepadMap.IsStickHeld;
        // Steps would also lead on from a row that was selected on purpose.
        if (isWalking && FightGoesOn && GamepadMap.StickPush != default && MenuFocus.IsIn(pause.Root)) Focus.Selected = null;
        MoveFocusIn(pause.Root, isWalking: isWalking);
    }

    /// <summary>Keeps the views inside the visible part of the screen.</summary>
    private void Relayout()
    {
        var now = (Safe: SafeArea(), canvas.Box.Size, canvas.Scale, TouchControls.Dpi);
        if (laidOutFor == now) return;
        laidOutFor = now;
        run.Layout(now.Safe, canvas.Scale);
        title.Layout(now.Safe);
        Trials.Layout();
        rewards.Layout();
        gameOver.Layout();
        Boons.Layout();
        Home.Layout();
    }
}
