using System.Globalization;

namespace Varrow.Interface;

/// <summary>What tells each language from the others, besides its texts.</summary>
public static class UiLanguages
{
    public static readonly IReadOnlyList<UiLanguage> All = Enum.GetValues<UiLanguage>();

    private static readonly Row[] Rows = [.. All.Select(static language => language switch
    {
        UiLanguage.English => new Row("en", "English", DecimalSign: ".", FormAfter: static count => count == 1 ? 0 : 1),
        UiLanguage.Russian => new("ru", "Русский", ",", FormInRussian),
        UiLanguage.Chechen => new("ce", "Нохчийн", ",", FormInRussian),
    })];

    /// <summary>Returns the language's code in preferences and translation catalogues.</summary>
    public static string Code(this UiLanguage language) => Rows[(int)language].Code;

    /// <summary>Returns the language's name in the language itself.</summary>
    public static string NativeName(this UiLanguage language) => Rows[(int)language].Name;

    /// <summary>Returns how the language writes numbers, such as 1.5 in English and 1,5 in Russian.</summary>
    public static NumberFormatInfo Numbers(this UiLanguage language) => Rows[(int)language].Numbers;

    /// <summary>Returns which of the three forms that a translation gives of a word stands after a number.</summary>
    public static int FormAfter(this UiLanguage language, int count) => Rows[(int)language].FormAfter(count);

    /// <summary>Returns the language with this code, or null.</summary>
    public static UiLanguage? WithCode(string code)
    {
        var row = Array.FindIndex(Rows, row => row.Code == code);
        return row < 0 ? null : (UiLanguage)row;
    }

    private static int FormInRussian(int count) => count % 100 is >= 11 and <= 14 ? 2 : (count % 10) switch { 1 => 0, 2 or 3 or 4 => 1, _ => 2 };

    private sealed record Row(string Code, string Name, string DecimalSign, Func<int, int> FormAfter)
    {
        public NumberFormatInfo Numbers { get; } = new() { NumberDecimalSeparator = DecimalSign };
    }
}
