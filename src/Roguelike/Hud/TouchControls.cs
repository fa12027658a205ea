namespace Roguelike.Hud;

/// <summary>The controls on a touch screen.</summary>
public static partial class TouchControls
{
    public static bool Enabled => Platform.Current.IsMobile || Platform.Current.Variable("ROGUELIKE_TOUCH") == "1";
}
