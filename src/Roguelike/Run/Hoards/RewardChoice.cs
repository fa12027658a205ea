namespace Roguelike.Run;

/// <summary>One card of an offer.</summary>
public readonly record struct RewardChoice(
    string Label, string Description, string Cost, BoonRarity Rarity, BoonDefinition? Definition, bool PartyWide, bool Offensive)
{
    public static RewardChoice From(BoonDefinition definition) =>
        new(definition.Name, definition.Effect, definition.Cost, definition.Rarity, definition,
            definition.IsPartyWide, definition.IsOffensive);

    /// <summary>Applies the boon to the hero, and records it.</summary>
    public void Grant(PlayerController? hero)
    {
        if (Definition is null || hero == null) return;
        if (Definition.ApplyToKinsman is { } help) SkillTargeting.ForEachAlly(help);
        Definition.Apply?.Invoke(new BoonContext(hero));
        var inventory = BoonInventory.For(hero.Owner);
        inventory.Record(Definition);
        hero.Stats.RecordModifier(Definition.Name);
        Log.Info($"[Roguelike] boon granted: {Definition.Name} -> {hero.Name} (stacks {inventory.StacksOf(Definition.Id)})");
    }
}
