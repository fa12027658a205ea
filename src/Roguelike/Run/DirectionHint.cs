namespace Roguelike.Run;

/// <summary>Tells a player on which side something lies that he doesn't see.</summary>
internal static class DirectionHint
{
    /// <summary>Degrees to each side that are in view, on a wide screen and on an upright one.</summary>
    private const float InView = 40, InViewUpright = 22;

    /// <summary>Degrees to each side from which on something is behind the player.</summary>
    private const float Behind = 130;

    /// <summary>Returns the side on which something in this direction lies for this machine's player, or null while he looks that way.</summary>
    public static string? Of(Vector3 direction)
    {
        var camera = Camera.Main;
        return camera != null ? Of(camera.Transform.Forward, direction) : null;
    }

    /// <summary>Returns the side for a player who looks in a certain direction, or null while he looks that way.</summary>
    public static string? Of(Vector3 lookDirection, Vector3 direction)
    {
        var angle = Angles.Signed(Ground.Flat(lookDirection), Ground.Flat(direction), Vector3.UnitY);
        if (MathF.Abs(angle) < (Screen.IsPortrait ? InViewUpright : InView)) return null;
        if (MathF.Abs(angle) > Behind) return "behind you";
        return angle < 0 ? "on your left" : "on your right";
    }
}
