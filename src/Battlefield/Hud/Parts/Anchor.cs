namespace Battlefield.Hud;

/// <summary>Points of a rectangle, as shares of its size.</summary>
internal static class Anchor
{
    public static readonly Vector2 Middle = new(.5f), Left = new(0, .5f), Right = new(1, .5f), Top = new(.5f, 1), Bottom = new(.5f, 0);
}
