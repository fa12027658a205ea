namespace Engine.Canvas;

/// <summary>How much of a picture is shown, and from where.</summary>
public enum ImageFill
{
    Whole, FromLeft, WithTheClock, AgainstTheClock,
}
