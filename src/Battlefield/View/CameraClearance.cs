using Battlefield.Land;
using Battlefield.Strongholds;
using Domain.Strongholds.Towers;
using Engine;

namespace Battlefield.View;

/// <summary>Keeps the camera out of hills and roofs, however near it is asked to come.</summary>
internal static class CameraClearance
{
    /// <summary>
    /// Metres from the middle of each building to its edge, and metres of height at which the camera is above all of its parts.
    /// </summary>
    private const float VillageRadius = 13, VillageHeight = 18, TowerRadius = 6, TowerHeight = 19, CampRadius = 8, CampHeight = 10;

    /// <summary>The same for the middle roof of a tower of the highest level, which rises above all others.</summary>
    private const float TopRoofRadius = 4, TopRoofHeight = 25;

    /// <summary>Metres before a building over which the camera rises.</summary>
    private const float Slope = 6;

    /// <summary>
    /// Returns the mean height of the land around a place. The higher the camera, the more land counts, so that it glides over single
    /// banks.
    /// </summary>
    public static float MeanHeightAround(Battleground ground, float x, float z, float zoom)
    {
        // Two circles of eight points around the place; the radius of the first is a share of the camera's height.
        const int rounds = 2, spokes = 8;
        const float radiusShare = .3f;
        var sum = ground.HeightAt(x, z);
        for (var round = 1; round <= rounds; round++)
            for (var spoke = 0; spoke < spokes; spoke++)
            {
                var (sin, cos) = MathF.SinCos(spoke * MathF.Tau / spokes);
                var distance = zoom * radiusShare * round;
                sum += ground.HeightAt(x + sin * distance, z + cos * distance);
            }
        return sum / (rounds * spokes + 1);
    }

    /// <summary>Returns the height from which to look at a place: the wanted one, or more if a building is in the way.</summary>
    public static float Over(Battleground ground, float x, float z, float zoom)
    {
        foreach (var site in ground.Villages) zoom = Clear(site.At, VillageRadius, VillageHeight);
        foreach (var site in ground.Towers) zoom = Clear(site.At, TowerRadius, TowerHeight);
        foreach (var site in ground.Camps) zoom = Clear(site.At, CampRadius, CampHeight);
        foreach (var tower in Find.All<Tower>())
            if (tower.Level.CurrentLevel == TowerLevel.Maximum) zoom = Clear(tower.Transform.Position, TopRoofRadius, TopRoofHeight);
        return zoom;

        // The camera stands south of what it looks at, the farther the higher it is. No building may lie on that line.
        float Clear(Vector3 building, float radius, float height)
        {
            if (zoom >= height) return zoom;
            var southPerHeight = 1 / MathF.Tan(BattleLens.Pitch * Angles.ToRadians);
            var nearestZ = Math.Clamp(building.Z, z - height * southPerHeight, z - zoom * southPerHeight);
            var distance = Vector2.Distance(new(x, nearestZ), new(building.X, building.Z));
            return float.Lerp(zoom, height, Smooth.Step(radius + Slope, radius, distance));
        }
    }
}
