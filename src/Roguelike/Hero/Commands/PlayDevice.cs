namespace Roguelike.Hero;

/// <summary>Tells with which devices this machine is played.</summary>
public static class PlayDevice
{
    /// <summary>Whether the game is played with fingers. Developers can ask for it on any machine.</summary>
    public static bool IsTouch => Platform.Current.IsMobile || Platform.Current.GetVariable("ROGUELIKE_TOUCH") == "1";
}
