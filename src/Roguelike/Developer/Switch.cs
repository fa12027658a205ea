namespace Roguelike.Developer;

/// <summary>An environment variable that tells the harness how to play the game.</summary>
/// <param name="readers">The modes that read it. Without any, every run does.</param>
public sealed class Switch(string name, SettingValues takes, string help, params Switch[] readers) : Setting(name, takes, help)
{
    public const string Master = "ROGUELIKE_HARNESS", Prefix = $"{Master}_";

    /// <summary>Whether the game plays itself at all.</summary>
    public static bool IsHarnessOn => !string.IsNullOrEmpty(Platform.Current.GetVariable(Master));

    public IReadOnlyList<Switch> Readers { get; } = readers;

    /// <summary>Whether the switch only makes sense while the game is drawn.</summary>
    public bool NeedsPicture { get; init; }

    public override string Text => Platform.Current.GetVariable(Variable) ?? "";

    public bool On => IsValid && Word != "0";

    private string Variable => Name.Length > 0 ? Prefix + Name : Master;

    public void Set(string value) => Platform.Current.SetVariable(Variable, value);
}
