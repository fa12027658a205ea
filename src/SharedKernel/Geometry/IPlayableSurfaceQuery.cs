namespace SharedKernel.Geometry;

/// <summary>Finds ground that can be walked on.</summary>
public interface IPlayableSurfaceQuery
{
    /// <summary>
    /// Finds the playable point nearest to the given one. False, with the origin, when none lies within the distance or when the given
    /// numbers aren't finite.
    /// </summary>
    bool TrySample(GroundTargetPoint approximatePoint, double maximumDistance, out GroundTargetPoint sampledPoint);
}
