using System.Numerics;
using Engine.Numerics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Drawing;

/// <summary>
/// A square window onto the world as the sun sees it, in two layers: one keeps what stands still, the other also shows what moves.
/// The window follows the eye in whole points, so that edges don't crawl, and only once the eye has left its middle.
/// </summary>
internal sealed unsafe class ShadowMap : IDisposable
{
    /// <summary>How far the eye may leave the middle, as a share of what the map must cover.</summary>
    private const float Slack = .125f;

    private readonly GL gl;
    private readonly int size;
    private readonly float reach;
    private readonly uint kept, live;
    private readonly List<ShadowSpot> touched = [];
    private int shiftX, shiftY;

    /// <param name="reach">How far around the eye it must cover.</param>
    public ShadowMap(GL gl, int size, float reach, uint keptTexture, uint liveTexture, int layer)
    {
        (this.gl, this.size, this.reach) = (gl, size, reach);
        Width = reach * 2 * (1 + Slack);
        kept = Target(keptTexture, layer);
        live = Target(liveTexture, layer);
    }

    /// <summary>In metres.</summary>
    public float Width { get; }

    /// <summary>The window's lower left corner, across and up from the sun's view.</summary>
    public Vector2 Low { get; private set; }

    public ShadowSpot Whole => new(0, 0, size, size);

    /// <summary>What the last scrolling left empty.</summary>
    public List<ShadowSpot> Bare { get; } = [];

    private float Point => Width / size;

    public static uint Texture(GL gl, int size, int layers)
    {
        var texture = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0 + ShaderProgram.ShadeUnit);
        gl.BindTexture(TextureTarget.Texture2DArray, texture);
        gl.TexImage3D(
            TextureTarget.Texture2DArray, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, (uint)layers, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        Set(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);

        // Beyond the map's edge the sun always shines.
        Set(TextureParameterName.TextureWrapS, GLEnum.ClampToBorder);
        Set(TextureParameterName.TextureWrapT, GLEnum.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureBorderColor, [1f, 1f, 1f, 1f]);
        return texture;

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2DArray, name, (int)value);
    }

    public void Dispose()
    {
        Attic.Put(AtticKind.Framebuffer, kept);
        Attic.Put(AtticKind.Framebuffer, live);
    }

    /// <summary>From the sun's view to OpenGL's picture of this window.</summary>
    public Matrix4x4 View(float low, float depth) =>
        Matrix4x4.CreateTranslation(-Low.X, -Low.Y, -low) * Matrix4x4.CreateScale(2 / Width, 2 / Width, 2 / depth) * Matrix4x4.CreateTranslation(-1, -1, -1);

    public void Centre(Vector2 eye)
    {
        Bare.Clear();
        Low = Snapped(eye);
    }

    /// <summary>Whether the eye has gone so far that the window must move.</summary>
    public bool Follow(Vector2 eye)
    {
        Bare.Clear();
        var off = eye - (Low + new Vector2(Width / 2));
        if (MathF.Max(MathF.Abs(off.X), MathF.Abs(off.Y)) < reach * Slack) return false;
        var next = Snapped(eye);
        (shiftX, shiftY) = ((int)MathF.Round((next.X - Low.X) / Point), (int)MathF.Round((next.Y - Low.Y) / Point));
        Low = next;
        return true;
    }

    /// <summary>Moves what is still in the window to its new place. False when nothing is.</summary>
    public bool Scroll()
    {
        ShadowSpot stays = new(Math.Max(0, -shiftX), Math.Max(0, -shiftY), Math.Min(size, size - shiftX), Math.Min(size, size - shiftY));
        if (stays.IsEmpty) return false;
        Copy(kept, live, new(stays.Left + shiftX, stays.Low + shiftY, stays.Right + shiftX, stays.High + shiftY), stays);
        Copy(live, kept, stays, stays);
        Bare.Add(shiftX > 0 ? new(stays.Right, 0, size, size) : new(0, 0, stays.Left, size));
        Bare.Add(shiftY > 0 ? new(stays.Left, stays.High, stays.Right, size) : new(stays.Left, 0, stays.Right, stays.Low));
        touched.Clear();
        touched.Add(Whole);
        return true;
    }

    /// <summary>The points that a box in the sun's view covers.</summary>
    public ShadowSpot Spot(in Bounds box)
    {
        if (box.IsEmpty) return default;
        var (low, high) = ((box.Low - new Vector3(Low, 0)) / Point, (box.High - new Vector3(Low, 0)) / Point);
        return new(Within(low.X - 2), Within(low.Y - 2), Within(high.X + 3), Within(high.Y + 3));

        int Within(float point) => (int)Math.Clamp(point, 0, size);
    }

    /// <summary>Draws from here on into a spot of one of the layers.</summary>
    public void Open(in ShadowSpot spot, bool kept)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, kept ? this.kept : live);
        gl.Viewport(0, 0, (uint)size, (uint)size);
        gl.Scissor(spot.Left, spot.Low, (uint)(spot.Right - spot.Left), (uint)(spot.High - spot.Low));
    }

    /// <summary>Notes that the live layer no longer shows just what stands still there.</summary>
    public void Touch(in ShadowSpot spot) => touched.Add(spot);

    /// <summary>Makes the live layer equal to the kept one again.</summary>
    public void Restore()
    {
        if (touched.Contains(Whole)) Copy(kept, live, Whole, Whole);
        else
            foreach (var spot in touched) Copy(kept, live, spot, spot);
        touched.Clear();
    }

    private void Copy(uint from, uint to, in ShadowSpot source, in ShadowSpot aim)
    {
        gl.Disable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        gl.BlitFramebuffer(
            source.Left, source.Low, source.Right, source.High, aim.Left, aim.Low, aim.Right, aim.High,
            ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        gl.Enable(EnableCap.ScissorTest);
    }

    private Vector2 Snapped(Vector2 eye)
    {
        var low = eye - new Vector2(Width / 2);
        return new(MathF.Round(low.X / Point) * Point, MathF.Round(low.Y / Point) * Point);
    }

    private uint Target(uint texture, int layer)
    {
        var target = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, texture, 0, layer);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
        return target;
    }
}
