namespace Roguelike.Hud;

/// <summary>The pictures, letters and words that the interface is built from.</summary>
public sealed partial class UlmarUiSkin;
