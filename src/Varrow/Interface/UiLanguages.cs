using System.Reflection;

namespace Varrow.Interface;

/// <summary>The codes and names of all languages.</summary>
public static class UiLanguages
{
    public static readonly IReadOnlyList<UiLanguage> All = Enum.GetValues<UiLanguage>();

    private static readonly LanguageAttribute[] Rows =
        [.. All.Select(static language => typeof(UiLanguage).GetField($"{language}")!.GetCustomAttribute<LanguageAttribute>()!)];

    public static string Code(this UiLanguage language) => Rows[(int)language].Code;

    /// <summary>Returns the language's name in the language itself.</summary>
    public static string NativeName(this UiLanguage language) => Rows[(int)language].Name;

    /// <summary>Returns the language with this code, or null.</summary>
    public static UiLanguage? WithCode(string code)
    {
        var row = Array.FindIndex(Rows, row => row.Code == code);
        return row < 0 ? null : (UiLanguage)row;
    }
}
