namespace Roguelike.World;

/// <summary>The places of the menu's graphics switch, as they are saved.</summary>
public enum GraphicsChoice { Auto, BatterySaver, Low, Medium, High, Max }
