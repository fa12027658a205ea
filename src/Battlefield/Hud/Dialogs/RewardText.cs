using System.Text.RegularExpressions;

namespace Battlefield.Hud;

/// <summary>Turns a reward's plain text into what its card says: a small heading and, below it, what the player gets.</summary>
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

    [GeneratedRegex("</?color(=[^>]*)?>", RegexOptions.IgnoreCase)]
    private static partial Regex ColourTag();
}
