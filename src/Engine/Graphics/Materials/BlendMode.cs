namespace Engine.Graphics;

/// <summary>How a pixel joins what is already in the picture.</summary>
public enum BlendMode
{
    /// <summary>Replaces it and hides what lies behind.</summary>
    Solid,

    /// <summary>Covers it as far as its alpha says.</summary>
    Alpha,

    /// <summary>The same, with alpha already multiplied into the colour.</summary>
    Premultiplied,

    /// <summary>Is added, times its alpha.</summary>
    Additive,

    /// <summary>Darkens it.</summary>
    Multiply,

    /// <summary>Is added with all four numbers, for pictures that are no pictures but sums.</summary>
    Sum,
}
