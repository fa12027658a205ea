using System.Globalization;
using System.Text.RegularExpressions;

namespace Battlefield.Hud;

/// <summary>Formats a reward's plain text for its card: a small heading and, below it, what the player gets.</summary>
public static partial class RewardText
{
    public static string Format(string text)
    {
        if (string.IsNullOrWhiteSpace(text)) return "Mystery reward";
        text = ColourTag().Replace(text.Replace("\r", "").Trim(), "").Replace('<', '‹').Replace('>', '›');
        var split = text.AsSpan().IndexOfAny(':', '\n');
        return split <= 0 || split == text.Length - 1
            ? $"<size=34><b>{text}</b></size>"
            : $"<size=24><b>{text[..split].Trim().ToUpperInvariant()}</b></size>\n<size=36>{text[(split + 1)..].Trim()}</size>";
    }

    /// <summary>
    /// Turns the fixed sizes in a formatted text into shares of the text's own size, so that they shrink with it when it is long.
    /// </summary>
    public static string WithRelativeSizes(string card, float size) =>
        FixedSize().Replace(card, tag => string.Create(
            CultureInfo.InvariantCulture, $"<size={int.Parse(tag.Groups[1].ValueSpan, CultureInfo.InvariantCulture) * 100 / size:F0}%>"));

    [GeneratedRegex("<size=([0-9]+)>")]
    private static partial Regex FixedSize();

    [GeneratedRegex("</?color(=[^>]*)?>", RegexOptions.IgnoreCase)]
    private static partial Regex ColourTag();
}
