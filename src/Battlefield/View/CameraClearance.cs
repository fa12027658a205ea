using Battlefield.Land;

namespace Battlefield.View;

/// <summary>Keeps the camera out of hills and roofs, however near it is asked to come.</summary>
internal static class CameraClearance
{
    /// <summary>
    /// Metres from the middle of each building to its edge, and metres of height at which the camera is above all of its parts.
    /// </summary>
    private const float VillageWide = 13, VillageHigh = 18, TowerWide = 6, TowerHigh = 19, CampWide = 8, CampHigh = 10;

    /// <summary>Metres before a building over which the camera rises.</summary>
    private const float Slope = 6;

    /// <summary>
    /// Returns the mean height of the land around a place. The higher the camera, the more land counts, so that it glides over single
    /// banks.
    /// </summary>
    public static float MeanHeightAround(Battleground ground, float x, float z, float zoom)
    {
        const int rounds = 2, spokes = 8;
        var sum = ground.HeightAt(x, z);
        for (var round = 1; round <= rounds; round++)
            for (var spoke = 0; spoke < spokes; spoke++)
            {
                var (sin, cos) = MathF.SinCos(spoke * MathF.Tau / spokes);
                var far = zoom * .3f * round;
                sum += ground.HeightAt(x + sin * far, z + cos * far);
            }
        return sum / (rounds * spokes + 1);
    }

    /// <summary>Returns the height from which to look at a place: the wanted one, or more if a building is in the way.</summary>
    public static float Over(Battleground ground, float x, float z, float zoom)
    {
        foreach (var site in ground.Villages) zoom = Clear(site, VillageWide, VillageHigh);
        foreach (var site in ground.Towers) zoom = Clear(site, TowerWide, TowerHigh);
        foreach (var site in ground.Camps) zoom = Clear(site, CampWide, CampHigh);
        return zoom;

        // The camera stands south of what it looks at, the farther the higher it is. No building may lie on that line.
        float Clear(BuildingSite site, float wide, float high)
        {
            if (zoom >= high) return zoom;
            var back = 1 / MathF.Tan(BattleLens.Pitch * Angles.ToRadians);
            var nearest = Math.Clamp(site.At.Z, z - high * back, z - zoom * back);
            var far = Vector2.Distance(new(x, nearest), new(site.At.X, site.At.Z));
            return float.Lerp(zoom, high, Smooth.Step(wide + Slope, wide, far));
        }
    }
}
