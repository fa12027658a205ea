using System.Runtime.CompilerServices;

namespace Battlefield.Campaign.Mountains;

/// <summary>The road that joins all villages, with the bends of a mountain road.</summary>
public static class Trail
{
    /// <summary>Number of steps between two villages.</summary>
    public const int Steps = 24;

    /// <summary>Points of the road from the first village to the last. X and z are the position on the map, y is the height.</summary>
    public static readonly Vector3[] Points = [.. EnumeratePoints()];

    /// <summary>Returns the distance from a place to the road, and the road's height there.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static (float Away, float Height) Nearest(float x, float z)
    {
        var (leastSquared, height) = (float.MaxValue, 0f);
        for (var i = 0; i + 1 < Points.Length; i++)
        {
            Vector3 from = Points[i], segment = Points[i + 1] - from;
            var share = Math.Clamp(((x - from.X) * segment.X + (z - from.Z) * segment.Z) / (segment.X * segment.X + segment.Z * segment.Z), 0, 1);
            float offX = x - from.X - segment.X * share, offZ = z - from.Z - segment.Z * share, squared = offX * offX + offZ * offZ;
            if (squared < leastSquared) (leastSquared, height) = (squared, from.Y + segment.Y * share);
        }
        return (MathF.Sqrt(leastSquared), height);
    }

    private static IEnumerable<Vector3> EnumeratePoints()
    {
        for (var leg = 0; leg + 1 < CampaignVillage.All.Length; leg++)
        {
            var (from, to) = (CampaignVillage.All[leg].Ground, CampaignVillage.All[leg + 1].Ground);
            var way = to - from;
            var aside = Vector3.Normalize(new Vector3(way.Z, 0, -way.X));
            for (var step = leg == 0 ? 0 : 1; step <= Steps; step++)
            {
                var share = (float)step / Steps;
                var sway = MathF.Sin(share * MathF.PI) * (CampaignVillage.All[leg + 1].Bend + 1.1f * MathF.Sin(share * MathF.Tau * 1.5f + leg));
                yield return from + way * share + aside * sway;
            }
        }
    }
}
