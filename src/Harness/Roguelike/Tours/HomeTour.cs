using System.Numerics;
using Engine.Canvas;

namespace Harness.Roguelike;

/// <summary>
/// Ends a run, goes home, photographs everything there, and buys some of it with the buttons that a player presses. The purchases must
/// be in the saved record.
/// </summary>
internal sealed class HomeTour(RunDriver driver)
{
    private const int StartingStones = 120, StonesForTower = 10_000;

    private static readonly (string Deed, int Amount, int Level)[] SampleDeeds =
        [("one_eyed", 1, 4), ("untouched", 1, 2), ("dancer", 1, 1), ("through_crowd", 1, 3), ("thrall_breaker", 312, 2), ("three_ulmars", 5, 3)];

    private RoguelikeHUD hud = null!;

    private static MetaSave Save => MetaSave.Current;

    /// <summary>The record as it is saved for the next start.</summary>
    private static MetaSave Stored => MetaSave.FromJson(Preferences.GetString(MetaSave.Key));

    /// <summary>Returns what is wrong with the text that asks for a village, or null if it is right.</summary>
    public static string? FindError(string text)
    {
        if (text.Trim().ToLowerInvariant() is "none" or "mid" or "strong") return null;
        try
        {
            return text.Trim().StartsWith('{') && Json.Read<MetaSave>(text) is not null ? null : "this is no village.";
        }
        catch (System.Text.Json.JsonException error)
        {
            return $"this is no record of a village. {error.Message}";
        }
    }

    /// <summary>Lets a run begin with another village, if META asks for it: none, mid, strong, or a whole record.</summary>
    public static void ChooseVillage(RunDriver driver)
    {
        if (Switches.MetaReset.On)
        {
            Preferences.Delete(MetaSave.Key);
            MetaSave.Replace(new());
            driver.LogEvent("meta: harness aul reset");
        }
        var preset = Switches.Meta.Text.Trim();
        if (preset.Length == 0) return;
        MetaSave.Replace(preset.ToLowerInvariant() switch
        {
            "none" => new(),
            "mid" => MetaSave.Half(),
            "strong" => MetaSave.Maxed(),
            _ => MetaSave.FromJson(preset),
        });
        driver.LogEvent($"meta preset {(preset.StartsWith('{') ? "json" : preset)}: {Save.Describe()}");
    }

    public IEnumerator<Wait> Play()
    {
        driver.Pictures.DrawsAll = false;
        if (Save.Stones < StartingStones)
        {
            Save.Stones = StartingStones;
            MetaSave.Persist();
        }
        yield return Wait.For(ReturnHome());
        yield return Wait.For(Shoot("home", 2));
        yield return Wait.For(MoveFocus());
        foreach (var building in Enum.GetValues<MetaBuilding>())
        {
            hud.Home.SelectBuilding(building);
            yield return Wait.For(Shoot($"home-{building.ToString().ToLowerInvariant()}", 2));
        }
        yield return Wait.For(CountKinsmen());
        yield return Wait.For(BuildTower());
        yield return Wait.For(ShowDeeds());
        driver.Controller!.CloseHome();
        yield return Wait.For(Shoot("home-back-to-title", 1));
        driver.Report.EndReason = "home tour";
    }

    private IEnumerator<Wait> Shoot(string label, float delaySeconds)
    {
        yield return Wait.Seconds(delaySeconds);
        yield return Wait.For(driver.Interface.Shoot(label));
    }

    private IEnumerator<Wait> ReturnHome()
    {
        driver.Controller!.TriggerGameOver();
        yield return Wait.For(Shoot("home-gameover", 1));
        driver.Controller!.ReturnHome();
        yield return Wait.Frame;
        while (!driver.IsReady()) yield return Wait.Frame;
        var game = driver.Controller!;
        yield return Wait.Seconds(1);
        driver.LogEvent($"home tour: after the reload the run state is {game.State}");
        yield return Wait.For(driver.Interface.Layout(game.State, " after return"));
        yield return Wait.For(driver.Interface.Shoot("home-after-return"));
        game.OnStateChanged += state => driver.Run(driver.Interface.Layout(state));
        game.CloseHome();
        yield return Wait.Seconds(.5f);
        hud = Find.First<RoguelikeHUD>()!;
        game.OpenHome();
    }

