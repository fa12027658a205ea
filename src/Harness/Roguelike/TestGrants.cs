using System.Numerics;

namespace Harness.Roguelike;

/// <summary>Gives a hero boons or strength, so that a run reaches what is rare in a fair one.</summary>
internal static class TestGrants
{
    private const float BrittleHealth = 30, MightyHealth = 400;

    public static readonly string[] Words = ["whirlwind", "secondwind", "mighty", "rocks", "brittle", "stray"];

    /// <summary>Gives the hero what GRANT asks for.</summary>
    public static void Apply(RunDriver driver, PlayerController hero)
    {
        var words = SettingValues.Split(Switches.Grant.Word);
        var (stats, health) = (hero.Stats, hero.Health!);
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
        if (words.Contains("brittle"))
        {
            health.SetMaxHealth(BrittleHealth, preserveHealthRatio: false);
            driver.LogEvent("test grant: brittle hero (30 hp)");
        }
        if (!words.Contains("stray")) return;
        driver.Run(StrandOneThrall(driver));
        driver.LogEvent("test grant: stray enemy injection");
    }

    /// <summary>Grants the boons of BOONS as if their cards had been picked one after the other.</summary>
    public static void GiveBoons(RunDriver driver, PlayerController? hero)
    {
        var text = Switches.Boons.Word;
        if (text.Length == 0 || hero == null) return;
        var ids = SettingValues.Split(text);
        var grantsAll = ids.Contains("all");
        List<string?> skipped = [];
        var granted = RewardPool.GrantInOrder(
            hero, grantsAll ? BoonCatalog.All : ids.Select(BoonCatalog.ById).Where(static boon => boon is not null), skipped);
        // A guest's machine only knows what the host tells it.
        foreach (var id in granted) hero.RemotePlayer.OrNull()?.TargetBoonGranted(BoonCatalog.ById(id)!.Name);
        driver.LogEvent(
            $"test grant: boons -> {hero.Name} [{string.Join(',', granted)}]"
            + (skipped.Count > 0 ? $" (unavailable: {string.Join(',', skipped)})" : ""));
        foreach (var id in grantsAll ? [] : ids)
            if (BoonCatalog.ById(id) is null) Log.Warning($"[RoguelikeHarness] unknown boon id '{id}'");
    }

    /// <summary>Gives a guest who joins a party his strength and boons.</summary>
    public static void GiveGuest(RunDriver driver, PlayerController hero)
    {
        if (SettingValues.Split(Switches.Grant.Word).Contains("mighty")) GrantMighty(driver, hero, hero.Stats, hero.Health!);
        GiveBoons(driver, hero);
    }

    /// <summary>Throws a stone at the hero every five seconds, from any side, while there is a giant to whom it can belong.</summary>
    private static IEnumerator<Wait> RainRocks(PlayerController hero)
    {
        while (true)
        {
            yield return Wait.Seconds(5);
            var giant = Find.First<UlmarGiant>();
            if (hero == null || giant == null || giant.Self == null) continue;
            var heroPosition = hero.Transform.Position;
            var offset = Vector3.Transform(Vector3.UnitZ * 9, Rotations.About(Vector3.UnitY, Chance.Between(0, 360)));
            UlmarRock.Throw(giant.Self, heroPosition + offset + Vector3.UnitY * 5, heroPosition, damage: 12, flight: .95f, scale: .85f, radius: 2.3f);
        }
    }

    /// <summary>Puts a single thrall outside the palisade in the second wave.</summary>
    private static IEnumerator<Wait> StrandOneThrall(RunDriver driver)
    {
        while (driver.Controller.OrNull()?.Waves.OrNull() is not { WaveNumber: >= 2 }) yield return Wait.Seconds(.5f);
        yield return Wait.Seconds(3);
        var stray = HarnessStallProbe.DropStray();
        driver.LogEvent(
            stray != null ? $"stray injection: exiled {stray.Name} to {stray.Transform.Position.Format()}" : "stray injection: no thrall available");
    }

    private static void GrantMighty(RunDriver driver, PlayerController hero, RoguelikeStats stats, HealthComponent health)
    {
        stats.DamageMultiplier *= 3;
        stats.AttackSpeedMultiplier *= 1.5f;
        stats.MoveSpeedMultiplier *= 1.25f;
        stats.LifestealFraction += .15f;
        health.SetMaxHealth(Switches.MightyHealth.Number ?? MightyHealth, preserveHealthRatio: false);
        health.ResetToFull();
        driver.LogEvent($"test grant: mighty (3x dmg, {health.MaxHealth:0} hp, lifesteal) -> {hero.Name}");
    }
}
