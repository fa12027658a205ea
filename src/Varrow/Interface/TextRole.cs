namespace Varrow.Interface;

/// <summary>What a text is for; it decides its font, its material and its spacing.</summary>
public enum TextRole
{
    Heading, Caption, Emphasis, Body, Small,

    /// <summary>As heavy as an emphasis on three quarters of its room.</summary>
    Narrow,

    /// <summary>Lies over the picture without a plate and has a dark rim.</summary>
    World,
}
