using Content.Shaping;

namespace Battlefield.Campaign.Mountains;

/// <summary>An arch of stone where the road crosses the stream.</summary>
public static class Bridge
{
    private const int Parts = 8;
    private const float HalfWidth = .62f, Rise = 1, ParapetHeight = .22f;

    private static readonly Vector3 Stone = new(.76f, .68f, .55f);

    public static Shape Build(MountainHeights land)
    {
        // The point of the road that is nearest to the water.
        var distances = Trail.Points.Select(static point => River.Nearest(point.X, point.Z).Away).ToArray();
        var middle = Array.IndexOf(distances, distances.Min());
        var along = Vector3.Normalize(Trail.Points[middle + 1] - Trail.Points[middle - 1]) with { Y = 0 };
        var aside = new Vector3(along.Z, 0, -along.X);
        Vector3 centre = Trail.Points[middle], from = land.On(centre.X - along.X * 3.2f, centre.Z - along.Z * 3.2f),
            to = land.On(centre.X + along.X * 3.2f, centre.Z + along.Z * 3.2f);
        Shape bridge = new();
        for (var part = 0; part < Parts; part++)
        {
            Vector3 near = On(part), far = On(part + 1);
            var tone = Stone * (part % 2 == 0 ? 1 : .93f);
            bridge.Slab(near - aside * HalfWidth, near + aside * HalfWidth, far + aside * HalfWidth, far - aside * HalfWidth, Vector3.UnitY,
                tone * 1.05f);
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            {
                var edge = aside * side * HalfWidth;
                var drop = Vector3.UnitY * (part is 0 or Parts - 1 ? 1.3f : .42f);
                bridge.Slab(near + edge - drop, far + edge - drop, far + edge + Vector3.UnitY * ParapetHeight,
                    near + edge + Vector3.UnitY * ParapetHeight, aside * side, tone * .9f);
                bridge.Slab(near + edge * .8f, far + edge * .8f, far + edge * .8f + Vector3.UnitY * ParapetHeight,
                    near + edge * .8f + Vector3.UnitY * ParapetHeight, -aside * side, tone * .84f);
                bridge.Slab(near + edge * .8f + Vector3.UnitY * ParapetHeight, near + edge + Vector3.UnitY * ParapetHeight,
                    far + edge + Vector3.UnitY * ParapetHeight, far + edge * .8f + Vector3.UnitY * ParapetHeight, Vector3.UnitY, tone * 1.12f);
            }
        }
        return bridge;

        Vector3 On(int part)
        {
            var share = (float)part / Parts;
            return Vector3.Lerp(from, to, share) + Vector3.UnitY * (.16f + Rise * MathF.Sin(share * MathF.PI));
        }
    }
}
