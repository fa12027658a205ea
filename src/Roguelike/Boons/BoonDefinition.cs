namespace Roguelike.Boons;

/// <summary>A row of the catalogue: a boon's name, its effect and the conditions to get it.</summary>
public sealed record BoonDefinition
{
    public required string Id { get; init; }

    public required string Name { get; init; }

    /// <summary>Effect of the first copy.</summary>
    public string Effect { get => EffectOf(1); init => EffectOf = _ => value; }

    /// <summary>
    /// Returns the effect that this many copies have together. Boons that give the same with each copy always tell that of a single one.
    /// </summary>
    public Func<int, string> EffectOf { get; init; } = static _ => "";

    /// <summary>
    /// Returns the effect that this many copies have in a match between heroes, which has no waves; null if it is the same as in a run.
    /// </summary>
    public Func<int, string>? EffectInMatch { get; init; }

    /// <summary>Price that the boon has for the hero, such as lost health; empty for most.</summary>
    public string Cost { get; init; } = "";

    /// <summary>Effect of a further copy, for boons that can be taken several times.</summary>
    public string StackEffect { get; init; } = "";

    public BoonRarity Rarity { get; init; }

    public BoonTag Tags { get; init; }

    /// <summary>Most copies that a hero can have.</summary>
    public int MaxStacks { get; init; } = 1;

    /// <summary>The only class that is offered the boon, or null for all of them.</summary>
    public HeroClass? Class { get; init; }

    /// <summary>Whether the boon is about the guard, so that it would do nothing for a hero who has none.</summary>
    public bool NeedsGuard { get; init; }

    /// <summary>Whether a hero can get the boon; null if there is no further condition.</summary>
    public Func<BoonContext, bool>? Requires { get; init; }

    /// <summary>
    /// Whether a boon that a hero can get would help him soon, so that a hoard may offer it; null if it always would. Trials and matches
    /// grant it in any case.
    /// </summary>
    public Func<BoonContext, bool>? Helps { get; init; }

    /// <summary>Called for each copy that a hero takes. Null if the code for the effect counts the copies instead.</summary>
    public Action<BoonContext>? Apply { get; init; }

    /// <summary>Whether the boon needs kinsmen, waves or gates, so that it does nothing where heroes fight each other.</summary>
    public bool NeedsRun { get; init; }

    /// <summary>Whether fighters can bring the boon to a match.</summary>
    public bool IsForMatches => !NeedsRun && !IsPartyWide;

    public bool IsPartyWide => Tags.HasFlag(BoonTag.PartyWide);

    public bool IsOffensive => Tags.HasFlag(BoonTag.Offensive);

    public BoonKind Kind =>
        Tags.HasFlag(BoonTag.Active) ? BoonKind.Active
        : IsOffensive ? BoonKind.Offence
        : (Tags & (BoonTag.Defensive | BoonTag.Sustain)) != 0 ? BoonKind.Protection
        : BoonKind.Utility;

    /// <summary>Returns the effect of this many copies in a run or in a match.</summary>
    public string Describe(int copies, bool inMatch) => inMatch && EffectInMatch is { } effect ? effect(copies) : EffectOf(copies);

    public bool IsFor(HeroClass heroClass) =>
        (Class is null || Class == heroClass) && (!NeedsGuard || MeleeKit.Of(heroClass).CanBlock);

    public bool IsAvailable(BoonContext hero) =>
        IsFor(hero.Class) && hero.StacksOf(Id) < MaxStacks && (Requires is null || Requires(hero));

    /// <summary>Whether a hoard may offer the boon.</summary>
    public bool IsWorthOffering(BoonContext hero) => IsAvailable(hero) && (Helps is null || Helps(hero));
}
