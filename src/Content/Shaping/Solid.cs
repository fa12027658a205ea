using System.Numerics;

namespace Content.Shaping;

/// <summary>Mesh of points and triangles without colours. Cross(b - a, c - a) of every triangle points outwards.</summary>
public sealed class Solid
{
    public List<Vector3> Points { get; } = [];

    /// <summary>Three point indices for each triangle.</summary>
    public List<int> Corners { get; } = [];

    public int Triangles => Corners.Count / 3;

    /// <summary>Adds a point and returns its index.</summary>
    public int Point(Vector3 position)
    {
        Points.Add(position);
        return Points.Count - 1;
    }

    /// <summary>Adds a triangle, unless two of its points are the same.</summary>
    public void Triangle(int a, int b, int c)
    {
        if (a != b && b != c && c != a) Corners.AddRange([a, b, c]);
    }

    /// <summary>Adds a face with four corners, split along its shorter diagonal.</summary>
    public void Quad(int a, int b, int c, int d)
    {
        if (Vector3.DistanceSquared(Points[a], Points[c]) <= Vector3.DistanceSquared(Points[b], Points[d]))
        {
            Triangle(a, b, c);
            Triangle(a, c, d);
        }
        else
        {
            Triangle(a, b, d);
            Triangle(b, c, d);
        }
    }

    /// <summary>Adds the points and triangles of another solid.</summary>
    public Solid Append(Solid other)
    {
        var offset = Points.Count;
        Points.AddRange(other.Points);
        foreach (var corner in other.Corners) Corners.Add(corner + offset);
        return this;
    }

    /// <summary>Returns a transformed copy, which faces outwards even if the matrix mirrors it.</summary>
    public Solid Moved(Matrix4x4 placement)
    {
        var moved = new Solid();
        foreach (var point in Points) moved.Points.Add(Vector3.Transform(point, placement));
        var mirrored = placement.GetDeterminant() < 0;
        for (var i = 0; i < Corners.Count; i += 3)
            moved.Triangle(Corners[i], Corners[mirrored ? i + 2 : i + 1], Corners[mirrored ? i + 1 : i + 2]);
        return moved;
    }

    /// <summary>Returns this left half of a pair together with its mirror image on the right.</summary>
    public Solid Paired() => Moved(Matrix4x4.CreateScale(-1, 1, 1)).Append(this);
}
