namespace Content.InterfaceArt.Carving;

/// <summary>Profile of a cut: the height at each distance from the rim inwards.</summary>
/// <param name="Width">Distance from the rim at which the bevel ends and the flat begins, in canvas units.</param>
/// <param name="Rise">Height of the flat; below zero the shape is sunk.</param>
/// <param name="Round">0 for a straight chisel cut, 1 for an edge rounded by hands.</param>
public readonly record struct Bevel(float Width, float Rise, float Round = 0)
{
    public static readonly Bevel Flush = new(Width: 1, Rise: 0);

    public float At(float inside)
    {
        float share = Math.Clamp(inside / Width, 0, 1), round = MathF.Sqrt(share * (2 - share));
        return Rise * (share + (round - share) * Round);
    }
}
