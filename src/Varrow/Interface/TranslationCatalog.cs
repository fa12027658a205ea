using System.Globalization;
using System.Text;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Varrow.Interface;

/// <summary>
/// Translates English texts into one other language: first whole texts, then texts with numbered placeholders such as {0}, then the
/// pieces between tags, line breaks and bullets. Unknown texts stay English.
/// </summary>
public sealed partial class TranslationCatalog
{
    private const int DeepestNesting = 9;

    private static readonly TimeSpan Timeout = TimeSpan.FromMilliseconds(50);

    private readonly Dictionary<string, string> exact = new(StringComparer.Ordinal);
    private readonly List<(Entry Entry, string Translation, Regex Pattern)> rules = [];
    private readonly UiLanguage language;

    /// <param name="language">The language to translate into.</param>
    /// <exception cref="ArgumentException">
    /// An entry has no English text, the same one as another entry, or a translation that isn't text.
    /// </exception>
    public TranslationCatalog(IEnumerable<Entry> entries, UiLanguage language = UiLanguage.Russian)
    {
        this.language = language;
        foreach (var entry in entries)
        {
            if (string.IsNullOrWhiteSpace(entry.En)) throw new ArgumentException("A translation must have an English source.");
            var translated = entry.In(language.Code());
            if (string.IsNullOrWhiteSpace(translated)) translated = entry.En;
            if (!exact.TryAdd(entry.En, translated)) throw new ArgumentException($"Duplicate translation: {entry.En}");
            if (entry.Template) rules.Add((entry, translated, PatternOf(entry)));
        }
    }

    /// <summary>Returns the translation, or the English text where there is none.</summary>
    /// <param name="depth">How many texts this one is a part of, so that the search always ends.</param>
    public string Translate(string? source, int depth = 0)
    {
        if (string.IsNullOrEmpty(source)) return "";
        if (depth >= DeepestNesting) return source;
        if (exact.TryGetValue(source, out var known)) return known;
        var core = source.Trim();
        if (core.Length > 0 && core.Length < source.Length)
        {
            var start = source.IndexOf(core, StringComparison.Ordinal);
            return source[..start] + Translate(core, depth + 1) + source[(start + core.Length)..];
        }
        foreach (var (entry, translation, pattern) in rules)
            if (TryMatch(pattern, source) is { } match) return Fill(entry, translation, match, depth);
        var pieces = Markup().Split(source);
        if (pieces.Length <= 1) return source;
        for (var i = 0; i < pieces.Length; i += 2) pieces[i] = Translate(pieces[i], depth + 1);
        return string.Concat(pieces);
    }

    private static Match? TryMatch(Regex pattern, string source)
    {
        // A busy machine may stall in the middle of a match, so a match that timed out is tried again.
        for (var tries = 0; tries < 3; tries++)
        {
            try
            {
                return pattern.Match(source) is { Success: true } match ? match : null;
            }
            catch (RegexMatchTimeoutException)
            {
                // A text that times out every time stays as it is.
            }
        }
        return null;
    }

    private static Regex PatternOf(Entry entry)
    {
        StringBuilder pattern = new(@"\A");
        HashSet<string> seen = [];
        var end = 0;
        foreach (var placeholder in Placeholder().Matches(entry.En).Cast<Match>())
        {
            var digits = placeholder.Groups[1].Value;
            pattern.Append(Regex.Escape(entry.En[end..placeholder.Index]));
            if (!seen.Add(digits)) pattern.Append($@"\k<p{digits}>");
            else
            {
                var isNumber = entry.NumericArguments.Contains(int.Parse(digits, CultureInfo.InvariantCulture));
                pattern.Append($"(?<p{digits}>{(isNumber ? "[0-9]+(?:[.,][0-9]+)?" : @"[^<>\r\n]+?")})");
            }
            end = placeholder.Index + placeholder.Length;
        }
        pattern.Append(Regex.Escape(entry.En[end..])).Append(@"\z");
        return new(pattern.ToString(), RegexOptions.Singleline | RegexOptions.CultureInvariant, Timeout);
    }

    private string Fill(Entry entry, string translation, Match match, int depth) =>
        Placeholder().Replace(translation, placeholder =>
        {
            var number = int.Parse(placeholder.Groups[1].Value, CultureInfo.InvariantCulture);
            var captured = match.Groups[$"p{number}"].Value;
            if (placeholder.Groups[2].Success) return CountedWord(captured, placeholder.Groups[2].Value.Split('|'));
            if (entry.NumericArguments.Contains(number)) return captured.Replace(".", language.Numbers().NumberDecimalSeparator);
            return entry.TranslateArguments.Contains(number) ? Translate(captured, depth + 1) : captured;
        });

    /// <param name="forms">Forms of the word after 1, 2 and 5.</param>
    private string CountedWord(string number, string[] forms)
    {
        // Fractions take the same form as 2.
        return forms[language.FormAfter(int.TryParse(number, CultureInfo.InvariantCulture, out var whole) ? whole : 2)];
    }

    /// <summary>Matches a placeholder. {0} is a value; {0:wave|waves|many waves} is the one of three forms that this number asks for.</summary>
    [GeneratedRegex(@"\{(\d+)(?::([^|{}]+\|[^|{}]+\|[^|{}]+))?\}")]
    private static partial Regex Placeholder();

    [GeneratedRegex(@"(<[^>]+>|\n|  •  )")]
    private static partial Regex Markup();

    /// <summary>One text in all languages.</summary>
    public sealed class Entry
    {
        public string En { get; init; } = "";

        /// <summary>Translations by the codes of their languages.</summary>
        [JsonExtensionData]
        public Dictionary<string, object> Translations { get; set; } = [];

        /// <summary>Whether the text has numbered placeholders.</summary>
        public bool Template { get; init; }

        /// <summary>Placeholders whose own text is translated as well.</summary>
        public int[] TranslateArguments { get; init; } = [];

        /// <summary>Placeholders that only match numbers.</summary>
        public int[] NumericArguments { get; init; } = [];

        /// <summary>Returns the text in another language; empty where there is no translation yet.</summary>
        /// <exception cref="ArgumentException">The translation contains half of a two-part character.</exception>
        public string In(string language)
        {
            try
            {
                return Translations.TryGetValue(language, out var text) ? $"{text}" : "";
            }
            catch (InvalidOperationException error)
            {
                throw new ArgumentException($"A translation can't be read: {En}", error);
            }
        }
    }

    /// <summary>The content of a catalogue file.</summary>
    public sealed class File
    {
        public Entry[] Entries { get; init; } = [];

        /// <exception cref="InvalidDataException">The file has no entries, so every text would silently stay English.</exception>
        public static File Read(string text) => Json.Read<File>(text) is { Entries.Length: > 0 } read
            ? read : throw new InvalidDataException("A translation catalogue has no entries.");
    }
}
