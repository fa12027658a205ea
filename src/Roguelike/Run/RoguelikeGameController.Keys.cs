using Roguelike.Hud;

namespace Roguelike.Run;

public sealed partial class RoguelikeGameController
{
    /// <summary>Right after the end a press still belongs to the fight.</summary>
    private const float RestartPatience = 1;

    /// <summary>Keys that only modify others, choose among the selectors or lead back begin nothing.</summary>
    private static readonly Key[] Idle =
        [Key.Escape, Key.LeftShift, Key.LeftControl, Key.LeftAlt, Key.Up, Key.Down, Key.Left, Key.Right];

    /// <summary>Selects the next of the three languages.</summary>
    public static void CycleLanguage() => UiLocalization.Select(UiLanguages.All[((int)UiLocalization.Language + 1) % UiLanguages.All.Count]);

    /// <summary>Another window has the keyboard, and nobody else waits for this hero.</summary>
    private static bool LeftAlone => !Screen.HasFocus && !RoguelikeNetworkManager.IsNetworkActive && !RoguelikeHarness.Active;

    protected override void OnUpdate()
    {
        switch (State)
        {
            case RunState.Title:
                ReadTitle();
                break;
            case RunState.Playing:
                RunSeconds += Clock.Delta;
                if (LeftAlone) Pause();
                else if ((Input.Down(Key.Escape) || Input.Down(GamepadMap.Start)) && !BoonsView.IsOpen) Pause();
                break;
            case RunState.Paused:
                if (Input.Down(Key.Escape) || Input.Down(Key.Return) && !RoguelikeHUD.SelectionActive || Input.Down(GamepadMap.Start)) Resume();
                else if (Input.Down(Key.Q)) Restart();
                break;
            case RunState.GameOver:
                ReadGameOver();
                break;
            case RunState.Home:
                if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B)) CloseHome();
                break;
        }
    }

    private void ReadTitle()
    {
        if (RoguelikeAccountDialog.BlocksGameInput || TextField.TookKeys) return;
        if (TrialPanel.IsOpen)
        {
            if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B)) Find.First<RoguelikeHUD>()!.Trials.OpenTrials(false);
            return;
        }
        if (RoguelikeNetworkManager.IsNetworkActive)
        {
            // He knocks at a host's door; who gives up waiting plays alone again.
            if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B)) Restart();
        }
        else if (Input.Down(Key.L)) CycleLanguage();
        else if (Input.Down(Key.H)) StartCoop(host: true, OwnMachine);
        else if (Input.Down(Key.J)) StartCoop(host: false, OwnMachine);
        else if (Input.Down(Key.P)) OpenPvp();
        else if (HomePressed) OpenHome();
        else if (StartPressed()) StartRun();
    }

    private static void OpenPvp()
    {
        var hud = Find.First<RoguelikeHUD>();
        if (hud != null) hud.Trials.OpenPvp();
    }

    private void ReadGameOver()
    {
        if (HomePressed) ReturnHome();
        else if (Input.Down(Key.R) || Input.Down(GamepadMap.Start)) Restart();
        else if (TouchControls.Enabled && Clock.RealNow - stateSince > RestartPatience && PointerPressed() && !PressOnUi()) Restart();
    }

    // A press that a selected control answers belongs to it.
    private static bool StartPressed()
    {
        var pad = GamepadMap.AnyButtonDown;
        if ((pad || Input.Down(Key.Return)) && RoguelikeHUD.SelectionActive) return false;
        return (pad || (TouchControls.Enabled ? PointerPressed() : KeyPressed())) && !PressOnUi();
    }

    // With Alt it goes to another window.
    private static bool HomePressed => Input.Down(Key.Tab) && !Input.Held(Key.LeftAlt);

    private static bool KeyPressed()
    {
        if (Input.Held(Key.LeftAlt)) return false;
        for (var key = Key.Escape; key <= Key.MouseMiddle; key++)
            if (Input.Down(key) && !Idle.Contains(key)) return true;
        return false;
    }

    private static bool PointerPressed()
    {
        foreach (var pointer in Input.Pointers)
            if (pointer.Pressed) return true;
        return false;
    }

    private static bool PressOnUi()
    {
        foreach (var pointer in Input.Pointers)
            if (pointer.Pressed && PointerEvents.IsOver(pointer.Position)) return true;
        return false;
    }
}
