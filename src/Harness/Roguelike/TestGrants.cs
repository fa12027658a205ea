using System.Numerics;

namespace Harness.Roguelike;

/// <summary>Gives a hero boons or raw strength, so that a run gets to see what a fair one rarely reaches.</summary>
internal static class TestGrants
{
    private const float BrittleHealth = 30, MightyHealth = 400;

    /// <summary>The grants whose words ROGUELIKE_HARNESS_GRANT holds.</summary>
    public static void Apply(RunDriver driver, PlayerController hero)
    {
        var words = HarnessVariable.Text("GRANT");
        var (stats, health) = (hero.Stats!, hero.Health!);
        if (words.Contains("whirlwind"))
        {
            stats.HasWhirlwind = true;
            driver.LogEvent("test grant: whirlwind unlocked");
        }
        if (words.Contains("secondwind"))
        {
            stats.HasSecondWind = stats.SecondWindCharged = true;
            driver.LogEvent("test grant: second wind unlocked");
        }
        if (words.Contains("mighty")) GrantMighty(driver, hero, stats, health);
        if (words.Contains("rocks"))
        {
            driver.Run(RainRocks(hero));
            driver.LogEvent("test grant: rock rain");
        }
        if (!words.Contains("brittle")) return;
        health.SetMaxHealth(BrittleHealth, preserveHealthRatio: false);
        driver.LogEvent("test grant: brittle hero (30 hp)");
    }

    /// <summary>Grants the boons of ROGUELIKE_HARNESS_BOONS as if their cards had been picked one after the other.</summary>
    public static void GiveBoons(RunDriver driver, PlayerController? hero)
    {
        var text = HarnessVariable.Text("BOONS").Trim();
        if (text.Length == 0 || hero == null) return;
        var all = text.Equals("all", StringComparison.OrdinalIgnoreCase);
        var ids = text.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
        List<string?> skipped = [];
        var granted = RewardPool.GrantInOrder(
            hero, all ? BoonCatalog.All : ids.Select(BoonCatalog.ById).Where(static boon => boon is not null), skipped);
        driver.LogEvent(
            $"test grant: boons -> {hero.Name} [{string.Join(',', granted)}]"
            + (skipped.Count > 0 ? $" (unavailable: {string.Join(',', skipped)})" : ""));
        if (all) return;
        foreach (var id in ids)
            if (BoonCatalog.ById(id) is null) Log.Warning($"[RoguelikeHarness] unknown boon id '{id}'");
    }

    /// <summary>A stone every five seconds from somewhere, for as long as a giant is there whose it can be.</summary>
    private static IEnumerator<Wait> RainRocks(PlayerController hero)
    {
        while (true)
        {
            yield return Wait.Seconds(5);
            var giant = Find.First<UlmarGiant>();
            if (hero == null || giant == null || giant.Self == null) continue;
            var at = hero.Transform.Position;
            var from = Vector3.Transform(Vector3.UnitZ * 9, Turns.About(Vector3.UnitY, Chance.Between(0, 360)));
            UlmarRock.Throw(giant.Self, at + from + Vector3.UnitY * 5, at, damage: 12, flight: .95f, scale: .85f, radius: 2.3f);
        }
    }

    private static void GrantMighty(RunDriver driver, PlayerController hero, RoguelikeStats stats, HealthComponent health)
    {
        stats.DamageMultiplier *= 3;
        stats.AttackSpeedMultiplier *= 1.5f;
        stats.MoveSpeedMultiplier *= 1.25f;
        stats.LifestealFraction += .15f;
        health.SetMaxHealth(HarnessVariable.Number("MIGHTYHP", MightyHealth), preserveHealthRatio: false);
        health.ResetToFull();
        driver.LogEvent($"test grant: mighty (3x dmg, {health.MaxHealth:0} hp, lifesteal) -> {hero.Name}");
    }
}
