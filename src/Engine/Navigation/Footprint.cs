using System.Numerics;
using Engine.Numerics;

namespace Engine.Navigation;

/// <summary>
/// The land that a thing stands on: a turned rectangle, or a circle. It is at least a metre wide, since thinner walls would be
/// overlooked.
/// </summary>
/// <param name="Degrees">Rotation about the up axis: from forward to the right.</param>
public readonly record struct Footprint(Vector2 Middle, Vector2 Size, float Degrees = 0)
{
    /// <summary>Metres that are added so that rounding decides nothing where an edge runs through the middles of squares.</summary>
    private const float RoundingMargin = .01f;

    private bool IsRound { get; init; }

    private Vector2 Half => Vector2.Max(Size, Vector2.One) / 2 + new Vector2(RoundingMargin);

    /// <summary>Half the size of the unturned rectangle around the land.</summary>
    internal Vector2 Reach
    {
        get
        {
            var (sine, cosine) = MathF.SinCos(Degrees * Angles.ToRadians);
            return new(
                MathF.Abs(cosine) * Half.X + MathF.Abs(sine) * Half.Y, MathF.Abs(sine) * Half.X + MathF.Abs(cosine) * Half.Y);
        }
    }

    public static Footprint Circle(Vector2 middle, float radius) => new(middle, new(2 * radius)) { IsRound = true };

    internal bool Covers(Vector2 at)
    {
        var off = at - Middle;
        if (IsRound) return off.LengthSquared() <= Half.X * Half.X;
        var (sine, cosine) = MathF.SinCos(Degrees * Angles.ToRadians);
        return MathF.Abs(off.X * cosine - off.Y * sine) <= Half.X && MathF.Abs(off.X * sine + off.Y * cosine) <= Half.Y;
    }
}
