namespace Roguelike.Hud;

/// <summary>Points of a parent to which its parts are attached.</summary>
internal static class Anchors
{
    public static readonly Vector2 Centre = new(.5f), Top = new(.5f, 1), Bottom = new(.5f, 0), TopLeft = new(0, 1), TopRight = new(1, 1),
        BottomLeft = new(0, 0), BottomRight = new(1, 0), LeftMiddle = new(0, .5f), RightMiddle = new(1, .5f);
}
