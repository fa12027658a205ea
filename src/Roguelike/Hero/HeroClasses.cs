namespace Roguelike.Hero;

/// <summary>The class that is played, the name and description of each class, and its factor against giants.</summary>
public static class HeroClasses
{
    public const int Count = 4;

    private const string SelectedKey = "Roguelike.HeroClass";

    /// <summary>
    /// The classes in the order of <see cref="HeroClass"/>. The share is the factor for damage to giants, unless a developer has set
    /// another by the lever.
    /// </summary>
    private static readonly (string Name, string Note, BalanceNumber Lever, float Share)[] Table =
    [
        ("SWORDSMAN", "Sabre and heavy cleave · cuts through crowds", BalanceNumbers.SwordGiant, .85f),
        ("BOWMAN", "Bow · hunts Ulmars and bosses", BalanceNumbers.ArrowGiant, 1.2f),
        ("AXEMAN", "Axe and kite shield · fells whole crowds", BalanceNumbers.AxeGiant, 1),
        ("ABREK", "Twin kinzhals and smoke · strikes from hiding", BalanceNumbers.KinzhalGiant, .8f),
    ];

    /// <summary>The class that the player has chosen, unless a developer's setting overrides it.</summary>
    public static HeroClass Selected
    {
        get => DeveloperSettings.Class.IsSet ? Parse(DeveloperSettings.Class.Text) : Clamp(Preferences.GetInt(SelectedKey, 0));
        set
        {
            Preferences.SetInt(SelectedKey, (int)value);
            Preferences.Save();
        }
    }

    public static HeroClass Clamp(int value) => value is >= 0 and < Count ? (HeroClass)value : HeroClass.Swordsman;

    public static string Name(HeroClass heroClass) => Table[(int)Clamp((int)heroClass)].Name;

    public static string Note(HeroClass heroClass) => Table[(int)Clamp((int)heroClass)].Note;

    /// <summary>Returns the next or previous class, as if they stood in a circle.</summary>
    public static HeroClass Step(HeroClass from, int direction) => (HeroClass)(((int)from + direction + Count) % Count);

    public static HeroClass Parse(string? name) =>
        Enum.TryParse<HeroClass>(name?.Trim(), ignoreCase: true, out var parsed) ? Clamp((int)parsed) : HeroClass.Swordsman;

    /// <summary>Returns the factor for the class's damage to giants, or 1 for smaller foes.</summary>
    public static float VersusBig(HeroClass heroClass, bool big)
    {
        if (!big) return 1;
        var (_, _, lever, share) = Table[(int)Clamp((int)heroClass)];
        return WaveManager.Tuned(lever, share);
    }
}
