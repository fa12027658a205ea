using static System.MathF;

namespace Battlefield.Campaign.Mountains;

/// <summary>Clouds over the land of the villages that are still locked, while the sun shines on the others.</summary>
public sealed class CloudShadows
{
    /// <summary>
    /// Share of sunlight under clouds, half the width of their blurred edge, and the grid of shares: from point to point, and from its middle to
    /// its sides.
    /// </summary>
    private const float CloudedShare = .2f, HalfEdge = 9, Cell = 4, Reach = 260;
    private const int Side = (int)(2 * Reach / Cell) + 1;

    private readonly float[] shares = new float[Side * Side];

    public CloudShadows(IReadOnlyList<VillageProgress> standings)
    {
        List<(Vector2 Spot, bool Lit)> marks = [];
        for (var i = 0; i < Trail.Points.Length; i += 4)
        {
            // The sun reaches a little further than the last open village.
            var stage = Math.Min((int)Ceiling((i - Trail.Steps * .42f) / Trail.Steps), standings.Count - 1);
            marks.Add((new(Trail.Points[i].X, Trail.Points[i].Z), standings[Math.Max(stage, 0)] != VillageProgress.Locked));
        }
        AllCores.For(0, Side, row =>
        {
            for (var column = 0; column < Side; column++)
                shares[row * Side + column] = Share(marks, column * Cell - Reach, row * Cell - Reach);
        });
    }

    /// <summary>Returns the share of sunlight that comes through the clouds at a place.</summary>
    public float At(float x, float z)
    {
        float u = Math.Clamp((x + Reach) / Cell, 0, Side - 1.001f), v = Math.Clamp((z + Reach) / Cell, 0, Side - 1.001f);
        int i = (int)u, j = (int)v, at = j * Side + i;
        return float.Lerp(float.Lerp(shares[at], shares[at + 1], u - i),
            float.Lerp(shares[at + Side], shares[at + Side + 1], u - i), v - j);
    }

    private static float Share(List<(Vector2 Spot, bool Lit)> marks, float x, float z)
    {
        float lit = 1e6f, shaded = 1e6f;
        foreach (var (spot, isLit) in marks)
        {
            var distance = Vector2.Distance(spot, new(x, z));
            if (isLit) lit = Min(lit, distance);
            else shaded = Min(shaded, distance);
        }
        var ragged = 14 * (Noise.Layered(x / 16 + 8, z / 16, 3) - .5f);
        return float.Lerp(CloudedShare, 1, Smooth.Step(-HalfEdge, HalfEdge, Min(shaded, 200) - lit + ragged));
    }
}
