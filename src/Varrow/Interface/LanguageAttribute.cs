namespace Varrow.Interface;

/// <summary>A language's code in preferences and catalogues, and its name in the language itself.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LanguageAttribute(string code, string name) : Attribute
{
    public string Code => code;

    public string Name => name;
}
