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
public abstract partial class CampaignScreen : Component
{
    /// <summary>The panel that was open when its screen was built anew, its name, and that screen's scene.</summary>
    private static (string Scene, string Name, OnlinePanel Panel) interrupted;

    private LocalGameRuntime? game;
    private (int Width, int Height, int Progress) builtFor;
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

    /// <summary>What a screen is built for: the window's size, and how many times the account has replaced the progress.</summary>
    private (int Width, int Height, int Progress) Circumstances => (Screen.Width, Screen.Height, Accounts.OrNull()?.ProgressReplacedCount ?? 0);

    protected abstract void Build();

    /// <summary>Called before the screen is built anew, so that it can keep what the player has selected on it.</summary>
    protected virtual void KeepChoices()
    {
    }

    protected override void OnStart()
    {
        builtFor = Circumstances;
        Build();
        NewPage.Open(isKnown: true);
        MenuAmbience.Open();
    }

    protected override void OnUpdate()
    {
        ReopenPanel();
        StepBack();
        MoveFocus();
        KeepUpToDate();
    }

    protected override void OnDestroy() => game?.Dispose();

    /// <summary>Opens the panel again that was open before the screen was built anew, as soon as it is there.</summary>
    private void ReopenPanel()
    {
        if (interrupted.Scene != Owner.Scene.Name || Panels.Find(static panel => panel.Name == interrupted.Name).OrNull() is not { } wanted) return;
        wanted.Reopen(interrupted.Panel);
        interrupted = default;
    }

    /// <summary>Closes the open panel when the player steps back or, without one, lets him leave the screen.</summary>
    private void StepBack()
    {
        var open = Panels.Find(static panel => panel.IsOpen);
        var stepsBack = Input.Down(Key.Escape) && !TextField.TookKeys || Input.Down(GamepadMap.B);
        WantsToLeave = stepsBack && open == null && !NewPage.IgnoresPress;
        if (stepsBack && open != null) open.Close();
        if (open != openPanel) DisablePagesBehind(openPanel = open);
    }

    /// <summary>Builds the screen anew if it was built for another window or other progress.</summary>
    private void KeepUpToDate()
    {
        var now = Circumstances;
        // New progress waits while a panel is open, so that the panel doesn't vanish while the player uses it.
        if (openPanel != null) now.Progress = builtFor.Progress;
        if (now == builtFor || Panels.Exists(static panel => panel.AwaitsAnswer)) return;
        if (openPanel != null) interrupted = (Owner.Scene.Name, openPanel.Name, openPanel);
        KeepChoices();
        Game.Load(Owner.Scene.Name);
    }

    /// <summary>Disables all pages but that of the open panel, for pointers, keys and gamepads alike. Without a panel, all pages work.</summary>
    private static void DisablePagesBehind(OnlinePanel? panel)
    {
        Focus.Selected = null;
        NewPage.Open(isKnown: true);
        foreach (var page in Find.All<CanvasRoot>())
            (page.Get<FadeGroup>().OrNull() ?? page.Add<FadeGroup>()).Interactable = panel == null || panel.IsShownOn(page.Box);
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
