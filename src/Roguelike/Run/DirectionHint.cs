namespace Roguelike.Run;

/// <summary>Tells a player on which side something lies that he doesn't see.</summary>
internal static class DirectionHint
{
    /// <summary>Degrees to each side that are in view, on a wide screen and on an upright one.</summary>
    private const float InView = 40, InViewUpright = 22;

    /// <summary>Degrees to each side from which on something is behind the player.</summary>
    private const float Behind = 130;

    /// <summary>Returns on which side a place lies for this machine's player, or null while it is in view.</summary>
    public static string? Of(Vector3 place)
    {
        var camera = Camera.Main;
        return camera != null ? Of(camera.Transform.Position, camera.Transform.Forward, place) : null;
    }

    /// <summary>
    /// Returns on which side a place lies for a camera. It stands behind the hero, so it also sees much of what is beside him.
    /// </summary>
    public static string? Of(Vector3 camera, Vector3 lookDirection, Vector3 place)
    {
        var angle = Angles.Signed(Ground.Flat(lookDirection), Ground.Flat(place - camera), Vector3.UnitY);
        if (MathF.Abs(angle) < (Screen.IsPortrait ? InViewUpright : InView)) return null;
        if (MathF.Abs(angle) > Behind) return "behind you";
        return angle < 0 ? "on your left" : "on your right";
    }
}
