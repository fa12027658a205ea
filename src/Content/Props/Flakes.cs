using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Snow or ash in the air: each flake is a triangle whose normals hold the places of its corners.</summary>
public static class Flakes
{
    private const int Count = 620;

    /// <summary>Metres of the box in which the flakes repeat. The shader keeps it around the camera.</summary>
    private const float Room = 16;

    public static Mesh Scatter()
    {
        Dice dice = new(77);
        Mesh mesh = new("Flakes") { Positions = new Vector3[Count * 3], Normals = new Vector3[Count * 3],
            Colours = new Vector4[Count * 3] };
        for (var flake = 0; flake < Count; flake++)
        {
            var place = new Vector3(dice.Next(), dice.Next(), dice.Next()) * Room;
            Vector4 size = new(1, 1, 1, dice.Next());
            ReadOnlySpan<Vector3> corners = [new(-1, -.58f, 0), new(0, 1, 0), new(1, -.58f, 0)];
            for (var corner = 0; corner < 3; corner++)
                (mesh.Positions[flake * 3 + corner], mesh.Normals[flake * 3 + corner], mesh.Colours[flake * 3 + corner]) = (
                    place, corners[corner], size);
        }
        mesh.Triangles = [.. Enumerable.Range(0, Count * 3)];

        // The flakes are wherever the camera is.
        mesh.Bounds = new(new(-2000), new(2000));
        return mesh;
    }
}
