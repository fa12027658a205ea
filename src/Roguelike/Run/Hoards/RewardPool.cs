namespace Roguelike.Run;

/// <summary>Turns boons into cards, and grants them.</summary>
public static class RewardPool
{
    internal const string UnlockPrefix = "UNLOCK: ";

    public static List<RewardChoice> GenerateChoices(PlayerController hero, int count, bool golden, bool rareFloor)
    {
        var inventory = BoonInventory.For(hero.Owner);
        return [.. BoonDraw.Draw(hero, count, golden, rareFloor).Select(boon => Offer(boon, inventory.StacksOf(boon.Id)))];
    }

    /// <summary>Returns the card for a boon of which the hero already holds this many.</summary>
    public static RewardChoice Offer(BoonDefinition definition, int owned)
    {
        var card = RewardChoice.From(definition) with { Description = definition.EffectOf(owned + 1) };
        return owned > 0 && definition.StackEffect.Length > 0
            ? card with
            {
                Label = UpgradeLabel(definition.Name),
                Description = $"+1 stack: {definition.StackEffect}; shorter cooldown.",
            }
            : card;
    }

    public static string UpgradeLabel(string name) =>
        name.StartsWith(UnlockPrefix, StringComparison.Ordinal) ? "UPGRADE: " + name[UnlockPrefix.Length..] : name;

    /// <summary>
    /// Grants boons one after the other, since an earlier one may make a later one available. Unavailable ones are skipped. Returns the
    /// ids of all that were granted.
    /// </summary>
    public static List<string> GrantInOrder(
        PlayerController? hero, IEnumerable<BoonDefinition?> definitions, List<string?>? skipped = null)
    {
        List<string> granted = [];
        foreach (var definition in definitions)
        {
            if (definition is null || hero == null || !definition.IsAvailable(hero))
            {
                skipped?.Add(definition?.Id);
                continue;
            }
            RewardChoice.From(definition).Grant(hero);
            granted.Add(definition.Id);
        }
        return granted;
    }
}
