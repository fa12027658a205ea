using System.Numerics;

namespace Content.Shaping;

/// <summary>Weighted sum of squared distances to a set of planes, as a function of a point.</summary>
internal readonly record struct Quadric(
    double XX, double XY, double XZ, double XW, double YY, double YZ, double YW, double ZZ, double ZW, double WW)
{
    /// <summary>Returns the sum for one plane, given by its normal and a point on it.</summary>
    public static Quadric Plane(Vector3 normal, Vector3 on, double weight)
    {
        double x = normal.X, y = normal.Y, z = normal.Z, w = -Vector3.Dot(normal, on);
        return new(
            weight * x * x, weight * x * y, weight * x * z, weight * x * w, weight * y * y,
            weight * y * z, weight * y * w, weight * z * z, weight * z * w, weight * w * w);
    }

    public static Quadric operator +(in Quadric a, in Quadric b) => new(
        a.XX + b.XX, a.XY + b.XY, a.XZ + b.XZ, a.XW + b.XW, a.YY + b.YY,
        a.YZ + b.YZ, a.YW + b.YW, a.ZZ + b.ZZ, a.ZW + b.ZW, a.WW + b.WW);

    /// <summary>Returns the same planes, mirrored at x = 0.</summary>
    public Quadric Mirrored() => this with { XY = -XY, XZ = -XZ, XW = -XW };

    /// <summary>Returns the sum for a point.</summary>
    public double At(Vector3 p) =>
        XX * p.X * p.X + YY * p.Y * p.Y + ZZ * p.Z * p.Z
        + 2 * (XY * p.X * p.Y + XZ * p.X * p.Z + YZ * p.Y * p.Z + XW * p.X + YW * p.Y + ZW * p.Z) + WW;

    /// <summary>Finds the point with the least error, unless the planes are too parallel to determine one.</summary>
    public bool TryLowest(out Vector3 point)
    {
        // The gradient is 0 there, which gives three linear equations. Their matrix is inverted through its cofactors, a to f.
        double a = YY * ZZ - YZ * YZ, b = XZ * YZ - XY * ZZ, c = XY * YZ - XZ * YY;
        var determinant = XX * a + XY * b + XZ * c;
        point = default;
        var size = XX + YY + ZZ;
        if (Math.Abs(determinant) < 1e-4 * size * size * size) return false;
        double d = XX * ZZ - XZ * XZ, e = XY * XZ - XX * YZ, f = XX * YY - XY * XY;
        point = new Vector3(
            (float)(-(a * XW + b * YW + c * ZW) / determinant),
            (float)(-(b * XW + d * YW + e * ZW) / determinant),
            (float)(-(c * XW + e * YW + f * ZW) / determinant));
        return true;
    }
}
