namespace Varrow.Interface;

/// <summary>What others wrote, such as their names, so that it can only be read.</summary>
public static class PlainText
{
    /// <summary>One line without signs that would break or bend it.</summary>
    public static string Line(string? text) =>
        string.IsNullOrEmpty(text) ? "" : string.Create(text.Length, text, static (line, said) =>
        {
            // Whoever calls himself "<size=999>W" would else cover his rival's whole screen.
            for (var i = 0; i < said.Length; i++)
                line[i] = said[i] switch { '<' => '‹', '>' => '›', var sign => IsPlain(sign) ? sign : ' ' };
        });

    private static bool IsPlain(char sign) => char.GetUnicodeCategory(sign) is not (
        System.Globalization.UnicodeCategory.Control or System.Globalization.UnicodeCategory.Format
        or System.Globalization.UnicodeCategory.LineSeparator or System.Globalization.UnicodeCategory.ParagraphSeparator);
}
