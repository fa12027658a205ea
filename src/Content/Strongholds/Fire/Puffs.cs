using System.Numerics;
using Content.Shaders;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>Makes meshes of puffs for the shader "Varrow/Puffs", and their materials.</summary>
internal static class Puffs
{
    private static readonly Vector2[] Corners = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];

    /// <summary>Makes dark smoke that rises without end from a place with the given radius in metres.</summary>
    public static Mesh Column(int seed, int count, float wide, float rise, float size)
    {
        Dice dice = new(seed);
        return Make("SmokeColumn", count, i =>
        {
            var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
            var far = wide * MathF.Sqrt(dice.Next());
            var life = 5.2f;
            return new Puff
            {
                From = new(sin * far, 0, cos * far), Throw = new(dice.Around(.3f), rise * dice.Between(.85f, 1.15f),
                    dice.Around(.3f)), Drag = .12f,
                Wait = (i + dice.Next() * .6f) / count, Life = life, Small = size * .55f, Large = size * dice.Between(1.7f, 2.4f),
                    Tint = new(Vector3.One * dice.Between(.8f, 1.2f), .95f), Wind = 1,
            };
        }, new(new(-wide - size * 2, -size, -wide - size * 2),
            new(wide + size * 2 + 3, rise * 5.2f + size * 2, wide + size * 2 + 2)));
    }

    public static Mesh Make(string name, int count, Func<int, Puff> puff, Bounds bounds)
    {
        Mesh mesh = new(name)
        {
            Positions = new Vector3[count * 4], Normals = new Vector3[count * 4], Colours = new Vector4[count * 4],
                Uv0 = new Vector4[count * 4], Uv1 = new Vector4[count * 4],
            Uv2 = new Vector4[count * 4], Triangles = new int[count * 6], Bounds = bounds,
        };
        for (var i = 0; i < count; i++)
        {
            var one = puff(i);
            for (var corner = 0; corner < 4; corner++)
            {
                var at = i * 4 + corner;
                (mesh.Positions[at], mesh.Normals[at], mesh.Colours[at]) = (one.From, Vector3.UnitY, one.Tint);
                mesh.Uv0[at] = new(Corners[corner], one.Wait, one.Life);
                mesh.Uv1[at] = new(one.Throw, one.Drag);
                mesh.Uv2[at] = new(one.Small, one.Large, one.Wind,
                    1 - one.Heat);   // inverted, since a last component that is 0 in all vertices is left out
            }
            ReadOnlySpan<int> joints = [0, 1, 2, 0, 2, 3];
            for (var joint = 0; joint < 6; joint++) mesh.Triangles[i * 6 + joint] = i * 4 + joints[joint];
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
