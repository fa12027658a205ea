using Content.InterfaceArt.Pieces;

namespace Roguelike.Boons;

/// <summary>A row of the catalogue: a boon's name, its effect and the conditions to get it.</summary>
public sealed record BoonDefinition
{
    /// <summary>Saved in the loadouts of trials, so it never changes.</summary>
    public required string Id { get; init; }

    public required string Name { get; init; }

    /// <summary>Effect of the first copy.</summary>
    public string Effect { get => EffectOf(1); init => EffectOf = _ => value; }

    /// <summary>
    /// Returns the effect that this many copies have together. Boons that give the same with each copy always tell that of a single one.
    /// </summary>
    public Func<int, string> EffectOf { get; init; } = static _ => "";

    /// <summary>Price that the boon has for the hero, such as lost health; empty for most.</summary>
    public string Cost { get; init; } = "";

    /// <summary>Effect of a further copy, for boons that can be taken several times.</summary>
    public string StackEffect { get; init; } = "";

    /// <summary>
    /// Name of the picture on the boon's card. Without one of its own, it is that of the ability after which the boon is named, or that
    /// of its kind.
    /// </summary>
    public string Picture
    {
        get => field ?? (Array.Find(AbilitySigns.Names, name => Name.EndsWith(name, StringComparison.Ordinal)) is { } ability
            ? $"abilityIcons/{ability}"
            : Kind switch
            {
                BoonKind.Protection => "buffIcons/Armor Boost",
                BoonKind.Utility => "routeIcons/Village",
                BoonKind.Active or BoonKind.Offence => "buffIcons/Damage Boost",
            });
        init;
    }

    public BoonRarity Rarity { get; init; }

    public BoonTag Tags { get; init; }

    /// <summary>Most copies that a hero can have.</summary>
    public int MaxStacks { get; init; } = 1;

    /// <summary>The only class that is offered the boon, or null for all of them.</summary>
    public HeroClass? Class { get; init; }

    /// <summary>Whether a hero can get the boon; null if there is no further condition.</summary>
    public Func<BoonContext, bool>? Requires { get; init; }

    /// <summary>Called for each copy that a hero takes. Null if the code for the effect counts the copies instead.</summary>
    public Action<BoonContext>? Apply { get; init; }

    /// <summary>Called for each kinsman when a hero takes a copy. They keep the effect even if he leaves the party.</summary>
    public Action<AllyFollower>? ApplyToKinsman { get; init; }

    public bool IsPartyWide => Tags.HasFlag(BoonTag.PartyWide);

    public bool IsOffensive => Tags.HasFlag(BoonTag.Offensive);

    public BoonKind Kind =>
        Tags.HasFlag(BoonTag.Active) ? BoonKind.Active
        : IsOffensive ? BoonKind.Offence
        : (Tags & (BoonTag.Defensive | BoonTag.Sustain)) != 0 ? BoonKind.Protection
        : BoonKind.Utility;

    public bool IsFor(HeroClass heroClass) => Class is null || Class == heroClass;

    public bool IsAvailable(BoonContext hero) =>
        IsFor(hero.Class) && hero.StacksOf(Id) < MaxStacks && (Requires is null || Requires(hero));
}
