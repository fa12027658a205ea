
namespace Roguelike.Hud;

/// <summary>
/// Builds every screen of a run and keeps it in step with it. The run controller makes one to a scene; what happens it hears from
/// the herald.
/// </summary>
public sealed partial class RoguelikeHUD : Component
{
    private static readonly Vector2 Centre = new(.5f), Top = new(.5f, 1), Bottom = new(.5f, 0), TopLeft = new(0, 1), TopRight = new(1, 1),
        BottomLeft = new(0, 0), BottomRight = new(1, 0), LeftMiddle = new(0, .5f), RightMiddle = new(1, .5f);

    private static readonly Colour UnknownRarity = new(.62f, .6f, .56f), StoneTint = new(.78f, .74f, .66f), GloryTint = new(.95f, .6f, .22f),
        ValorTint = new(.8f, .24f, .2f);

    private RoguelikeGameController game = null!;
    private UlmarUiSkin skin = null!;
    private CanvasRoot canvas = null!;
    private Box hudRoot = null!;
    private Image lowHealthVignette = null!;
    private PlayerController? boundHero;
    private (Vector4 Safe, float Width, float Scale, float Dpi) laidOutFor;
    private int shownAlive = -1;

    /// <summary>Replaces what the device says of its safe area, as shares of the screen.</summary>
    public static Vector4 SafeAreaOverride { get; set; }

    /// <summary>A control of a menu is selected, so that Enter or a pad's button acts on it and on nothing else.</summary>
    public static bool SelectionActive { get; private set; }

    public Box CanvasRect => canvas.Box;

    /// <summary>The part of the screen in which the run's own views stand.</summary>
    public Box SafeRect => hudRoot;

    private static bool Touch => TouchControls.Enabled;

    public void Initialize(RoguelikeGameController controller, UlmarUiSkin? pictures)
    {
        if (pictures is null)
        {
            Log.Error("[RoguelikeHUD] no UlmarUiSkin assigned");
            return;
        }
        (game, skin) = (controller, pictures);
        BuildCanvas();
        Subscribe();
    }

    /// <summary>The panel that belongs to a state of the run.</summary>
    public Box PanelFor(RunState state) => state switch
    {
        RunState.Title => titlePanel,
        RunState.Paused => pausePanel,
        RunState.GameOver => gameOverPanel,
        RunState.Home => homePanel,
        _ => hudRoot,
    };

    /// <summary>The views of a run by name, shown or not; none of them may cover another.</summary>
    public IEnumerable<(string Name, Box Region)> FixedRegions() =>
    [
        .. HomeRegions(), .. touch != null && !touch.Hidden ? touch.Regions() : [], ("health", healthBar.Box), ("abilities", abilityBar.Box), ("wave", wavePlaque.Box), ("boons", boonPanel.Box), ("hint", hint),
        ("counter", counterPrompt.Box), ("combo", comboPlate.Box),
    ];

    protected override void OnDestroy()
    {
        RewardChest.OnChoicesOffered -= HandleChoicesOffered;
        RewardChest.OnChoicesResolved -= HandleChoicesResolved;
        UiLocalization.Changed -= HandleLanguageChanged;
        UiFactory.Tapped -= JuiceKit.PlayUiTap;
        Herald.Told -= Hear;
        SelectionActive = false;
        (boonsOpenUntilFrame, TrialsOpen) = (-1, false);
    }

    protected override void OnUpdate()
    {
        if (game == null || skin is null) return;
        FrameRate.Menu = rewardChoose is not null || game.State != RunState.Playing || Clock.Scale == 0;
        Relayout();
        ShowFoes();
        ShowFallen();
        RefreshParty();
        if (rewardChoose is not null) ReadRewardKeys();
        UpdateHomeKeys();
        UpdateDeedToast();
        if (RoguelikeAccountDialog.BlocksGameInput) return;
        UpdateBoonsView();
        SelectionActive = false;
        foreach (var menu in (ReadOnlySpan<Box>)[titlePanel, trialPanel, pausePanel, gameOverPanel])
            if (menu.Owner.Active) MoveFocus(menu);
        Fade(plaqueGroup, Clock.RealNow >= plaqueHiddenUntil);
        Fade(hintGroup, shownWave < 3);
        RefreshLowHealthVignette();
        RefreshKeys();
        RefreshAbilityBar();
        RefreshCounterPrompt();
        RefreshCombo();
        if (routeMap.Refresh(game, held: touch != null && touch.MapHeld)) banner!.Hide();
    }

