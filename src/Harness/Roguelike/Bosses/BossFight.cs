using System.Globalization;
using System.Numerics;

namespace Harness.Roguelike;

/// <summary>
/// Stages a single boss: a duel with the bot to the death, a fight with a boss who can't die and whose behaviour is logged, or a script
/// that provokes each of his attacks.
/// </summary>
internal static partial class BossFight
{
    /// <summary>Health of a hero who fights a boss in a test.</summary>
    internal const float HeroHealth = 400;

    private const float Undying = 1_000_000;

    /// <summary>Metres a second at which great bosses and other giants walk.</summary>
    private const float GreatBossSpeed = 2.805f, GiantSpeed = 2.4f;

    /// <summary>Health and damage of other giants. As bosses they can't die, but their damage counts.</summary>
    private const float GiantHealth = 110, GiantDamage = 22;

    /// <summary>Health and damage of the great bosses at the end of the first map.</summary>
    private static readonly Dictionary<string, (float Health, float Damage)> GreatBosses = new()
    {
        ["elder"] = (8806, 92.4f),
        ["pkharmat"] = (8806, 92.4f),
        ["seska"] = (10360, 81.5f),
        ["sarmak"] = (17612, 114.1f),
    };

    /// <summary>Names by which bosses are asked for.</summary>
    public static IReadOnlyList<string> Names { get; } = [.. GreatBosses.Keys, "oneeyed", "warlord"];

    /// <summary>Returns what is wrong with the text that asks for a fight, or null if it is right.</summary>
    public static string? FindError(string text)
    {
        var parts = text.ToLowerInvariant().Split(',', StringSplitOptions.TrimEntries);
        string[] known = [.. Names, "types"];
        return !known.Contains(parts[0]) ? $"there is no boss \"{parts[0]}\". Known: {string.Join(", ", known)}."
            : parts.Length > 1 && SettingValues.Number(1).FindError(parts[1]) is { } complaint ? $"the seconds: {complaint}"
            : parts.Length > 2 && parts[2] is not ("duel" or "script") || parts.Length > 3 ? "the third word is duel or script."
            : null;
    }

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        var parts = Switches.BossFight.Word.Split(',', StringSplitOptions.TrimEntries);
        var variant = parts[0];
        var seconds = parts.Length > 1 && float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out var requested)
            ? requested
            : 60;
        var mode = parts.Length > 2 ? parts[2] : "";
        driver.LogEvent($"bossfight: {variant} for {seconds:0}s");
        StageKit.Prepare(driver);
        yield return Wait.Seconds(.5f);
        driver.Report.EndReason = "bossfight done";
        if (variant == "types")
        {
            yield return Wait.For(ShowTypes(driver));
            yield break;
        }
        // A duel needs a boss who can die.
        var final = GreatBosses.ContainsKey(variant) && (variant != "elder" || mode == "duel");
        var giant = Raise(variant, final, body => StageKit.SpawnFoe(driver, body, 7));
        yield return Wait.For(
            mode == "duel" && final ? Duel(driver, giant, variant, seconds)
            : variant == "pkharmat" ? ShowSmith(driver, giant, seconds)
            : mode == "script" && !final ? Provoke(driver, giant)
            : Watch(driver, giant, variant, seconds));
    }

    /// <param name="final">Whether he is as strong as at the end of a map. Otherwise he can't die.</param>
    /// <param name="spawn">Puts his body where he is to fight.</param>
    public static UlmarGiant Raise(string variant, bool final, Func<Template, SceneObject> spawn)
    {
        final &= GreatBosses.ContainsKey(variant);
        var great = UltimateBoss.ById(variant);
        var giant = spawn(great?.Body ?? FighterTemplates.Giant).Get<UlmarGiant>()!;
        if (final) giant.Configure(GreatBosses[variant].Health, GreatBosses[variant].Damage, GreatBossSpeed);
        else giant.Configure(GiantHealth, GiantDamage, GiantSpeed);
        giant.ApplyAffix(UlmarAffix.Warlord);
        if (variant == "oneeyed") giant.MakeOneEyed();
        if (variant == "elder" || final) giant.MakeElder();
        if (final) giant.MakeFinal();
        great?.TransformGiant(giant);
        if (!final) giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(Undying, Undying);
        return giant;
    }

    private static IEnumerator<Wait> Duel(RunDriver driver, UlmarGiant giant, string variant, float seconds)
    {
        var (hero, bossHealth) = (driver.Hero, giant.Get<HealthComponent>()!);
        var health = hero.Health!;
        health.SetCurrentAndMaxHealth(HeroHealth, HeroHealth);
        TestGrants.GiveBoons(driver, hero);
        hero.CommandSource = new BotCommandSource(hero, seekChests: false, BotProfile.Skilled);
        driver.LogEvent(
            $"BOSS DUEL {variant}: boss {bossHealth.MaxHealth:0} hp, hero {health.CurrentHealth:0}/{health.MaxHealth:0}, "
            + $"boons {string.Join(",", BoonInventory.For(hero.Owner).Summarize())}");
        var (start, lowestHealth) = (Clock.Now, health.CurrentHealth);
        while (Clock.Now - start < seconds && bossHealth != null && !bossHealth.IsDead && !health.IsDead)
        {
            lowestHealth = MathF.Min(lowestHealth, health.CurrentHealth);
            yield return Wait.Frame;
        }
        if (health.IsDead) lowestHealth = 0;
        var bossHealthLeft = bossHealth == null || bossHealth.IsDead ? 0 : bossHealth.CurrentHealth;
        var smith = giant != null ? giant.Get<PkharmatBoss>() : null;
        driver.LogEvent(
            $"BOSS DUEL {variant}: {(bossHealthLeft <= 0 ? "WON" : health.IsDead ? "LOST" : "TIMEOUT")} after {Clock.Now - start:0.0}s, "
            + $"hero min hp {lowestHealth:0}/{health.MaxHealth:0} ({lowestHealth / MathF.Max(1, health.MaxHealth):P0}), "
            + $"boss hp left {bossHealthLeft:0} ({(bossHealth != null ? bossHealthLeft / bossHealth.MaxHealth : 0):P0})"
            + $"{(smith != null ? $", phase {smith.Phase}" : "")}");
    }

    /// <summary>Photographs a plain giant from the front and a hurler from behind, in one picture.</summary>
    private static IEnumerator<Wait> ShowTypes(RunDriver driver)
    {
        StageKit.Place(driver.Hero, StageKit.FoeHeroMark, -Vector3.UnitX);
        yield return Wait.Seconds(.3f);
        var view = Camera.Main!.Transform;
        var ahead = Ground.Flat(view.Forward).Unit();
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        foreach (var (side, facing) in new[] { (-1, .4f * right - ahead), (1, ahead + .7f * right) })
        {
            var place = driver.Hero.Transform.Position + 6 * ahead + 2.4f * side * right;
            var giant = FighterTemplates.Giant.Spawn(place, Rotations.Look(facing)).Get<UlmarGiant>()!;
            if (side > 0) giant.ApplyAffix(UlmarAffix.Hurler);
            giant.Configure(GiantHealth, GiantDamage, GiantSpeed);
            giant.Enabled = false;
        }
        yield return Wait.Seconds(1.2f);
        driver.Pictures.Shoot("giant_types");
        yield return Wait.Seconds(.3f);
    }
}
