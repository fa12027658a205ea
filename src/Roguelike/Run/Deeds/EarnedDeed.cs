namespace Roguelike.Run;

/// <summary>A deed earned at one tier of difficulty, and the valor it paid.</summary>
public readonly record struct EarnedDeed(Deed Deed, int Level, int Valor);
