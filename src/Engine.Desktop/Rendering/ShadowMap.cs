using System.Numerics;
using Engine.Numerics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>
/// A square window onto the world as the sun sees it, in three layers: the first keeps still things, the second adds moving ones, the
/// third is the finished one that shaders read. Shaders never read a layer that is being drawn into: a software renderer would stop at
/// every change of material to finish it. The window follows the eye in whole points, so that edges don't crawl, and only once the eye
/// has left its middle.
/// </summary>
internal sealed class ShadowMap : IDisposable
{
    /// <summary>Distance that the eye may leave the middle, as a share of the reach.</summary>
    private const float Slack = .125f;

    private readonly GL gl;
    private readonly ShadowPainter painter;
    private readonly ShadowTextures textures;
    private readonly int layer, size;
    private readonly float reach;
    private readonly uint live, shown;
    private readonly uint[] kept;
    private readonly ShadowSpots restored = new(), drawn = new();
    private int turn;

    /// <param name="reach">Metres around the eye that the map must cover.</param>
    public ShadowMap(GL gl, ShadowPainter painter, ShadowTextures textures, int layer, float reach)
    {
        (this.gl, this.painter, this.textures) = (gl, painter, textures);
        (this.layer, this.reach, size) = (layer, reach, textures.Size);
        Width = reach * 2 * (1 + Slack);
        live = Target(textures.Live);
        shown = Target(textures.Shown);
        kept = [Target(textures.Kept[0]), Target(textures.Kept[1])];
    }

    /// <summary>Width of the window in metres.</summary>
    public float Width { get; }

    /// <summary>The window's lower left corner in the sun's view, across and up.</summary>
    public Vector2 Low { get; private set; }

    public PixelBox Whole => new(0, 0, size, size);

    /// <summary>Areas that the last scrolling left empty.</summary>
    public List<PixelBox> EmptyAreas { get; } = [];

    private float Point => Width / size;

    public void Dispose()
    {
        foreach (var target in (ReadOnlySpan<uint>)[live, shown, .. kept]) DeletionQueue.Add(DeletionKind.Framebuffer, target);
    }

    /// <summary>Returns the matrix from the sun's view to OpenGL's picture of this window.</summary>
    public Matrix4x4 View(float low, float depth) =>
        Matrix4x4.CreateTranslation(-Low.X, -Low.Y, -low)
        * Matrix4x4.CreateScale(2 / Width, 2 / Width, 2 / depth)
        * Matrix4x4.CreateTranslation(-1, -1, -1);

    public void Centre(Vector2 eye) => Low = Snapped(eye);

    /// <summary>Moves the window when the eye has gone too far, and keeps what is still in it. False when nothing is.</summary>
    public bool Follow(Vector2 eye)
    {
        EmptyAreas.Clear();
        var off = eye - (Low + new Vector2(Width / 2));
        if (MathF.Max(MathF.Abs(off.X), MathF.Abs(off.Y)) < reach * Slack) return true;
        var next = Snapped(eye);
        int right = (int)MathF.Round((next.X - Low.X) / Point), up = (int)MathF.Round((next.Y - Low.Y) / Point);
        Low = next;
        PixelBox stays = new(Math.Max(0, -right), Math.Max(0, -up), Math.Min(size, size - right), Math.Min(size, size - up));
        if (stays.IsEmpty) return false;
        var last = textures.Kept[turn];
        turn = 1 - turn;
        Open(kept[turn], stays);
        painter.Copy(last, layer, right, up);
        EmptyAreas.Add(right > 0 ? new(stays.Right, 0, size, size) : new(0, 0, stays.Left, size));
        EmptyAreas.Add(up > 0 ? new(stays.Left, stays.High, stays.Right, size) : new(stays.Left, 0, stays.Right, stays.Low));
        restored.Add(Whole);
        return true;
    }

    /// <summary>Returns the points of the map that a box in the sun's view covers.</summary>
    public PixelBox Spot(in Bounds box)
    {
        if (box.IsEmpty) return default;
        var (low, high) = ((box.Low - new Vector3(Low, 0)) / Point, (box.High - new Vector3(Low, 0)) / Point);
        return new(Within(low.X - 2), Within(low.Y - 2), Within(high.X + 3), Within(high.Y + 3));

        int Within(float point) => (int)Math.Clamp(point, 0, size);
    }

    /// <summary>Starts drawing into an area of the layer that keeps still things.</summary>
    public void BeginStill(in PixelBox spot)
    {
        Open(kept[turn], spot);
        restored.Add(spot);
    }

    /// <summary>Resets the live layer to the still things.</summary>
    public void Restore()
    {
        restored.AddAll(drawn);
        drawn.Clear();
        for (var i = 0; i < restored.Count; i++)
        {
            Open(live, restored[i]);
            painter.Copy(textures.Kept[turn], layer, 0, 0);
        }
    }

    /// <summary>Starts drawing into an area of the live layer.</summary>
    public void BeginLive(in PixelBox spot)
    {
        Open(live, spot);
        drawn.Add(spot);
    }

    /// <summary>Copies the finished areas to the layer that shaders read.</summary>
    public void Show()
    {
        restored.AddAll(drawn);
        if (restored.Count == 0) return;
        gl.Disable(EnableCap.ScissorTest);
        RenderPassGuard.Open(gl, live, shown);
        for (var i = 0; i < restored.Count; i++)
        {
            var (left, low, right, high) = restored[i];
            gl.BlitFramebuffer(
                left, low, right, high, left, low, right, high, ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        }
        gl.Enable(EnableCap.ScissorTest);
        restored.Clear();
    }

    private void Open(uint target, in PixelBox spot)
    {
        RenderPassGuard.Open(gl, target);
        gl.Viewport(0, 0, (uint)size, (uint)size);
        gl.Scissor(spot.Left, spot.Low, (uint)(spot.Right - spot.Left), (uint)(spot.High - spot.Low));
    }

    private Vector2 Snapped(Vector2 eye)
    {
        var low = eye - new Vector2(Width / 2);
        return new(MathF.Round(low.X / Point) * Point, MathF.Round(low.Y / Point) * Point);
    }

    private uint Target(uint texture)
    {
        var target = gl.GenFramebuffer();
        RenderPassGuard.Open(gl, target);
        gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, texture, 0, layer);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
        return target;
    }
}
