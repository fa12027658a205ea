namespace Roguelike.Maps;

/// <summary>Adds colliders where a prop reaches beyond its round one, such as at the corners of a chimney or the ends of a fallen stone.</summary>
internal static class PropCorners
{
    /// <summary>Metres up to which a prop can be in a hero's way.</summary>
    private const float BodyHeight = 1.8f;

    /// <summary>Metres that a prop may reach beyond its colliders. A hero who walks past is half a metre wide.</summary>
    private const float MaxOverhang = .15f;

    /// <summary>Metres of the radius of the colliders at a prop's corners.</summary>
    private const float CornerRadius = .3f;

    /// <summary>Metres above the ground at which a prop's corners are sought: a hero's knees, hips and chest.</summary>
    private static readonly float[] CornerHeights = [.3f, .75f, 1.2f];

    public static void Cover(SceneObject prop, CapsuleCollider round)
    {
        if (prop.Get<MeshRenderer>().OrNull()?.Mesh is not { } mesh) return;
        var scale = prop.Transform.Scale.Y;
        var outline = CornerHeights.SelectMany(height => Outline(mesh, height / scale)).ToArray();
        var (middle, radius, top) = (Ground.Flat(round.Centre), CornerRadius / scale, MathF.Min(round.Height, BodyHeight / scale));
        List<(Vector3 Middle, float Radius)> covers = [(middle, round.Radius)];
        while (outline.Length > 0)
        {
            var corner = outline.MaxBy(Overhang);
            if (Overhang(corner) * scale < MaxOverhang) return;
            var inside = corner + .9f * radius * (middle - corner).Unit();
            covers.Add((inside, radius));
            var cover = prop.Add<CapsuleCollider>();
            (cover.Radius, cover.Height, cover.Centre) = (radius, top, inside with { Y = top / 2 });
        }

        float Overhang(Vector3 point) => covers.Min(cover => Ground.Distance(point, cover.Middle) - cover.Radius);
    }

    /// <summary>Returns the outline of a mesh at a height, moved to the ground: its corners, and the middles between them.</summary>
    private static IEnumerable<Vector3> Outline(Mesh mesh, float height)
    {
        var (points, corners) = (mesh.Positions, mesh.Triangles);
        for (var first = 0; first < corners.Length; first += 3)
        {
            Vector3? before = null;
            for (var i = 0; i < 3; i++)
            {
                var (from, to) = (points[corners[first + i]], points[corners[first + (i + 1) % 3]]);
                if (from.Y < height == to.Y < height) continue;
                var cut = Ground.Flat(Vector3.Lerp(from, to, (height - from.Y) / (to.Y - from.Y)));
                yield return cut;
                if (before is { } other) yield return (cut + other) / 2;
                before = cut;
            }
        }
    }
}