    /// <summary>Moves through the panel as with a gamepad, and buys something with its button, unless the tower is built out.</summary>
    private IEnumerator<Wait> MoveFocus()
    {
        var first = Focused();
        Focus.Move(-Vector2.UnitY);
        yield return Wait.Frame;
        var second = Focused();
        Focus.Move(Vector2.UnitY);
        yield return Wait.Frame;
        var third = Focused();
        driver.LogEvent(
            $"home focus: starts on {first}, down -> {second}, up -> {third} -> "
            + Verdicts.Of(first != "none" && second != first && third == first));
        yield return Wait.For(Shoot("home-focus", .5f));
        var stonesBefore = Save.Stones;
        var isForSale = MetaCatalog.Of(MetaBuilding.Tower).Any(static line => Save.Level(line.Id) < line.MaxLevel);
        Focus.Submit();
        yield return Wait.Seconds(1);
        driver.LogEvent(
            $"home focus: submit on {third} -> stones {stonesBefore} -> {Save.Stones}, saved {Stored.Stones} -> "
            + Verdicts.Of(Save.Stones < stonesBefore == isForSale && Stored.Stones == Save.Stones));
        yield return Wait.For(driver.Interface.Shoot("home-focus-built"));

        static string Focused() => Focus.Selected is var selected && selected != null ? $"{selected.Transform.Parent!.Name}/{selected.Name}" : "none";
    }

    private IEnumerator<Wait> CountKinsmen()
    {
        hud.Home.SelectBuilding(MetaBuilding.Tower);
        hud.Home.KinsmenArrow(more: false).Click();
        yield return Wait.For(Shoot("home-kinsmen-fewer", 1));
        var fewer = Stored.Kinsmen;
        hud.Home.KinsmenArrow(more: true).Click();
        yield return Wait.Frame;
        driver.LogEvent($"home kinsmen: fewer -> {fewer} saved, more -> {Save.Kinsmen} of {Save.KinsmenMax} (choice {Save.KinsmenTaken})");
        var level = Save.Level(MetaCatalog.Storage);
        Buy(MetaCatalog.Storage);
        yield return Wait.Seconds(1.5f);
        driver.LogEvent($"home tour: storeroom {level} -> {Save.Level(MetaCatalog.Storage)}, stones {Save.Stones}");
        yield return Wait.For(driver.Interface.Shoot("home-built"));
    }

    /// <summary>Buys all that the tower has, and photographs it each time it has grown.</summary>
    private IEnumerator<Wait> BuildTower()
    {
        Save.Stones += StonesForTower;
        var tier = MetaCatalog.TowerTier(Save);
        foreach (var line in MetaCatalog.Of(MetaBuilding.Tower))
            while (Save.Level(line.Id) is var level && level < line.MaxLevel)
            {
                hud.Home.SelectBuilding(MetaBuilding.Tower);
                Buy(line.Id);
                yield return Wait.Frame;
                if (Save.Level(line.Id) == level) break;
                if (MetaCatalog.TowerTier(Save) == tier) continue;
                tier = MetaCatalog.TowerTier(Save);
                yield return Wait.For(Shoot($"home-tower-tier{tier}", 2.5f));
            }
        driver.LogEvent($"home kinsmen after the tower is built out: {Save.Kinsmen} of {Save.KinsmenMax}");
        yield return Wait.For(driver.Interface.Shoot("home-kinsmen-built"));
    }

    private IEnumerator<Wait> ShowDeeds()
    {
        foreach (var (deed, amount, level) in SampleDeeds) DeedCatalog.Add(Save, deed, amount, level);
        var cost = ValorGifts.ById(ValorGifts.LightFeet)!.Cost;
        Save.Valor = Math.Max(Save.Valor, cost + 30);
        MetaSave.Persist();
        driver.LogEvent($"deeds tour: seeded, valor {Save.Valor}");
        for (var page = 0; page < 4; page++)
        {
            hud.Home.SelectDeeds(0, page);
            yield return Wait.For(Shoot($"home-deeds-p{page + 1}", 1));
        }
        for (var page = 0; page <= Math.Min((ValorGifts.All.Count - 1) / 4, 3); page++)
        {
            hud.Home.SelectDeeds(1, page);
            yield return Wait.For(Shoot($"home-gifts-p{page + 1}", 1));
        }
        hud.Home.SelectDeeds(1, 0);
        yield return Wait.Seconds(.5f);
        var valorBefore = Save.Valor;
        Buy(ValorGifts.LightFeet);
        yield return Wait.Seconds(1);
        var storedSave = Stored;
        driver.LogEvent(
            $"deeds tour: bought light_feet, valor {valorBefore} -> {Save.Valor}, saved {storedSave.Valor} -> "
            + Verdicts.Of(ValorGifts.Has(storedSave, ValorGifts.LightFeet) && storedSave.Valor == valorBefore - cost));
        yield return Wait.For(driver.Interface.Shoot("home-gift-bought"));
        hud.Home.SelectBuilding(MetaBuilding.Tower);
        yield return Wait.For(Shoot("home-back-to-tower", 1));
    }

    private void Buy(string id) => hud.Home.BuyButtonFor(id).OrNull()?.Click();
}
