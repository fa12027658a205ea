namespace Engine.Canvas;

/// <summary>How an <see cref="Image"/> is cut when only a part of it is shown.</summary>
public enum ImageFill
{
    Whole, FromLeft, WithTheClock, AgainstTheClock,
}
