using System.Numerics;
using Battlefield.Land.Form;
using Battlefield.Land.Places;
using static System.MathF;

namespace Battlefield.Land.Cover;

/// <content>Finds room for landmarks, and lays the paths that lead there.</content>
public sealed partial class Landmarks
{
    /// <summary>Finds a place for a landmark. Of many that would do, it takes one near to where people build, since it is seen there.</summary>
    private Vector2? FindPlace(Landmark kind, float reach)
    {
        var (best, leastDistance) = ((Vector2?)null, float.MaxValue);
        var size = new Vector2(land.Map.Width, land.Map.Depth) * LandForm.Cell;
        for (var attempt = 0; attempt < 900; attempt++)
        {
            var at = new Vector2(dice.Next(), dice.Next()) * (size + new Vector2(2 * VisibleMargin)) - new Vector2(LandForm.Cell / 2 + VisibleMargin);
            var distance = land.YardDistance(at.X, at.Y) + dice.Next() * 25;
            if (distance >= leastDistance || !Fits(kind, at, reach)) continue;
            (best, leastDistance) = (at, distance);
        }
        return best;
    }

    /// <summary>Whether a landmark can stand at a place: by its height above the water, the slope, and what is near.</summary>
    private bool Fits(Landmark kind, Vector2 at, float reach)
    {
        var aboveWater = land.HeightAt(at.X, at.Y) - country.WaterHeight;
        if (kind == Landmark.Islet && (aboveWater > -1.4f || HasDryLandNear(at, 9))) return false;
        if (kind == Landmark.Boats && aboveWater is < .1f or > .45f) return false;
        if (kind is not (Landmark.Islet or Landmark.Boats) && aboveWater < .8f) return false;
        if (land.RoadDistance(at.X, at.Y) < Min(reach + 3.5f, RoadNet.Reach - .1f) || land.YardDistance(at.X, at.Y) < reach + 7)
            return false;
        foreach (var (other, otherReach) in places)
            if (Vector2.Distance(other, at) < reach + otherReach + Spacing) return false;
        for (var spoke = 0; spoke < 8; spoke++)
        {
            var (sin, cos) = SinCos(spoke * Tau / 8);
            var (x, z) = (at.X + sin * reach, at.Y + cos * reach);
            // The rim must be free, and the ground level enough, or sloping for terraces.
            if (fields.Contains(x, z) || land.RoadDistance(x, z) < 4) return false;
            var normalY = land.NormalAt((x + at.X) / 2, (z + at.Y) / 2).Y;
            if (kind == Landmark.Terraces ? normalY is < .86f or > .995f : kind != Landmark.Islet && normalY < .955f) return false;
        }
        return true;
    }

    /// <summary>Lays a path along the shortest way to the road, unless that leads over fields, steep ground or water.</summary>
    private void AddPath(Vector2 at)
    {
        const float furthest = 42, step = 2;
        const int spokes = 24;
        for (var distance = step; distance < furthest; distance += step)
            for (var spoke = 0; spoke < spokes; spoke++)
            {
                var (sin, cos) = SinCos(spoke * Tau / spokes);
                Vector2 direction = new(sin, cos), end = at + direction * distance;
                if (land.RoadDistance(end.X, end.Y) > 1.5f) continue;
                for (var walked = step; walked < distance; walked += step)
                {
                    var here = at + direction * walked;
                    if (fields.Contains(here.X, here.Y) || land.NormalAt(here.X, here.Y).Y < .9f
                        || land.HeightAt(here.X, here.Y) < country.WaterHeight + .3f) return;
                }
                for (var walked = 0f; walked < distance; walked += step) Paths.Add(at + direction * walked, at + direction * (walked + step));
                return;
            }
    }

    /// <summary>Whether there is dry land within some metres of a place.</summary>
    private bool HasDryLandNear(Vector2 at, float radius)
    {
        for (var spoke = 0; spoke < 8; spoke++)
        {
            var (sin, cos) = SinCos(spoke * Tau / 8);
            if (land.HeightAt(at.X + sin * radius, at.Y + cos * radius) > country.WaterHeight - .5f) return true;
        }
        return false;
    }
}
