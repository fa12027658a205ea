namespace SharedKernel.Geometry;

/// <summary>A place in the world; y points up.</summary>
public readonly record struct GroundTargetPoint(double X, double Y, double Z)
{
    public bool IsFinite => double.IsFinite(X) && double.IsFinite(Y) && double.IsFinite(Z);
}
