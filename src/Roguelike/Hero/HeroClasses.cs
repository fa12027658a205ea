using Content.Bodies;
using Icon = Roguelike.Hud.TouchControls.Icon;

namespace Roguelike.Hero;

/// <summary>The class that is played, and a row for each class with all that tells it from the others.</summary>
public static class HeroClasses
{
    private const string SelectedKey = "Roguelike.HeroClass";

    private static readonly HeroClassTraits[] Rows = [.. Enum.GetValues<HeroClass>().Select(static heroClass => heroClass switch
    {
        HeroClass.Swordsman => new HeroClassTraits("SWORDSMAN", "Sabre and heavy cleave · cuts through crowds")
        {
            Kit = MeleeKit.Swordsman, Body = static () => Roster.Swordsman(), DyedBody = static dye => Roster.Swordsman(dye),
            Rig = AnimationRigs.Swordsman, LightIcon = Icon.Attack, HeavyIcon = Icon.Heavy,
            TrialBoons = (Ability: "whirlwind", Seventh: "whirlwind", Ninth: "brand", Last: "bashlam_crown"),
        },
        HeroClass.Bowman => new("BOWMAN", "Bow · hunts Ulmars and bosses")
        {
            Kit = MeleeKit.Bowman, Body = static () => Roster.Bowman(), Rig = AnimationRigs.Bowman,
            LightIcon = Icon.Bow, HeavyIcon = Icon.BowHeavy,
            TrialBoons = ("kinzhal_throw", "broadhead", "eagle_eye", "sheath_of_three"),
        },
        HeroClass.Axeman => new("AXEMAN", "Axe and kite shield · fells whole crowds")
        {
            Kit = MeleeKit.Axeman, Body = static () => Roster.Axeman(), Rig = AnimationRigs.Axeman,
            LightIcon = Icon.Axe, HeavyIcon = Icon.AxeHeavy,
            TrialBoons = ("kinzhal_throw", "kinzhal_throw", "splitting_maul", "sheath_of_three"),
        },
        HeroClass.Abrek => new("ABREK", "Twin kinzhals and smoke · strikes from hiding")
        {
            Kit = MeleeKit.Abrek, Body = static () => Roster.Abrek(), Rig = AnimationRigs.AbrekHero,
            LightIcon = Icon.Kinzhal, HeavyIcon = Icon.Knives,
            TrialBoons = ("kinzhal_throw", "kinzhal_throw", "wolfs_pack", "sheath_of_three"),
        },
    })];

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

    public static HeroClassTraits Of(HeroClass heroClass) => Rows[(int)heroClass];

    /// <summary>Returns the class with a number from a saved game or another machine, or the swordsman if there is none.</summary>
    public static HeroClass Clamp(int value) => value >= 0 && value < Rows.Length ? (HeroClass)value : HeroClass.Swordsman;

    /// <summary>Returns the next or previous class, as if they stood in a circle.</summary>
    public static HeroClass Step(HeroClass from, int direction) => (HeroClass)(((int)from + direction + Rows.Length) % Rows.Length);

    public static HeroClass Parse(string? name) =>
        Enum.TryParse<HeroClass>(name?.Trim(), ignoreCase: true, out var parsed) ? Clamp((int)parsed) : HeroClass.Swordsman;
}
