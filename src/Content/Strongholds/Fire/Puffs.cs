using System.Numerics;
using Content.Shaders;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>Makes meshes of puffs for the shader "Varrow/Puffs", and their materials.</summary>
internal static class Puffs
{
    /// <summary>Seconds from the last puff of a column until nothing is left of it.</summary>
    public const float ColumnLifetime = 5.2f;

    private static readonly Vector2[] Corners = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];

    /// <summary>Makes dark smoke that rises without end from a place with the given radius in metres.</summary>
    /// <param name="riseSpeed">Metres a second at which the smoke rises.</param>
    /// <param name="puffSize">Typical radius of a puff, in metres.</param>
    public static Mesh Column(int seed, int count, float radius, float riseSpeed, float puffSize)
    {
        Dice dice = new(seed);
        return Make("SmokeColumn", count, i =>
        {
            var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
            var distance = radius * MathF.Sqrt(dice.Next());
            return new Puff
            {
                From = new(sin * distance, 0, cos * distance),
                Velocity = new(dice.Around(.3f), riseSpeed * dice.Between(.85f, 1.15f), dice.Around(.3f)), Drag = .12f,
                Delay = (i + dice.Next() * .6f) / count, Lifetime = ColumnLifetime, StartSize = puffSize * .55f,
                EndSize = puffSize * dice.Between(1.7f, 2.4f),
                Tint = new(Vector3.One * dice.Between(.8f, 1.2f), .95f), Wind = 1,
            };
        }, new(new(-radius - puffSize * 2, -puffSize, -radius - puffSize * 2),
            new(radius + puffSize * 2 + 3, riseSpeed * ColumnLifetime + puffSize * 2, radius + puffSize * 2 + 2)));
    }

    /// <summary>Makes a mesh of puffs, each as a card that the shader moves and turns towards the camera.</summary>
    /// <param name="bounds">Space that the puffs fill on their way.</param>
    public static Mesh Make(string name, int count, Func<int, Puff> makePuff, Bounds bounds)
    {
        Mesh mesh = new(name)
        {
            Positions = new Vector3[count * 4], Normals = new Vector3[count * 4], Colours = new Vector4[count * 4],
            Uv0 = new Vector4[count * 4], Uv1 = new Vector4[count * 4], Uv2 = new Vector4[count * 4], Triangles = new int[count * 6], Bounds = bounds,
        };
        for (var i = 0; i < count; i++)
        {
            var puff = makePuff(i);
            for (var corner = 0; corner < 4; corner++)
            {
                var vertex = i * 4 + corner;
                (mesh.Positions[vertex], mesh.Normals[vertex], mesh.Colours[vertex]) = (puff.From, Vector3.UnitY, puff.Tint);
                mesh.Uv0[vertex] = new(Corners[corner], puff.Delay, puff.Lifetime);
                mesh.Uv1[vertex] = new(puff.Velocity, puff.Drag);
                mesh.Uv2[vertex] = new(puff.StartSize, puff.EndSize, puff.Wind,
                    1 - puff.Heat);   // inverted, since a last component that is 0 in all vertices is left out
            }
            ReadOnlySpan<int> quad = [0, 1, 2, 0, 2, 3];
            for (var corner = 0; corner < 6; corner++) mesh.Triangles[i * 6 + corner] = i * 4 + quad[corner];
        }
        return mesh;
    }

    /// <param name="burns">Whether some of the puffs begin as fire.</param>
    public static Material Material(Colour tint, bool burns = false)
    {
        Material made = new(ContentShaders.Find("Varrow/Puffs"), "Puffs") { Colour = tint };
        made.SetKeyword("BURNS", burns);
        return made;
    }
}
