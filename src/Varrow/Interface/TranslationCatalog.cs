using System.Globalization;
using System.Text;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Varrow.Interface;

/// <summary>
/// Turns English texts into one other language: whole texts first, then texts with numbered places such as {0}, then the pieces
/// between tags, line breaks and bullets. What it doesn't know stays English.
/// </summary>
public sealed partial class TranslationCatalog
{
    private const int DeepestNesting = 9;

    private static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(50);

    private readonly Dictionary<string, string> exact = new(StringComparer.Ordinal);
    private readonly List<(Entry Entry, string Translation, Regex Pattern)> rules = [];

    /// <param name="language">The code of the language to translate into.</param>
    /// <exception cref="ArgumentException">An entry has no English text, one that another has too, or a translation that is no text.</exception>
    public TranslationCatalog(IEnumerable<Entry> entries, string language = "ru")
    {
        foreach (var entry in entries)
        {
            if (string.IsNullOrWhiteSpace(entry.En)) throw new ArgumentException("A translation must have an English source.");
            var translated = entry.In(language);
            translated = string.IsNullOrWhiteSpace(translated) ? entry.En : LineEnd().Replace(translated, "\u00A0");
            if (!exact.TryAdd(entry.En, translated)) throw new ArgumentException($"Duplicate translation: {entry.En}");
            if (entry.Template) rules.Add((entry, translated, PatternOf(entry)));
        }
    }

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
        // Where a busy machine stands still in the middle of a match, the next one comes in time.
        for (var tries = 0; tries < 3; tries++)
        {
            try
            {
                return pattern.Match(source) is { Success: true } match ? match : null;
            }
            catch (RegexMatchTimeoutException)
            {
                // A text that takes so long each time is left as it is.
            }
        }
        return null;
    }

    private static Regex PatternOf(Entry entry)
    {
        StringBuilder pattern = new(@"\A");
        HashSet<string> seen = [];
        var end = 0;
        foreach (var place in Placeholder().Matches(entry.En).Cast<Match>())
        {
            var digits = place.Groups[1].Value;
            pattern.Append(Regex.Escape(entry.En[end..place.Index]));
            if (!seen.Add(digits)) pattern.Append($@"\k<p{digits}>");
            else
            {
                var isNumber = entry.NumericArguments.Contains(int.Parse(digits, CultureInfo.InvariantCulture));
                pattern.Append($"(?<p{digits}>{(isNumber ? "[0-9]+(?:[.,][0-9]+)?" : @"[^<>\r\n]+?")})");
            }
            end = place.Index + place.Length;
        }
        pattern.Append(Regex.Escape(entry.En[end..])).Append(@"\z");
        return new(pattern.ToString(), RegexOptions.Singleline | RegexOptions.CultureInvariant, Patience);
    }

    private string Fill(Entry entry, string translation, Match match, int depth)
    {
        return Placeholder().Replace(translation, place =>
        {
            var number = int.Parse(place.Groups[1].Value, CultureInfo.InvariantCulture);
            var captured = match.Groups[$"p{number}"].Value;
            if (place.Groups[2].Success) return CountedWord(captured, place.Groups[2].Value.Split('|'));
            if (entry.NumericArguments.Contains(number)) return captured.Replace('.', ',');
            return entry.TranslateArguments.Contains(number) ? Translate(captured, depth + 1) : captured;
        });
    }

    /// <param name="forms">As after 1, 2 and 5.</param>
    private static string CountedWord(string number, string[] forms)
    {
        // Fractions take the same word as 2.
        var count = int.TryParse(number, CultureInfo.InvariantCulture, out var whole) ? whole : 2;
        return forms[count % 100 is >= 11 and <= 14 ? 2 : (count % 10) switch { 1 => 0, 2 or 3 or 4 => 1, _ => 2 }];
    }

    /// <summary>A place is {0}; {0:wave|waves|many waves} is one word of three, as that number asks for.</summary>
    [GeneratedRegex(@"\{(\d+)(?::([^|{}]+\|[^|{}]+\|[^|{}]+))?\}")]
    private static partial Regex Placeholder();

    /// <summary>Blanks at which no line should end: after short words, after numbers, before a dash or a sum.</summary>
    [GeneratedRegex(@"(?<=(?<![\p{L}\d{>])\p{L}{1,2}) (?=\S)|(?<=\d) (?=\p{Ll})|(?<=\}) (?=\{\d:|(?:с|мин|ч)\b)|(?<=\S) (?=[—·]|[+−][\d{])")]
    private static partial Regex LineEnd();

    [GeneratedRegex(@"(<[^>]+>|\n|  •  )")]
    private static partial Regex Markup();

    /// <summary>One text in all languages.</summary>
    public sealed class Entry
    {
        public string En { get; init; } = "";

        /// <summary>By the codes of their languages.</summary>
        [JsonExtensionData]
        public Dictionary<string, object> Translations { get; set; } = [];

        /// <summary>It has numbered places for what changes.</summary>
        public bool Template { get; init; }

        /// <summary>Places whose text is translated itself.</summary>
        public int[] TranslateArguments { get; init; } = [];

        /// <summary>Places that only take numbers.</summary>
        public int[] NumericArguments { get; init; } = [];

        /// <summary>The text in another language; empty where nobody has translated it yet.</summary>
        /// <exception cref="ArgumentException">Half a letter stands in it.</exception>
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

    /// <summary>What a catalogue file holds.</summary>
    public sealed class File
    {
        public Entry[] Entries { get; init; } = [];

        /// <exception cref="InvalidDataException">It holds nothing, and everything would silently stay English.</exception>
        public static File Read(string text) => Json.Read<File>(text) is { Entries.Length: > 0 } read
            ? read : throw new InvalidDataException("A translation catalogue has no entries.");
    }
}