    private static void Fade(FadeGroup group, bool shown) => group.Alpha = Smooth.Toward(group.Alpha, shown ? 1 : 0, 4 * Clock.RealDelta);

    /// <summary>What of the screen no notch covers: left, low, right, top, as shares.</summary>
    private static Vector4 SafeArea()
    {
        if (SafeAreaOverride is { Z: > 0, W: > 0 } forced) return new(forced.X, forced.Y, forced.X + forced.Z, forced.Y + forced.W);
        var (safe, screen) = (Screen.SafeArea, Screen.Size);
        if (screen.X < 1 || screen.Y < 1 || safe.Z < 1 || safe.W < 1) return new(0, 0, 1, 1);
        return Vector4.Clamp(
            new(safe.X / screen.X, safe.Y / screen.Y, (safe.X + safe.Z) / screen.X, (safe.Y + safe.W) / screen.Y), Vector4.Zero, Vector4.One);
    }

    private void BuildCanvas()
    {
        canvas = new SceneObject("RoguelikeCanvas", Transform).Add<CanvasRoot>();
        canvas.MatchesHeight = Touch;
        Graphic.PictureMaterial = StoneBronzeUiTheme.Skin.Material("Picture");
        lowHealthVignette = canvas.Box.FullScreen("LowHealth", LowHealthCue.RimSprite(), UiFactory.Blood.Faded(0));
        hudRoot = canvas.Box.Group("HudRoot");
        BuildHud(hudRoot);
        Entrance.On(hudRoot, 0, seconds: .6f);
        BuildRewardPanel(canvas.Box);
        BuildBoonsView(canvas.Box);
        BuildTitle(canvas.Box);
        BuildTrialPanel(canvas.Box);
        BuildPause(canvas.Box);
        BuildGameOver(canvas.Box);
        BuildHome(canvas.Box);
        BuildAccount();
    }

    private void Subscribe()
    {
        BindHeroUi(game.Hero);
        game.OnHeroChanged += BindHeroUi;
        if (game.Waves != null)
        {
            game.Waves.OnWaveStarted += (wave, _) =>
            {
                RefreshWave();
                AnnounceWave(wave);
            };
            game.Waves.OnWaveCleared += wave => Announce($"Wave {wave} cleared!", 2);
            game.Waves.OnChestUnsealed += _ => Announce("The hoard is unsealed!", 2.5f);
            game.Waves.OnRewardGranted += label => Announce(label, 3);
            game.Waves.OnCountdownTick += AnnounceCountdown;
        }
        game.OnStateChanged += HandleStateChanged;
        game.OnStonesBanked += RefreshGameOverHaul;
        RefreshHealth();
        RefreshWave();
        HandleStateChanged(game.State);
        RewardChest.OnChoicesOffered += HandleChoicesOffered;
        RewardChest.OnChoicesResolved += HandleChoicesResolved;
        UiLocalization.Changed += HandleLanguageChanged;
        UiFactory.Tapped += JuiceKit.PlayUiTap;
        Herald.Told += Hear;
    }

    private void BindHeroUi(PlayerController? hero)
    {
        if (boundHero != null && boundHero.Health != null)
        {
            boundHero.Health.OnHealthChanged -= HandleHealth;
            boundHero.Stats!.OnModifierAcquired -= HandleModifier;
        }
        boundHero = hero;
        if (touch != null && hero != null && hero.CommandSource is KeyboardCommandSource)
        {
            hero.CommandSource = touch;
            // On a client it is the sampler that reads the player.
            if (hero.Get<HeroNetwork>() is { } far) far.LocalSampler = touch;
        }
        if (hero != null && hero.Health != null)
        {
            hero.Health.OnHealthChanged += HandleHealth;
            hero.Stats!.OnModifierAcquired += HandleModifier;
        }
        RefreshHealth();
        RefreshBoonList();
    }

