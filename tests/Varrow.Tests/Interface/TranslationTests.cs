using Varrow.Interface;

namespace Varrow.Tests.Interface;

public sealed class TranslationTests
{
    private static readonly TranslationCatalog Catalogue = new(
    [
        new() { En = "WAVE {0}", Translations = { ["ru"] = "ВОЛНА {0}" }, Template = true, NumericArguments = [0] },
        new() { En = "{0} x{1}", Translations = { ["ru"] = "{1} раза: {0}" }, Template = true, TranslateArguments = [0], NumericArguments = [1] },
        new() { En = "{0} and {0}", Translations = { ["ru"] = "дважды {0}" }, Template = true },
        new() { En = "Whetstone", Translations = { ["ru"] = "Точило" } },
        new() { En = "WAVE 7", Translations = { ["ru"] = "СЕДЬМАЯ" } },
        new() { En = "{0} foes", Translations = { ["ru"] = "{0:враг|врага|врагов}: {0}" }, Template = true, NumericArguments = [0] },
        new() { En = "untold" },
    ]);

    [Theory]
    [InlineData("Whetstone", "Точило")]
    [InlineData(" Whetstone  ", " Точило  ")]
    [InlineData("WAVE 12", "ВОЛНА 12")]
    [InlineData("WAVE 1,5", "ВОЛНА 1,5")]
    [InlineData("WAVE -1", "WAVE -1")]
    [InlineData("WAVE 7", "СЕДЬМАЯ")]
    [InlineData("WAVE {0}", "ВОЛНА {0}")]
    [InlineData("Whetstone x3", "3 раза: Точило")]
    [InlineData("stone and stone", "дважды stone")]
    [InlineData("stone and wood", "stone and wood")]
    [InlineData("<b>Whetstone</b>\nWAVE 2  •  unknown", "<b>Точило</b>\nВОЛНА 2  •  unknown")]
    [InlineData("21 foes", "враг: 21")]
    [InlineData("1.5 foes", "врага: 1,5")]
    [InlineData("12 foes", "врагов: 12")]
    [InlineData("111 foes", "врагов: 111")]
    [InlineData("untold", "untold")]
    [InlineData("   ", "   ")]
    [InlineData(null, "")]
    public void Texts_are_found_whole_by_template_or_in_pieces(string? english, string expected) =>
        Assert.Equal(expected, Catalogue.Translate(english));

    /// <summary>The first template that matches wins, so none may stand before a more specific one.</summary>
    [Fact]
    public void No_template_of_the_games_hides_another()
    {
        TranslationCatalog russian = new(UiLocalization.Entries);
        foreach (var entry in UiLocalization.Entries.Where(static entry => entry.Template))
            Assert.Equal(new TranslationCatalog([entry]).Translate(Filled(entry.En)), russian.Translate(Filled(entry.En)));

        static string Filled(string template) => template.Replace("{0}", "41").Replace("{1}", "57").Replace("{2}", "63").Replace("{3}", "78");
    }

    /// <summary>Players would read what has no translation in English.</summary>
    [Theory, Each<UiLanguage>]
    public void Every_text_of_the_games_has_a_translation(UiLanguage language) => Assert.Empty(UiLocalization.Entries
        .Where(entry => language != UiLanguage.English && entry.In(language.Code()).Length == 0).Select(static entry => entry.En));

    [Fact]
    public void A_catalogue_refuses_rows_without_a_source_and_doubles()
    {
        Assert.Equal("A translation must have an English source.", Refusal([new() { En = " ", Translations = { ["ru"] = "а" } }]));
        Assert.Equal("Duplicate translation: one", Refusal([new() { En = "one" }, new() { En = "one" }]));
        Assert.Equal("A translation can't be read: one",
            Refusal(TranslationCatalog.File.Read("""{ "entries": [{ "en": "one", "ru": "\ud800" }] }""").Entries));

        static string Refusal(TranslationCatalog.Entry[] rows) =>
            Assert.Throws<ArgumentException>(() => new TranslationCatalog(rows)).Message;
    }

    [Theory]
    [InlineData("{}")]
    [InlineData("""{ "entries": [] }""")]
    public void A_file_without_entries_is_refused(string file) =>
        Assert.Throws<InvalidDataException>(() => TranslationCatalog.File.Read(file));

    [Theory]
    [InlineData("", true, UiLanguage.Russian)]
    [InlineData("en", true, UiLanguage.English)]
    [InlineData("ce", false, UiLanguage.Chechen)]
    [InlineData("ru", false, UiLanguage.Russian)]
    [InlineData("xx", false, UiLanguage.English)]
    public void The_players_chosen_language_overrides_that_of_his_device(string saved, bool russianSystem, UiLanguage expected) =>
        Assert.Equal(expected, UiLocalization.ResolveLanguage(saved, russianSystem));
}
