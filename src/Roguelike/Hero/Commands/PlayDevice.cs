namespace Roguelike.Hero;

/// <summary>What this machine is played with.</summary>
public static class PlayDevice
{
    /// <summary>Fingers on glass; a developer may ask for it anywhere.</summary>
    public static bool IsTouch => Platform.Current.IsMobile || Platform.Current.Variable("ROGUELIKE_TOUCH") == "1";
}
