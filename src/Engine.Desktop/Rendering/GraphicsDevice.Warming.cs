using System.Numerics;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

internal sealed unsafe partial class GraphicsDevice
{
    private int warmed;

    /// <summary>
    /// Compiles the next new effect shader by drawing it once with no size, one a frame. Effects first appear in the middle of a fight,
    /// where compiling would show as a hitch.
    /// </summary>
    private void WarmNext()
    {
        while (warmed < Shader.Everyone.Count)
        {
            var shader = Shader.Everyone[warmed++];
            if (shader.Blend == BlendMode.Solid || shader.OnDevice is not null) continue;
            Material material = new(shader);
            if (programs.Of(material, null, many: false, shaded: true) is not { } program) continue;
            screen.Bind();
            gl.BindVertexArray(cornerArray);
            corners.Fill<BatchVertex>([default, default, default]);
            joints.Fill<int>([0, 1, 2]);
            used = null;
            Wear(material, program, null);
            program.Stand(Matrix4x4.Identity);
            surface.Faces(shader.Faces);
            gl.DrawElements(PrimitiveType.Triangles, 3, DrawElementsType.UnsignedInt, null);
            return;
        }
    }
}
