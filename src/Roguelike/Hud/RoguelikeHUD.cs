namespace Roguelike.Hud;

/// <summary>Everything that is written over the world during a run.</summary>
public sealed partial class RoguelikeHUD : Component
{
    public static bool TrialsOpen => false;

    public static bool TitleSelectionActive => false;

    public static bool BoonsViewOpen => false;

    public void Initialize(RoguelikeGameController controller, Camera? worldCamera, UlmarUiSkin? skin) { }

    public void AnnounceNetwork(string message, float seconds) { }

    public void ShowDeed(Deed deed, int level, int valor) { }
}
