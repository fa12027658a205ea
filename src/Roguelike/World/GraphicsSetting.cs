namespace Roguelike.World;

/// <summary>The player's choice of how much is drawn.</summary>
public static class GraphicsSetting
{
    private const string Key = "roguelike.graphics";

    /// <summary>
    /// A row for each <see cref="GraphicsChoice"/>, in its order: texts of the menu, the level of <see cref="RenderBudget"/> or -1 if the
    /// device decides, and whether to save power.
    /// </summary>
    private static readonly (string Name, string Note, int Level, bool Battery)[] Choices =
    [
        ("GRAPHICS: AUTO", "Adapts to this device", Level: -1, Battery: false),
        ("GRAPHICS: BATTERY SAVER", "30 fps: cooler, longer battery", 3, true),
        ("GRAPHICS: LOW", "Lightest look, for weaker devices", 3, false),
        ("GRAPHICS: MEDIUM", "Fewer pixels, simpler shadows", 2, false),
        ("GRAPHICS: HIGH", "Slightly fewer pixels", 1, false),
        ("GRAPHICS: MAX", "The full look, every effect", 0, false),
    ];

    public static int Choice
    {
        get => Math.Clamp(Preferences.GetInt(Key), 0, Choices.Length - 1);
        set
        {
            Preferences.SetInt(Key, value);
            Preferences.Save();
            Log.Info($"[RenderBudget] graphics setting: {(GraphicsChoice)Choice}");
            RenderBudget.UseChoice(value);
        }
    }

    public static int Step(int choice, int by) => (choice + by + Choices.Length) % Choices.Length;

    public static string Name(int choice) => Choices[choice].Name;

    public static string Note(int choice) => Choices[choice].Note;

    /// <summary>Returns the fixed level of quality, or -1 if the device decides, and whether to save power.</summary>
    public static (int Level, bool Battery) Plan(int choice) =>
        choice is >= 1 and <= 5 ? (Choices[choice].Level, Choices[choice].Battery) : (-1, false);
}
