using Application.Commands;
using Application.Game.Lobby;
using Application.Game.Scenes;
using Battlefield.Accounts;
using Battlefield.Audio;
using Battlefield.Hud;
using Battlefield.Match.Shell;
using Battlefield.Scenes;
using Engine.Input;

namespace Battlefield.Campaign;

/// <summary>
/// A screen between two battles. It is built anew when the window's size changes, and when the account brings progress from another
/// device.
/// </summary>
public abstract class CampaignScreen : Component
{
    /// <summary>The panel that was open when its screen was built anew, its name, and that screen's scene.</summary>
    private static (string Scene, string Name, OnlinePanel Panel) interrupted;

    /// <summary>Whether the player uses keys or a gamepad, so that every screen marks the button that they would press.</summary>
    private static bool marksFocus;

    private LocalGameRuntime? game;

    /// <summary>Size of the window for which the screen was built.</summary>
    private (int Width, int Height) builtFor;

    /// <summary>Number of times that the account had replaced the progress when the screen was built.</summary>
    private int builtWithProgress;
    private Button? firstFocus;
    private Routine? leaving;
    private OnlinePanel? openPanel;

    /// <summary>Null where no account service is configured.</summary>
    protected AccountRuntimeBootstrap? Accounts { get; } = AccountRuntimeBootstrap.GetOrCreate();

    /// <summary>Panels that can be opened over this screen.</summary>
    protected List<OnlinePanel> Panels { get; } = [];

    /// <summary>
    /// Whether the player has pressed Escape, or B on a gamepad, to leave the screen. While a panel is open, the press closes that
    /// panel instead.
    /// </summary>
    protected bool WantsToLeave { get; private set; }

    protected LocalGameRuntime Shell =>
        game ??= LocalGameComposition.Create(CampaignScenes.MainMenu, "", CampaignScenes.Upgrades, BattleScenes.Campaign);

    protected abstract void Build();

    /// <summary>Called before the screen is built anew, so that it can keep what the player has selected on it.</summary>
    protected virtual void KeepChoices()
    {
    }

    protected override void OnStart()
    {
        RememberBuild();
        Build();
        NewPage.Open(isKnown: true);
        Add<MenuAmbience>();
    }

    protected override void OnUpdate()
    {
        if (interrupted.Scene == Owner.Scene.Name && Panels.Find(static panel => panel.Name == interrupted.Name).OrNull() is { } wanted)
        {
            wanted.Reopen(interrupted.Panel);
            interrupted = default;
        }
        var open = Panels.Find(static panel => panel.IsOpen);
        var stepsBack = Input.Down(Key.Escape) && !TextField.TookKeys || Input.Down(GamepadMap.B);
        WantsToLeave = stepsBack && open == null && !NewPage.IgnoresPress;
        if (stepsBack && open != null) open.Close();
        if (open != openPanel) DisablePagesBehind(openPanel = open);
        GamepadMap.LeaveTextField();
        if (!TextField.TookKeys) MoveFocus();
        // New progress waits while a panel is open, so that the panel doesn't vanish while the player uses it.
        var isCurrent = open != null || Accounts == null || builtWithProgress == Accounts.ProgressReplacedCount;
        if (isCurrent && builtFor == (Screen.Width, Screen.Height) || Panels.Exists(static panel => panel.AwaitsAnswer)) return;
        RememberBuild();
        if (open != null) interrupted = (Owner.Scene.Name, open.Name, open);
        KeepChoices();
        Game.Load(Owner.Scene.Name);
    }

    protected override void OnDestroy() => game?.Dispose();

    /// <summary>Lets keys and gamepads reach all buttons that exist by now, beginning at <paramref name="button"/>.</summary>
    protected void SetFirstFocus(Button button)
    {
        firstFocus = button;
        FocusHalo.Around([.. Button.All]);
    }

    /// <summary>Disables all pages but that of the open panel, for pointers, keys and gamepads alike. Without a panel, all pages work.</summary>
    private static void DisablePagesBehind(OnlinePanel? panel)
    {
        Focus.Selected = null;
        NewPage.Open(isKnown: true);
        foreach (var page in Find.All<CanvasRoot>())
            (page.Get<FadeGroup>().OrNull() ?? page.Add<FadeGroup>()).Interactable = panel == null || panel.IsShownOn(page.Box);
    }

    private void MoveFocus()
    {
        var step = GamepadMap.DPadPush;
        // A player with a mouse needs no mark.
        if (Input.Down(Key.MouseLeft)) marksFocus = false;
        else if (GamepadMap.ActiveThisFrame || Input.Down(Key.Return) || Input.Down(Key.Tab) || Input.Axis("Horizontal") != 0
            || Input.Axis("Vertical") != 0) marksFocus = true;
        if (Focus.Selected != null)
        {
            if (step != default) Focus.Move(step);
        }
        else if (marksFocus)
            Focus.Selected = openPanel == null ? firstFocus.OrNull() : Button.All.FirstOrDefault(static button => button.IsUsable);
        if (Focus.Selected.OrNull() is { } chosen && chosen.Owner.GetInChildren<FocusHalo>(includeInactive: true) == null) FocusHalo.Around(chosen);
        if (openPanel != null && Input.Down(Key.Tab)) Find.First<TextField>().OrNull()?.Enter();
    }

    /// <summary>Opens the arena, where players find opponents.</summary>
    protected void GoToArena() => LeaveForBattle(() => OpenScene(SceneRoute.Named(PvPArenaCatalog.Duel)));

    protected void LeaveForBattle(Action go)
    {
        if (leaving is not { IsDone: false }) leaving = Run(ShowNoticeAndLeave(go));
    }

    /// <summary>Shows a notice before the battle is built, since the picture stands still for that moment.</summary>
    private static IEnumerator<Wait> ShowNoticeAndLeave(Action go)
    {
        var page = UiFactory.Page("Setting out", Screen.Height / 1080f, order: 9);
        Scrim.Over(page, "Scrim").Label("Text", "The watch sets out…", TextRole.Heading, 72, StoneBronzeUiTheme.Chalk).OneLine(32).Box.Fill(48);
        yield return Wait.Frame;
        go();
        // If this screen still exists by now, the navigation was refused.
        yield return Wait.RealSeconds(1);
        page.Owner.Destroy();
    }

    private void RememberBuild() =>
        (builtFor, builtWithProgress) = ((Screen.Width, Screen.Height), Accounts != null ? Accounts.ProgressReplacedCount : 0);

    protected void OpenScene(SceneRoute route) => Dispatch(new NavigateSceneCommand(route));

    protected async void Dispatch<TCommand>(TCommand command)
        where TCommand : ICommand
    {
        try
        {
            var result = await Shell.Commands.DispatchAsync(command);
            if (!result.IsSuccess) Log.Warning($"{command.GetType().Name} was refused: {result.Code}. {result.Message}", this);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
