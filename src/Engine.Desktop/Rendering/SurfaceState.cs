using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Sets blending, depth and culling. Tells OpenGL only what changes.</summary>
internal sealed class SurfaceState(GL gl)
{
    private BlendMode? blend;
    private DepthUse? depth;
    private Facing? faces;
    private bool? mirrored;

    /// <summary>
    /// Sets the blending. The picture's alpha says how much of a pixel doesn't glow: solid things write 1, added light takes some away.
    /// </summary>
    public void Blend(BlendMode mode)
    {
        if (blend == mode) return;
        if (mode == BlendMode.Solid) gl.Disable(EnableCap.Blend);
        else if (blend is null or BlendMode.Solid) gl.Enable(EnableCap.Blend);
        blend = mode;
        const BlendingFactor Rest = BlendingFactor.OneMinusSrcAlpha;
        var (from, to, alphaFrom, alphaTo) = mode switch
        {
            BlendMode.Alpha => (BlendingFactor.SrcAlpha, Rest, BlendingFactor.One, Rest),
            BlendMode.Premultiplied => (BlendingFactor.One, Rest, BlendingFactor.One, Rest),
            BlendMode.Additive => (BlendingFactor.SrcAlpha, BlendingFactor.One, BlendingFactor.Zero, Rest),
            BlendMode.Sum => (BlendingFactor.One, BlendingFactor.One, BlendingFactor.One, BlendingFactor.One),
            BlendMode.Multiply => (BlendingFactor.DstColor, BlendingFactor.Zero, BlendingFactor.Zero, BlendingFactor.One),
            _ => default,
        };
        if (mode != BlendMode.Solid) gl.BlendFuncSeparate(from, to, alphaFrom, alphaTo);
    }

    public void Depth(DepthUse use)
    {
        if (depth == use) return;
        depth = use;
        if (use == DepthUse.None) gl.Disable(EnableCap.DepthTest);
        else gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(use == DepthUse.Write);
    }

    /// <param name="isMirrored">Whether a negative scale turned the mesh inside out.</param>
    public void Faces(Facing shown, bool isMirrored = false)
    {
        if (faces != shown)
        {
            if (shown == Facing.Both) gl.Disable(EnableCap.CullFace);
            else if (faces is null or Facing.Both) gl.Enable(EnableCap.CullFace);
            if (shown != Facing.Both) gl.CullFace(shown == Facing.Front ? TriangleFace.Back : TriangleFace.Front);
            faces = shown;
        }
        if (mirrored == isMirrored) return;
        mirrored = isMirrored;

        // In left-handed space a triangle whose cross product points at the eye runs clockwise on the screen.
        gl.FrontFace(isMirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
    }
}
