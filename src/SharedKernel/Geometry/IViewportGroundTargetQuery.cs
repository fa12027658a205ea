namespace SharedKernel.Geometry;

/// <summary>Finds the ground that the player is looking at.</summary>
public interface IViewportGroundTargetQuery
{
    /// <summary>
    /// Finds the point that can be walked on nearest to the ground in the middle of the player's picture. Returns false, and the origin as
    /// the point, when nothing is shown, when the player looks past the ground, or when no such point lies near enough.
    /// </summary>
    /// <param name="maximumDistance">Most metres from the ground in the middle of the picture to the point.</param>
    bool TrySampleViewportCenter(double maximumDistance, out GroundTargetPoint sampledPoint);
}
