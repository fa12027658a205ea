namespace Roguelike.Hud;

/// <summary>Keys that lead from one screen to another: begin, pause, go home, begin again.</summary>
public sealed class MenuKeys(RoguelikeGameController game, RoguelikeHUD hud)
{
    /// <summary>Keys that don't begin a run, since they modify other keys, move between selectors or lead back.</summary>
    private static readonly Key[] Idle =
        [Key.Escape, Key.LeftShift, Key.LeftControl, Key.LeftAlt, Key.Up, Key.Down, Key.Left, Key.Right];

    public static void CycleLanguage() => UiLocalization.Select(UiLanguages.All[((int)UiLocalization.Language + 1) % UiLanguages.All.Count]);

    /// <summary>Whether another window has the keyboard and the hero is alone, so that the game can pause.</summary>
    private bool ShouldAutoPause => !Screen.HasFocus && (!RoguelikeNetworkManager.IsNetworkActive || IsLonelyHost);

    /// <summary>Whether nobody else is in the run that the player hosts. A pause would hide his address, so he first gets time to read it.</summary>
    private bool IsLonelyHost => RoguelikeNetworkManager.Host is not null && !RoguelikeNetworkManager.HasGuests && !PvpMatch.Active
        && !game.IsNewerThan(RoguelikeGameController.AddressSeconds);

    // With Alt, Tab switches to another window.
    private static bool HomePressed => Input.Down(Key.Tab) && !Input.Held(Key.LeftAlt);

    public void Read()
    {
        switch (game.State)
        {
            case RunState.Title:
                ReadTitle();
                break;
            case RunState.Playing:
                if (ShouldAutoPause) game.Pause();
                else if ((Input.Down(Key.Escape) || Input.Down(GamepadMap.Start)) && !BoonsView.IsOpen) game.Pause();
                break;
            case RunState.Paused:
                // The click that ends a pause must not be a blow.
                KeyboardCommandSource.MenuTakesInput(Clock.Frame);
                if (Input.Down(Key.Escape) || Input.Down(GamepadMap.Start) || Input.Down(GamepadMap.B)
                    || Input.Down(Key.Return) && !RoguelikeHUD.SelectionActive) game.Resume();
                else if (Input.Down(Key.Q) && !NewPage.IsUnseen) game.Restart();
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
        GamepadMap.LeaveTextField();
        // On a touch screen, both thumbs may still be fighting.
        if (NewPage.IgnoresPress || TouchControls.Enabled && NewPage.IsUnseen && PointerPressed() || RoguelikeAccountDialog.AnyOpen || TextField.TookKeys) return;
        if (TrialPanel.IsOpen)
        {
            if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B)) hud.Trials.OpenTrials(false);
            return;
        }
        if (RoguelikeNetworkManager.IsNetworkActive)
        {
            // The player is waiting for a host to let him in. If he gives up, he plays alone again.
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
        if (NewPage.IgnoresPress) return;
        if (HomePressed) game.ReturnHome();
        else if (Input.Down(Key.R) || Input.Down(GamepadMap.Start)) game.Restart();
        else if (TouchControls.Enabled && PointerPressed() && !PressOnUi()) game.Restart();
    }

    // Whether a press begins the run. It doesn't if the selected control answers it, but a player who has just chosen his class can
    // begin at once.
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
        // Controls only take the left button, but a click with another one is meant for them as well.
        return (Input.Down(Key.MouseRight) || Input.Down(Key.MouseMiddle)) && PointerEvents.IsOver(Input.MousePosition);
    }
}
