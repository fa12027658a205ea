namespace Engine.Canvas;

/// <summary>Ways to cut an <see cref="Image"/> of which only a part is shown.</summary>
public enum ImageFill
{
    Whole, FromLeft, WithTheClock, AgainstTheClock,
}
