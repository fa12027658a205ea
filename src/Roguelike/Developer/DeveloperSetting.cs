namespace Roguelike.Developer;

/// <summary>A short setting that developers give to the game, also on devices without environment variables.</summary>
public sealed class DeveloperSetting(string name, SettingValues takes, string help) : Setting(name, takes, help)
{
    public override string Text => PerfKnobs.Get(Name) ?? "";

    /// <summary>Sets the value for the rest of the process; null removes it.</summary>
    public void Set(string? value) => PerfKnobs.Set(Name, string.IsNullOrEmpty(value) ? null : value);
}
