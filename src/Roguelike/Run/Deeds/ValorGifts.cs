namespace Roguelike.Run;

/// <summary>The seven gifts: what they require, and what they do for a hero.</summary>
public static class ValorGifts
{
    public const string PickOfHoard = "pick_of_hoard", Veteran = "veteran", LightFeet = "light_feet", RiseAgain = "rise_again",
        SwordMastery = "sword_mastery", BowMastery = "bow_mastery", SixthSlot = "sixth_slot";

    private const float SwordMasteryCleave = 2;

    public static IReadOnlyList<ValorGift> All { get; } =
    [
        new(PickOfHoard, "Pick of the Hoard", "Each run's first hoard: Rare cards or better", Cost: 150),
        new(Veteran, "Veteran Kinsman", "One kinsman: double health, +50% damage", 250),
        new(LightFeet, "Light Feet", "Two dodges before the cooldown", 200),
        new(RiseAgain, "Rise Again", "Once a run, rise again on half health", 500, RequiresGift: LightFeet),
        new(SwordMastery, "Swordsman's Mastery", "Heavy swing: two more foes at full damage", 400,
            RequiresDeed: DeedCatalog.ThroughCrowd),
        new(BowMastery, "Bowman's Mastery", "A full-draw arrow also strikes the foe behind", 400, RequiresDeed: DeedCatalog.UlmarBane),
        new(SixthSlot, "Sixth Skill", "A sixth ability slot", 300),
    ];

    public static ValorGift? ById(string? id) => All.FirstOrDefault(gift => gift.Id == id);

    public static bool Has(MetaSave? save, string id) => save is not null && save.Gifts.Contains(id);

    /// <summary>Returns the name of the gift or deed that is needed first, or null.</summary>
    public static string? MissingRequirement(MetaSave save, ValorGift gift)
    {
        if (gift.RequiresGift is { } requiredId && !Has(save, requiredId) && ById(requiredId) is { } required) return required.Name;
        return gift.RequiresDeed is { } feat && (save.Deed(feat, create: false)?.Tiers ?? 0) == 0
            ? DeedCatalog.ById(feat)?.Name
            : null;
    }

    public static bool CanUnlock(MetaSave? save, string id) =>
        save is not null && ById(id) is { } gift && !Has(save, id) && save.Valor >= gift.Cost
        && MissingRequirement(save, gift) is null;

    public static bool TryUnlock(MetaSave? save, string id)
    {
        if (!CanUnlock(save, id)) return false;
        save!.Valor -= ById(id)!.Cost;
        save.Gifts.Add(id);
        return true;
    }

    public static void ApplyToHero(PlayerController hero, MetaSave? save)
    {
        var stats = hero.Stats;
        if (save is null || stats == null) return;
        List<string> applied = [];
        Give(PickOfHoard, () => stats.RareFirstHoard = true);
        Give(LightFeet, () => stats.DodgeCharges = Math.Max(stats.DodgeCharges, 2));
        Give(RiseAgain, () => stats.ReviveCharges = 1);
        if (hero.Class == HeroClass.Swordsman) Give(SwordMastery, () => stats.CleaveBonus += SwordMasteryCleave);
        if (hero.Class == HeroClass.Bowman) Give(BowMastery, () => stats.ArrowPierce = true);
        Give(SixthSlot, () => AbilityBar.For(hero.Owner).Capacity = 6);
        Log.Info($"[Roguelike] valor gifts on {hero.Name}: {(applied.Count > 0 ? string.Join(", ", applied) : "none")}");

        void Give(string id, Action effect)
        {
            if (!Has(save, id)) return;
            effect();
            applied.Add(id);
        }
    }
}
