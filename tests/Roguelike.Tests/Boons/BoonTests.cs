using System.Numerics;
using Engine;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Skills;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Roguelike.Tests.Boons;

public sealed class BoonTests
{
    /// <summary>A boon without any effect would waste the player's choice.</summary>
    [Theory, Each<HeroClass>]
    public void No_boon_of_a_class_is_empty(HeroClass heroClass)
    {
        using Field field = new(heroClass);
        var kinsman = FighterTemplates.Kinsman.Spawn(new(1, 0, 0), Quaternion.Identity).Get<AllyFollower>()!;
        kinsman.Initialize(field.Hero, new(1, 0, 0), 0);
        HashSet<string> granted = [];
        for (var sweep = 0; sweep < 8; sweep++)
        {
            foreach (var boon in BoonCatalog.All.Where(boon => boon.IsFor(heroClass) && !granted.Contains(boon.Id)))
            {
                var before = Fingerprint(field.Hero, kinsman);
                if (RewardPool.GrantInOrder(field.Hero, [boon]).Count == 0) continue;
                granted.Add(boon.Id);
                // Three boons have no effect of their own: the code for fire and arrows asks for them by name.
                if (boon.Apply is not null || boon.ApplyToKinsman is not null)
                    Assert.True(before != Fingerprint(field.Hero, kinsman), $"{boon.Id} changes nothing");
            }
            AbilityBar.For(field.Hero.Owner).ClearForAudit();
        }
        Assert.Empty(BoonCatalog.All.Where(boon => boon.IsFor(heroClass) && !granted.Contains(boon.Id)).Select(static boon => boon.Id));
    }

    [Fact]
    public void Ten_thousand_chests_are_never_dull_for_long()
    {
        using Field field = new();
        BoonDraw.ResetRun(5);
        int dry = 0, sameKind = 0;
        var byRarity = new int[4];
        for (var chest = 0; chest < 10000; chest++)
        {
            var offer = BoonDraw.Draw(field.Hero, 3, golden: false, rareFloor: false);
            Assert.Equal(3, offer.Distinct().Count());
            Assert.Contains(offer, static boon => boon.IsOffensive);
            Assert.All(offer, static boon => Assert.True(boon.IsFor(HeroClass.Swordsman)));
            dry = offer.Exists(static boon => boon.Rarity >= BoonRarity.Rare) ? 0 : dry + 1;
            Assert.True(dry <= 3);
            if (offer.Select(static boon => boon.Kind).Distinct().Count() == 1) sameKind++;
            foreach (var boon in offer) byRarity[(int)boon.Rarity]++;
        }
        Assert.Equal(0, sameKind);
        // Counts for a single boon of each rarity: the rarer it is, the less often it is drawn.
        var perRow = byRarity.Select(static (count, rarity) =>
            count / (float)BoonCatalog.All.Count(boon => (int)boon.Rarity == rarity && boon.IsFor(HeroClass.Swordsman))).ToArray();
        Assert.Equal(perRow.OrderDescending(), perRow);
        Assert.Equal(BoonRarity.Legendary, BoonDraw.Draw(field.Hero, 3, golden: true, rareFloor: false)[0].Rarity);
    }

    /// <summary>
    /// Each hoard offers one card. A boon is drawn by its weight; if it isn't an offensive one, a random offensive boon replaces it.
    /// </summary>
    [Fact]
    public void Boons_are_drawn_in_proportion_to_their_weights()
    {
        const int chests = 10000;
        using Field field = new();
        var rows = BoonCatalog.All.Where(boon => boon.IsAvailable(field.Hero)).ToArray();
        var offensive = rows.Where(static boon => boon.IsOffensive).ToArray();
        float all = rows.Sum(Weight), pity = (all - offensive.Sum(Weight)) / all;
        Random seeds = new(3);
        var drawn = new int[4];
        for (var chest = 0; chest < chests; chest++)
        {
            BoonDraw.ResetRun(seeds.Next());
            drawn[(int)BoonDraw.Draw(field.Hero, 1, golden: false, rareFloor: false)[0].Rarity]++;
        }
        foreach (var tier in offensive.GroupBy(static boon => boon.Rarity))
            Assert.Equal(tier.Sum(Weight) / all + pity * tier.Count() / offensive.Length, drawn[(int)tier.Key] / (float)chests, .02f);

        static float Weight(BoonDefinition boon) => RarityInfo.Of(boon.Rarity).Weight;
    }

    [Theory]
    [InlineData(1, BoonRarity.Rare)]
    [InlineData(2, BoonRarity.Legendary)]
    public void The_council_boon_adds_a_rare_card_to_every_hoard(int stacks, BoonRarity floor)
    {
        using Field field = new();
        BoonDraw.ResetRun(11);
        for (var i = 0; i < stacks; i++) RewardChoice.From(BoonCatalog.ById("mekhk_khel")!).Grant(field.Hero);
        var best = Enumerable.Range(0, 500)
            .Select(_ => BoonDraw.Draw(field.Hero, 3, golden: false, rareFloor: false).Max(static boon => boon.Rarity)).ToArray();
        Assert.Equal(floor, best.Min());
    }

    [Theory]
    [InlineData("tower_vow", 2, UiLanguage.English, "Stand still one second and take 59% less damage — until you move.")]
    [InlineData("papakha", 1, UiLanguage.Russian, "8,5 с без ран — и папаха сидит крепко: следующая рана тебе нипочём.")]
    [InlineData("belkhi", 1, UiLanguage.Chechen, "Корталино эхь хетийтинарг хьан агӏонехь лета. Цхьана хенахь 3 кхаччалц.")]
    [InlineData("kortali", 1, UiLanguage.English, "+1 stack: wider, and they stand down longer; shorter cooldown.")]
    public void The_card_of_a_further_copy_says_what_the_hero_will_have_then(string id, int owned, UiLanguage language, string text)
    {
        UiLocalization.Select(language);
        var shown = UiLocalization.Text(RewardPool.Offer(BoonCatalog.ById(id)!, owned).Description);
        UiLocalization.Select(UiLanguage.English);
        Assert.Equal(text, shown);
    }

    private static string Fingerprint(PlayerController hero, AllyFollower kinsman)
    {
        var stats = typeof(RoguelikeStats).GetProperties().Where(static one => one.PropertyType.IsValueType).Select(one => one.GetValue(hero.Stats));
        List<SkillBehaviour> skills = [];
        hero.Owner.GetAll(skills);
        var abilities = skills.Select(static skill =>
            $"{skill.GetType().Name} {skill.Level} " + string.Join(' ', skill.GetType().GetProperties()
                .Where(static one => one.PropertyType == typeof(bool) && one.GetIndexParameters().Length == 0).Select(one => one.GetValue(skill))));
        return string.Join(' ', stats) + hero.Health!.MaxHealth + string.Join(';', abilities) + Strength(kinsman);
    }

    private static string Strength(AllyFollower kinsman) => kinsman.Get<HealthComponent>()!.MaxHealth + string.Join(' ', typeof(AllyFollower)
        .GetFields(System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)
        .Where(static one => one.FieldType == typeof(float)).Select(one => one.GetValue(kinsman)));
}
