namespace Roguelike.Developer;

/// <summary>A short switch that a developer hands to the game, also where nobody can set variables.</summary>
public sealed class Knob(string name, Takes takes, string help) : Setting(name, takes, help)
{
    public override string Text => PerfKnobs.Get(Name) ?? "";

    /// <summary>Turns it for the rest of the process; null takes it away.</summary>
    public void Set(string? value) => PerfKnobs.Set(Name, string.IsNullOrEmpty(value) ? null : value);
}
