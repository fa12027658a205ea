namespace Battlefield.Hud;

/// <summary>A buff in the village's shop.</summary>
/// <param name="Running">How much of its time is left while it runs, else 0.</param>
public readonly record struct BuffOffer(string Name, long Cost, bool Affordable, float Running = 0);
