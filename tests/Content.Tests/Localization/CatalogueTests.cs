using System.Text.Json;
using System.Text.RegularExpressions;
using Content.Localization;
using Content.Tests.Skin;
using Engine.Input;

namespace Content.Tests.Localization;

public sealed partial class CatalogueTests
{
    private static readonly Entry[] Texts = [.. Catalogues.Names.SelectMany(Read)];

    [Fact]
    public void Every_text_stands_once_and_has_its_Russian()
    {
        HashSet<string> known = [];
        foreach (var entry in Texts)
        {
            Assert.False(string.IsNullOrWhiteSpace(entry.En));
            Assert.True(known.Add(entry.En), $"\"{entry.En}\" stands there twice.");
            Assert.False(string.IsNullOrWhiteSpace(entry.Ru), $"\"{entry.En}\" has no Russian.");
        }
        Assert.NotEmpty(known);
    }

    [Fact]
    public void Translations_carry_over_every_value_of_their_text()
    {
        foreach (var entry in Texts)
        {
            string[] values = Values(entry.Template ? entry.En : "");
            foreach (var text in new[] { entry.Ru, entry.Ce })
                if (text.Length > 0) Assert.True(values.SequenceEqual(Values(text)), $"\"{entry.En}\" and \"{text}\" have other values.");
            foreach (var number in entry.NumericArguments.Concat(entry.TranslateArguments))
                Assert.True(values.Contains($"{{{number}}}"), $"\"{entry.En}\" has no value {number}.");
        }
    }

    [Fact]
    public void Both_weights_of_the_typeface_can_write_every_word()
    {
        // Some pads have signs in place of letters.
        var letters = Texts.SelectMany(entry => entry.En + entry.Ru + entry.Ce).Select(KeyCaps.OfPad).Concat("✕○□△").Except("\n").ToArray();
        foreach (var font in new[] { Interface.Skin.Regular, Interface.Skin.SemiBold })
            Assert.DoesNotContain(letters, letter => !font.Has(letter));
    }

    private static string[] Values(string text) =>
        [.. Placeholder().Matches(text).Select(match => match.Value).Distinct().Order()];

    private static Entry[] Read(string name) =>
        JsonSerializer.Deserialize<Dictionary<string, Entry[]>>(Catalogues.Read(name)!, JsonSerializerOptions.Web)!["entries"];

    [GeneratedRegex(@"\{\d+\}")]
    private static partial Regex Placeholder();

    private sealed record Entry(string En, string Ru = "", string Ce = "", bool Template = false)
    {
        public int[] TranslateArguments { get; init; } = [];

        public int[] NumericArguments { get; init; } = [];
    }
}
