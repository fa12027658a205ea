namespace SharedKernel.Geometry;

/// <summary>Finds the ground that the player is looking at.</summary>
public interface IViewportGroundTargetQuery
{
    /// <summary>
    /// Finds the playable point under the middle of the view. False, with the origin, when there is no view, or no ground within the
    /// distance of where the view meets the scene.
    /// </summary>
    bool TrySampleViewportCenter(double maximumDistance, out GroundTargetPoint sampledPoint);
}
