namespace Engine.Text;

/// <summary>Ways to treat text that its box can't hold.</summary>
public enum TextOverflow
{
    /// <summary>The text stands out of the box.</summary>
    Show,

    /// <summary>The text ends where the box does.</summary>
    Truncate,

    /// <summary>The text ends with three dots inside the box.</summary>
    Ellipsis,
}
