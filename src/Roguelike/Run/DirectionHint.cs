namespace Roguelike.Run;

/// <summary>Tells a player on which side something lies that he doesn't see.</summary>
internal static class DirectionHint
{
    private const float InView = 40, InViewUpright = 22, Behind = 130;

    /// <summary>Returns the side on which something in this direction lies for this machine's player, or null while he looks that way.</summary>
    public static string? Of(Vector3 way) => Camera.Main is var view && view != null ? Of(view.Transform.Forward, way) : null;

    /// <summary>Returns the side for a player who looks in a certain direction, or null while he looks that way.</summary>
    public static string? Of(Vector3 looks, Vector3 way)
    {
        var aside = Angles.Signed(Ground.Flat(looks), Ground.Flat(way), Vector3.UnitY);
        return MathF.Abs(aside) < (Screen.IsPortrait ? InViewUpright : InView) ? null
            : MathF.Abs(aside) > Behind ? "behind you"
            : aside < 0 ? "on your left" : "on your right";
    }
}
