using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Marks;

/// <summary>
/// Flat picture on the ground where its object is, as large as its scale. All marks of one material are drawn in one call, so a mark
/// passes its own values to the shader in numbers of its matrix that a flat thing doesn't need.
/// </summary>
public sealed class GroundMark : Component
{
    private static readonly Mesh Card = new("GroundMark")
    {
        Positions = [new(-.5f, 0, -.5f), new(.5f, 0, -.5f), new(.5f, 0, .5f), new(-.5f, 0, .5f)],
        Uv0 = [new(0, 0, 0, 0), new(1, 0, 0, 0), new(1, 1, 0, 0), new(0, 1, 0, 0)], Triangles = [0, 1, 2, 0, 2, 3],
    };

    /// <summary>Values for the shader, which replace the second column of the matrix.</summary>
    internal Vector4 ShaderValues { get; set; }

    /// <summary>Adds a mark to an object. Marks of the same material and scene share a sheet.</summary>
    internal static GroundMark Lay(SceneObject on, Material material)
    {
        var mark = on.Add<GroundMark>();
        foreach (var sheet in Find.All<Sheet>())
            if (sheet.Material == material && sheet.Owner.Scene == on.Scene)
            {
                sheet.Marks.Add(mark);
                return mark;
            }
        var made = new SceneObject(material.Name).Add<Sheet>();
        made.Cover(material);
        made.Marks.Add(mark);
        return mark;
    }

    private Matrix4x4 Placement()
    {
        var matrix = Transform.ToWorld;
        (matrix.M21, matrix.M22, matrix.M23, matrix.M24) = (ShaderValues.X, ShaderValues.Y, ShaderValues.Z, ShaderValues.W);
        return matrix;
    }

    /// <summary>Draws all marks of one material.</summary>
    [Order(900)]
    internal sealed class Sheet : Component
    {
        private CrowdRenderer renderer = null!;

        public List<GroundMark> Marks { get; } = [];

        public Material Material => renderer.Material!;

        public void Cover(Material material)
        {
            renderer = Add<CrowdRenderer>();
            (renderer.Mesh, renderer.Material, renderer.Shadows, renderer.TakesShadows) = (Card, material, ShadowMode.Off, false);
        }

        protected override void OnLateUpdate()
        {
            renderer.Clear();
            renderer.Around = default;
            for (var i = Marks.Count - 1; i >= 0; i--)
            {
                var mark = Marks[i];
                if (mark == null) Marks.RemoveAt(i);
                else if (mark.IsActiveAndEnabled)
                {
                    var matrix = mark.Placement();
                    renderer.Add(matrix);
                    var width = new Vector3(matrix.M11, 0, matrix.M13).Length();
                    renderer.Around = renderer.Around.With(Bounds.Around(matrix.Translation, new(1.5f * width)));
                }
            }
        }
    }
}
