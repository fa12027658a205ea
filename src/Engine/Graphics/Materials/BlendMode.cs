namespace Engine.Graphics;

/// <summary>Ways to combine a drawn pixel with the picture.</summary>
public enum BlendMode
{
    /// <summary>Replaces the picture, and hides what lies behind.</summary>
    Solid,

    /// <summary>Covers the picture as far as its alpha says.</summary>
    Alpha,

    /// <summary>Covers the picture as <see cref="Alpha"/> does, with alpha already multiplied into the colour.</summary>
    Premultiplied,

    /// <summary>Is added to the picture, times its alpha.</summary>
    Additive,

    /// <summary>Darkens the picture.</summary>
    Multiply,

    /// <summary>Is added with all four numbers, for targets that hold sums instead of a picture.</summary>
    Sum,
}
