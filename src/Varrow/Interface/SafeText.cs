namespace Varrow.Interface;

/// <summary>Makes text that other players wrote, such as their names, safe to show.</summary>
public static class SafeText
{
    /// <summary>Returns the text as one line, without characters that would change how it is laid out.</summary>
    public static string Line(string? text) =>
        string.IsNullOrEmpty(text) ? "" : string.Create(text.Length, text, static (line, source) =>
        {
            // A player called "<size=999>W" would otherwise cover his rival's whole screen.
            for (var i = 0; i < source.Length; i++)
                line[i] = source[i] switch { '<' => '‹', '>' => '›', var character => IsPlain(character) ? character : ' ' };
        });

    private static bool IsPlain(char character) => char.GetUnicodeCategory(character) is not (
        System.Globalization.UnicodeCategory.Control or System.Globalization.UnicodeCategory.Format
        or System.Globalization.UnicodeCategory.LineSeparator or System.Globalization.UnicodeCategory.ParagraphSeparator);
}
