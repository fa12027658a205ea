namespace Varrow.Interface;

/// <summary>How a language is written down in preferences and catalogues, and what those who speak it call it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SpokenAttribute(string code, string name) : Attribute
{
    public string Code => code;

    public string Name => name;
}
