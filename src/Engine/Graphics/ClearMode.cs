namespace Engine.Graphics;

/// <summary>Content of a camera's picture where nothing stands.</summary>
public enum ClearMode
{
    Sky,
    Colour,
}