    private void HandleHealth(float health) => RefreshHealth();

    private void HandleModifier(string label) => RefreshBoonList();

    private void HandleStateChanged(RunState state)
    {
        if (state != RunState.Title && accountDialog != null) accountDialog.Owner.SetActive(false);
        TrialsOpen &= state == RunState.Title;
        ShowTitle(state == RunState.Title && !TrialsOpen);
        trialPanel.Owner.SetActive(TrialsOpen);
        RefreshTrials();
        pausePanel.Owner.SetActive(state == RunState.Paused);
        gameOverPanel.Owner.SetActive(state == RunState.GameOver);
        hudRoot.Owner.SetActive(state is RunState.Playing or RunState.Paused);
        ShowHome(state == RunState.Home);
        // What a pad chose in one pause isn't pressed by Enter in the next.
        if (state == RunState.Playing) Focus.Selected = null;
        // Whoever leaves the fight leaves its offer too.
        if (state is not (RunState.Playing or RunState.Paused)) HandleChoicesResolved();
        if (state != RunState.Playing) CloseBoons();
        else playingSince = Clock.Frame;
        if (state == RunState.GameOver) FillGameOver();
    }

    private void HandleLanguageChanged()
    {
        RefreshLanguageSwitches();
        if (!Touch) RebuildHint();
        foreach (var card in rewardCards)
            if (card.Root.Owner.Active) StackCardText(card);
        RefreshBoonList();
        HandleStateChanged(game.State);
    }

    /// <summary>Keeps the views of the run inside the part of the screen that can be seen.</summary>
    private void Relayout()
    {
        var safe = SafeArea();
        var now = (safe, canvas.Box.Size.X, canvas.Scale, TouchControls.Dpi);
        if (laidOutFor == now) return;
        laidOutFor = now;
        (hudRoot.AnchorLow, hudRoot.AnchorHigh) = (new(safe.X, safe.Y), new(safe.Z, safe.W));
        if (touch == null)
        {
            FitBesideAbilities();
            return;
        }
        touch.Layout(canvas.Scale, TouchControls.Dpi);
        healthBar.Box.Position = healthBar.Box.Position with { Y = touch.PauseBottom - 16 };
        PlacePartyStrip();
    }

    private void ShowFoes()
    {
        // Without foes the wave's name stands alone, and in the middle.
        plaqueWords.Position = new(0, Smooth.Toward(plaqueWords.Position.Y, shownAlive >= 1 || PvpMatch.Active ? 0 : -16, 80 * Clock.RealDelta));
        if (PvpMatch.Active) return;
        var alive = CountFoes();
        if (alive == shownAlive) return;
        shownAlive = alive;
        LocalizedText.Set(enemiesText, shownAlive >= 1 ? $"Foes remaining: {shownAlive}" : "");
    }

    private void ShowFallen()
    {
        var hero = game.Hero;
        var fallen = game.State == RunState.Playing && hero != null && hero.Health != null && hero.Health.IsDead;
        if (fallenPlaque.Owner.ActiveSelf != fallen) fallenPlaque.Owner.SetActive(fallen);
        if (PvpMatch.Current != null) RefreshPvpPlaque(PvpMatch.Current, fallen);
        if (!fallen || PvpMatch.Active) return;
        LocalizedText.Set(fallenTitle, "You have fallen — your kin fight on");
        LocalizedText.Set(fallenHint, hero!.KinReviveProgress > 0
            ? $"Your kin are raising you... {MathF.Round(hero.KinReviveProgress * 100)}%"
            : "You rise again when the wave is cleared, or when your kin stand by you");
    }
}
