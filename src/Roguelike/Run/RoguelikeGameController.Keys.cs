
namespace Roguelike.Run;

public sealed partial class RoguelikeGameController
{
    /// <summary>Right after the end a press still belongs to the fight.</summary>
    private const float RestartPatience = 1;

    /// <summary>Selects the next of the three languages.</summary>
    public static void CycleLanguage() => UiLocalization.Select(UiLanguages.All[((int)UiLocalization.Language + 1) % UiLanguages.All.Count]);

    protected override void OnUpdate()
    {
        switch (State)
        {
            case RunState.Title:
                ReadTitle();
                break;
            case RunState.Playing:
                RunSeconds += Clock.Delta;
                if ((Input.Down(Key.Escape) || Input.Down(GamepadMap.Start)) && !RoguelikeHUD.BoonsViewOpen) Pause();
                break;
            case RunState.Paused:
                if (Input.Down(Key.Escape) || Input.Down(Key.Return) || Input.Down(GamepadMap.Start)) Resume();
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
        if (RoguelikeHUD.TrialsOpen || RoguelikeAccountDialog.BlocksGameInput || TextField.TookKeys) return;
        if (RoguelikeNetworkManager.IsNetworkActive)
        {
            // He knocks at a host's door; who gives up waiting plays alone again.
            if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B)) Restart();
        }
        else if (Input.Down(Key.L)) CycleLanguage();
        else if (Input.Down(Key.H)) StartCoop(host: true, OwnMachine);
        else if (Input.Down(Key.J)) StartCoop(host: false, OwnMachine);
        else if (Input.Down(Key.P)) OpenPvp();
        else if (Input.Down(Key.Tab)) OpenHome();
        else if (StartPressed()) StartRun();
    }

    private static void OpenPvp()
    {
        var hud = Find.First<RoguelikeHUD>();
        if (hud != null) hud.OpenPvp();
    }

    private void ReadGameOver()
    {
        if (Input.Down(Key.Tab)) ReturnHome();
        else if (Input.Down(Key.R) || Input.Down(GamepadMap.Start)) Restart();
        else if (TouchControls.Enabled && Clock.RealNow - stateSince > RestartPatience && PointerPressed() && !PressOnUi()) Restart();
    }

    // A press on the pad belongs to the button that has its focus.
    private static bool StartPressed()
    {
        var pad = GamepadMap.AnyButtonDown;
        if (pad && RoguelikeHUD.TitleSelectionActive) return false;
        return (pad || (TouchControls.Enabled ? PointerPressed() : Input.AnyDown)) && !PressOnUi();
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
