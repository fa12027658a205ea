namespace Roguelike.World;

/// <summary>The settings of the menu's graphics switch, by the numbers that are saved.</summary>
public enum GraphicsChoice { Auto, BatterySaver, Low, Medium, High, Max }
