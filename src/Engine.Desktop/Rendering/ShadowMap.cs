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
    private readonly uint liveTarget, shownTarget;
    private readonly uint[] keptTargets;

    /// <summary>Areas that have changed since the finished layer was last brought up to date.</summary>
    private readonly ShadowSpots restored = new();

    /// <summary>Areas of the live layer in which moving things are drawn.</summary>
    private readonly ShadowSpots drawn = new();

    /// <summary>Which of the two textures for still things is in use.</summary>
    private int keptIndex;

    /// <param name="reach">Metres around the eye that the map must cover.</param>
    public ShadowMap(GL gl, ShadowPainter painter, ShadowTextures textures, int layer, float reach)
    {
        (this.gl, this.painter, this.textures) = (gl, painter, textures);
        (this.layer, this.reach, size) = (layer, reach, textures.Size);
        Width = reach * 2 * (1 + Slack);
        liveTarget = MakeTarget(textures.Live);
        shownTarget = MakeTarget(textures.Shown);
        keptTargets = [MakeTarget(textures.Kept[0]), MakeTarget(textures.Kept[1])];
    }

    /// <summary>Width of the window in metres.</summary>
    public float Width { get; }

    /// <summary>The window's lower left corner in the sun's view, across and up.</summary>
    public Vector2 Low { get; private set; }

    public PixelBox Whole => new(0, 0, size, size);

    /// <summary>Areas that the last scrolling left empty.</summary>
    public List<PixelBox> EmptyAreas { get; } = [];

    /// <summary>Metres that a point of the map covers.</summary>
    private float PointSize => Width / size;

    public void Dispose()
    {
        foreach (var target in (ReadOnlySpan<uint>)[liveTarget, shownTarget, .. keptTargets]) DeletionQueue.Add(DeletionKind.Framebuffer, target);
    }

    /// <summary>Returns the matrix from the sun's view to OpenGL's picture of this window.</summary>
    /// <param name="low">Metres along the light at which the window's depth begins.</param>
    /// <param name="depth">Metres from there to where it ends.</param>
    public Matrix4x4 View(float low, float depth) =>
        Matrix4x4.CreateTranslation(-Low.X, -Low.Y, -low)
        * Matrix4x4.CreateScale(2 / Width, 2 / Width, 2 / depth)
        * Matrix4x4.CreateTranslation(-1, -1, -1);

    public void Centre(Vector2 eye) => Low = Snapped(eye);

    /// <summary>Moves the window when the eye has gone too far, and keeps what is still in it. False when nothing is.</summary>
    public bool Follow(Vector2 eye)
    {
        EmptyAreas.Clear();
        var distance = eye - (Low + new Vector2(Width / 2));
        if (MathF.Max(MathF.Abs(distance.X), MathF.Abs(distance.Y)) < reach * Slack) return true;
        var moved = Snapped(eye);
        int right = (int)MathF.Round((moved.X - Low.X) / PointSize), up = (int)MathF.Round((moved.Y - Low.Y) / PointSize);
        Low = moved;
        PixelBox remaining = new(Math.Max(0, -right), Math.Max(0, -up), Math.Min(size, size - right), Math.Min(size, size - up));
        if (remaining.IsEmpty) return false;
        var previous = textures.Kept[keptIndex];
        keptIndex = 1 - keptIndex;
        Open(keptTargets[keptIndex], remaining);
        painter.Copy(previous, layer, right, up);
        EmptyAreas.Add(right > 0 ? new(remaining.Right, 0, size, size) : new(0, 0, remaining.Left, size));
        EmptyAreas.Add(up > 0 ? new(remaining.Left, remaining.High, remaining.Right, size) : new(remaining.Left, 0, remaining.Right, remaining.Low));
        restored.Add(Whole);
        return true;
    }

    /// <summary>Returns the points of the map that a box in the sun's view covers.</summary>
    public PixelBox AreaOf(in Bounds box)
    {
        if (box.IsEmpty) return default;
        var (low, high) = ((box.Low - new Vector3(Low, 0)) / PointSize, (box.High - new Vector3(Low, 0)) / PointSize);
        // Two points more on each side; the right and high ends are the first beyond the box.
        return new(ToPoint(low.X - 2), ToPoint(low.Y - 2), ToPoint(high.X + 3), ToPoint(high.Y + 3));

        int ToPoint(float point) => (int)Math.Clamp(point, 0, size);
    }

    /// <summary>Starts drawing into an area of the layer that keeps still things.</summary>
    public void BeginStill(in PixelBox spot)
    {
        Open(keptTargets[keptIndex], spot);
        restored.Add(spot);
    }

    /// <summary>Resets the live layer to the still things.</summary>
    public void Restore()
    {
        restored.AddAll(drawn);
        drawn.Clear();
        for (var i = 0; i < restored.Count; i++)
        {
            Open(liveTarget, restored[i]);
            painter.Copy(textures.Kept[keptIndex], layer, 0, 0);
        }
    }

    /// <summary>Starts drawing into an area of the live layer.</summary>
    public void BeginLive(in PixelBox spot)
    {
        Open(liveTarget, spot);
        drawn.Add(spot);
    }

    /// <summary>Copies the finished areas to the layer that shaders read.</summary>
    public void Show()
    {
        restored.AddAll(drawn);
        if (restored.Count == 0) return;
        gl.Disable(EnableCap.ScissorTest);
        RenderPassGuard.Open(gl, liveTarget, shownTarget);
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
        return new(MathF.Round(low.X / PointSize) * PointSize, MathF.Round(low.Y / PointSize) * PointSize);
    }

    private uint MakeTarget(uint texture)
    {
        var target = gl.GenFramebuffer();
        RenderPassGuard.Open(gl, target);
        gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, texture, 0, layer);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
        return target;
    }
}
