namespace Roguelike.Hud;

/// <summary>What the keys do that lead from one screen to another: begin, pause, go home, begin anew.</summary>
public sealed class MenuKeys(RoguelikeGameController game, RoguelikeHUD hud)
{
    /// <summary>Right after the end a press still belongs to the fight.</summary>
    private const float RestartPatience = 2;

    /// <summary>Keys that only modify others, choose among the selectors or lead back begin nothing.</summary>
    private static readonly Key[] Idle =
        [Key.Escape, Key.LeftShift, Key.LeftControl, Key.LeftAlt, Key.Up, Key.Down, Key.Left, Key.Right];

    /// <summary>Selects the next language.</summary>
    public static void CycleLanguage() => UiLocalization.Select(UiLanguages.All[((int)UiLocalization.Language + 1) % UiLanguages.All.Count]);

    /// <summary>Another window has the keyboard, and nobody else waits for this hero.</summary>
    private static bool LeftAlone => !Screen.HasFocus && !RoguelikeNetworkManager.IsNetworkActive;

    // With Alt it goes to another window.
    private static bool HomePressed => Input.Down(Key.Tab) && !Input.Held(Key.LeftAlt);

    public void Read()
    {
        switch (game.State)
        {
            case RunState.Title:
                ReadTitle();
                break;
            case RunState.Playing:
                if (LeftAlone) game.Pause();
                else if ((Input.Down(Key.Escape) || Input.Down(GamepadMap.Start)) && !BoonsView.IsOpen) game.Pause();
                break;
            case RunState.Paused:
                // The click that ends a pause is no blow.
                KeyboardCommandSource.MenuTakesInput(Clock.Frame);
                if (Input.Down(Key.Escape) || Input.Down(GamepadMap.Start) || Input.Down(Key.Return) && !RoguelikeHUD.SelectionActive)
                    game.Resume();
                else if (Input.Down(Key.Q)) game.Restart();
                break;
            case RunState.GameOver:
                ReadGameOver();
                break;
            case RunState.Home:
                if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B)) game.CloseHome();
                break;
        }
    }

    private void ReadTitle()
    {
        if (RoguelikeAccountDialog.BlocksGameInput || TextField.TookKeys) return;
        if (TrialPanel.IsOpen)
        {
            if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B)) hud.Trials.OpenTrials(false);
            return;
        }
        if (RoguelikeNetworkManager.IsNetworkActive)
        {
            // He knocks at a host's door; who gives up waiting plays alone again.
            if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B)) game.Restart();
        }
        else if (Input.Down(Key.L)) CycleLanguage();
        else if (Input.Down(Key.H)) game.StartCoop(host: true);
        else if (Input.Down(Key.J)) game.Join();
        else if (Input.Down(Key.P)) hud.Trials.OpenPvp();
        else if (HomePressed) game.OpenHome();
        else if (StartPressed()) game.StartRun();
    }

    private void ReadGameOver()
    {
        if (Clock.RealNow - game.StateSince <= RestartPatience) return;
        if (HomePressed) game.ReturnHome();
        else if (Input.Down(Key.R) || Input.Down(GamepadMap.Start)) game.Restart();
        else if (TouchControls.Enabled && PointerPressed() && !PressOnUi()) game.Restart();
    }

    // A press that a selected control answers belongs to it, and no other: whoever has chosen his class wants to begin.
    private static bool StartPressed()
    {
        if ((Input.Down(GamepadMap.A) || Input.Down(Key.Return)) && RoguelikeHUD.SelectionActive) return false;
        return (GamepadMap.AnyButtonDown || (TouchControls.Enabled ? PointerPressed() : KeyPressed())) && !PressOnUi();
    }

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
            if (PointerEvents.HasCaught(pointer)) return true;
        return false;
    }
}
