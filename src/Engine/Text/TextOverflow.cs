namespace Engine.Text;

/// <summary>What becomes of text that its box can't hold.</summary>
public enum TextOverflow
{
    /// <summary>It stands out of the box.</summary>
    Show,

    /// <summary>It ends where the box does.</summary>
    Truncate,

    /// <summary>It ends with three dots inside the box.</summary>
    Ellipsis,
}
