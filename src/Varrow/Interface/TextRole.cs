namespace Varrow.Interface;

/// <summary>What a text is for; it decides its font, its material and its spacing.</summary>
public enum TextRole
{
    Heading, Caption, Emphasis, Body, Small,
}
