namespace Varrow.Interface;

/// <summary>The purpose of a text, which decides its font, material and spacing.</summary>
public enum TextRole
{
    Heading, Caption, Emphasis, Body, Small,

    /// <summary>As bold as <see cref="Emphasis"/>, but takes only three quarters of its width.</summary>
    Narrow,

    /// <summary>Text over the game's picture, without a plate but with a dark rim.</summary>
    World,
}
