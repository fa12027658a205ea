namespace Engine.Graphics;

/// <summary>What a camera finds where nothing stands.</summary>
public enum ClearMode
{
    Sky,
    Colour,

    /// <summary>What is there already, but nothing of it hides what comes.</summary>
    DepthOnly,
    Nothing,
}
