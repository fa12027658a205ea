namespace Roguelike.Foes;

/// <summary>The moves of the giantess with the sword.</summary>
public sealed partial class SeskaMoves : Component
{
    public void Parried() { }
}
