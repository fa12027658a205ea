namespace Engine.Graphics;

/// <summary>Content of a camera's picture where nothing stands.</summary>
public enum ClearMode
{
    Sky,
    Colour,

    /// <summary>The picture that is there already, in which nothing hides what is drawn now.</summary>
    DepthOnly,
    Nothing,
}
