namespace SharedKernel.Geometry;

/// <summary>The direction in which a piece of ground faces, always of length one.</summary>
public readonly record struct GroundSurfaceNormal
{
    private const double ShortestLength = 1e-9;

    public GroundSurfaceNormal(double x, double y, double z)
    {
        var length = Math.Sqrt(x * x + y * y + z * z);
        if (!double.IsFinite(length) || length < ShortestLength)
            throw new ArgumentOutOfRangeException(nameof(x), "A surface normal must be finite and nonzero.");
        (X, Y, Z) = (x / length, y / length, z / length);
    }

    public static GroundSurfaceNormal Up { get; } = new(0, 1, 0);

    public double X { get; }

    public double Y { get; }

    public double Z { get; }
}
