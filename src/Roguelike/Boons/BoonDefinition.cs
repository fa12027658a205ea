namespace Roguelike.Boons;

/// <summary>One row of the catalogue: what a boon is called, what it does and who may have it.</summary>
public sealed partial record BoonDefinition
{
    public required string Id { get; init; }

    public required string Name { get; init; }

    public string Effect { get; init; } = "";

    public string Cost { get; init; } = "";

    public string StackEffect { get; init; } = "";

    public BoonRarity Rarity { get; init; }

    public int MaxStacks { get; init; } = 1;

    public Action<BoonContext>? Apply { get; init; }

    public BoonTag Tags { get; init; }

    public bool IsPartyWide => (Tags & BoonTag.PartyWide) != 0;

    public bool IsOffensive => (Tags & BoonTag.Offensive) != 0;

    public bool IsFor(HeroClass heroClass) => true;

    public bool IsAvailable(PlayerController hero) => true;
}
