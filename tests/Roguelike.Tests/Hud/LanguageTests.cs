using Engine.Canvas;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Run;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

public sealed class LanguageTests
{
    [Fact]
    public void A_language_chosen_on_the_title_reaches_every_text_and_leaves_numbers_alone()
    {
        using Page page = new();
        UiLocalization.Select(UiLanguage.Chechen);
        page.Run.StartRun();
        page.Hero.Health!.SetCurrentAndMaxHealth(84, 140);
        page.Pass(2);
        var value = page.Text("Value");
        page.Run.Pause();
        UiLocalization.Select(UiLanguage.Russian);
        Assert.Equal(("84 / 140", "84 / 140"), (value, page.Text("Value")));
        Assert.Equal(("ПАУЗА", "ВОЛНА 1"), (page.Text("Paused"), page.Text("Wave")));
        UiLocalization.Select(UiLanguage.English);
        Assert.Equal("dodge", page.Text("Does_Space"));
    }

    /// <summary>The English texts of a new row stand in it, but their translations lie in another file.</summary>
    [Fact]
    public void Every_boon_class_deed_and_difficulty_is_translated()
    {
        var boons = BoonCatalog.All.SelectMany(static boon => Enumerable.Range(1, boon.MaxStacks).Select(boon.EffectOf)
            .Concat([boon.Name, boon.Cost, boon.StackEffect]));
        var classes = Enum.GetValues<HeroClass>().Select(HeroClasses.Of).SelectMany(static traits => new[] { traits.Name, traits.Note });
        var tiers = Enumerable.Range(RunDifficulty.Min, RunDifficulty.Max).SelectMany(static tier =>
            new[] { RunDifficulty.Name(tier), RunDifficulty.MetalName(tier), RunDifficulty.Note(tier) });
        var deeds = DeedCatalog.All.SelectMany(static deed => new[] { deed.Name, deed.Rule, deed.Class is { } only ? $"{only} only" : "" })
            .Concat(ValorGifts.All.SelectMany(static gift => new[] { gift.Name, gift.Effect }));
        string[] texts = [.. boons.Concat(classes).Concat(tiers).Concat(deeds).Where(static text => text.Length > 0)];
        List<string> missing = [];
        foreach (var language in Enum.GetValues<UiLanguage>().Except([UiLanguage.English]))
        {
            UiLocalization.Select(language);
            missing.AddRange(texts.Where(static text => UiLocalization.Text(text) == text).Select(text => $"{language}: {text}"));
        }
        UiLocalization.Select(UiLanguage.English);
        Assert.Empty(missing);
    }

    /// <summary>The label once showed a word, which must not come back in another language. Nor is a name translated that is a word as well.</summary>
    [Fact]
    public void A_name_survives_a_change_of_language()
    {
        using Page page = new();
        var label = page.Hud.CanvasRect.Label("Name", "DONE", TextRole.Body, 20);
        LocalizedText.SetLiteral(label, "MAP");
        UiLocalization.Select(UiLanguage.Russian);
        Assert.Equal("MAP", label.Text);
        LocalizedText.Set(label, "DONE");
        Assert.Equal("ГОТОВО", label.Text);
    }

    [Theory]
    [InlineData(UiLanguage.English, "0.6", "12.5k")]
    [InlineData(UiLanguage.Russian, "0,6", "12,5k")]
    public void Cooldowns_and_great_damage_have_the_decimal_sign_of_the_language(UiLanguage language, string cooldown, string damage)
    {
        using Page page = new(language: language);
        page.Run.StartRun();
        page.Pass(2);
        var slot = page.Hud.Owner.GetAllInChildren<AbilitySlotView>().First();
        slot.Show("Whirlwind", 1, .6f, 8);
        var shown = slot.Owner.GetAllInChildren<Label>().First(static label => label.Name == "Centre").Text;
        Assert.Equal((cooldown, damage), (shown, CoopStatsView.Compact(12500)));
    }
}
