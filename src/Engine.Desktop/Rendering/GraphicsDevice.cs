using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Draws the engine's scenes with OpenGL 3.3.</summary>
internal sealed unsafe partial class GraphicsDevice : Device
{
    private readonly GL gl;
    private readonly TextureUnits textures;
    private readonly SurfaceState surface;
    private readonly ShaderVariants programs;
    private readonly PosedBodies bodies;
    private readonly ShadowPainter shadowPainter;
    private readonly SceneBlock scene;
    private readonly PostProcessing postProcessing;
    private readonly CanvasPainter canvases;
    private readonly TargetPool targetPool;
    private readonly ShadowCasters casters = new();
    private readonly DrawList list = new();
    private readonly List<Camera> cameras = [];
    private readonly StreamBuffer copies, corners, joints;
    private readonly uint cornerArray;
    private readonly bool hasWindow;
    private TargetBuffer screen;
    private TargetBuffer? drawnCopy, drawnTarget;
    private int posedParts, repeats, changes;

    /// <param name="hasWindow">Whether there is a window to draw into; otherwise a picture of the same size takes its place.</param>
    public GraphicsDevice(GL gl, int width, int height, bool hasWindow)
    {
        (this.gl, this.hasWindow) = (gl, hasWindow);
        var name = Screen.Device = gl.GetStringS(StringName.Renderer) ?? "";
        IsSoftware = name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader");
        RenderPassGuard.Begin(IsSoftware);
        (textures, surface, programs, bodies, scene) = (new(gl, IsSoftware), new(gl), new(gl), new(gl), new(gl));
        shadowPainter = new(gl, programs, surface, bodies, textures);
        postProcessing = new(gl, programs, textures, surface);
        canvases = new(gl, programs, textures, surface, scene);
        targetPool = new(gl);
        (copies, corners) = (new(gl, BufferTargetARB.ArrayBuffer), new(gl, BufferTargetARB.ArrayBuffer));
        joints = new(gl, BufferTargetARB.ElementArrayBuffer);
        cornerArray = BatchArray();
        screen = ScreenOf(width, height);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Enable(EnableCap.ProgramPointSize);

        // Vertices without a normal or a colour count as facing up and white.
        gl.VertexAttrib4(1, 0f, 1f, 0f, 0f);
        gl.VertexAttrib4(2, 1f, 1f, 1f, 1f);
        for (uint i = 3; i < 6; i++) gl.VertexAttrib4(i, 0f, 0f, 0f, 0f);
    }

    /// <summary>Whether the processor does the work of a graphics card.</summary>
    public bool IsSoftware { get; }

    public int Triangles { get; private set; }

    public int Draws { get; private set; }

    /// <summary>Draws everything that the enabled cameras see, and the interface over it.</summary>
    public void DrawFrame()
    {
        Begin();
        CheckSceneNeeds();
        (Triangles, Draws, posedParts, handedOver, repeats, changes) = (0, 0, 0, 0, 0, 0);
        var castBefore = shadowPainter.Count;
        cameras.Clear();
        foreach (var camera in Find.All<Camera>())
            if (camera.Enabled) cameras.Add(camera);
        cameras.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Id.CompareTo(b.Id));
        if (cameras.Count == 0) ClearTarget(screen);
        foreach (var camera in cameras) Draw(camera, camera.Target is { } target ? BufferOf(target) : screen, whole: false);
        casters.EndFrame();
        RenderStatistics.LastFrame = new(Draws, Triangles, shadowPainter.Count - castBefore, posedParts)
            { InstancedDraws = repeats, ShaderChanges = changes };
        WarmNext();
        lacksInterface = isWaiting = true;
        if (!IsSoftware) Complete();
        Screenshot.SavePending();
    }

    public void Resize(int width, int height)
    {
        Show();
        screen.Dispose();
        screen = ScreenOf(width, height);
    }

    /// <summary>Waits until everything requested so far is drawn.</summary>
    public void Finish()
    {
        Complete();
        gl.Finish();
    }

    public override void Render(Camera camera, RenderTarget target)
    {
        Begin();
        Draw(camera, BufferOf(target), whole: true);
    }

    public override void Draw(CanvasBatch canvas, RenderTarget target)
    {
        Begin();
        canvases.Draw(canvas, BufferOf(target));
    }

    public override void Copy(Texture from, RenderTarget to, Material? through)
    {
        Begin();
        postProcessing.Copy(from, BufferOf(to), through);
    }

    public override void Paint(BatchBuffer shapes, RenderTarget target, Material material)
    {
        Begin();
        drawnTarget = BufferOf(target);
        if (drawnCopy?.Width != drawnTarget.Width || drawnCopy.Height != drawnTarget.Height
            || drawnCopy.IsFloatingPoint != drawnTarget.IsFloatingPoint)
        {
            drawnCopy?.Dispose();
            drawnCopy = new(gl, drawnTarget.Width, drawnTarget.Height, deep: false, drawnTarget.IsFloatingPoint);
        }
        drawnCopy.Bind();
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        if (shapes.IndexCount == 0 || programs.Of(material, null, many: false, shaded: false) is not { } program) return;
        gl.BindVertexArray(cornerArray);
        corners.Fill(shapes.Vertices);
        joints.Fill(shapes.Indices);
        program.Use();
        program.Apply(textures, material, null);
        surface.Depth(DepthUse.None);
        surface.Faces(Facing.Both);
        surface.Blend(material.Blend);
        gl.DrawElements(PrimitiveType.Triangles, (uint)shapes.IndexCount, DrawElementsType.UnsignedInt, null);
    }

    public override void Read(RenderTarget? target, int left, int low, int width, int height, Span<byte> into)
    {
        if (target is null) Complete();
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, (target is null ? screen : BufferOf(target)).Name);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        fixed (byte* pixels = into)
            gl.ReadPixels(left, low, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);

        // Alpha means nothing on the screen, so the copy is made opaque.
        for (var i = 3; target is null && i < width * height * 4; i += 4) into[i] = 255;
    }

    private TargetBuffer ScreenOf(int width, int height) =>
        hasWindow ? TargetBuffer.Window(gl, width, height) : new TargetBuffer(gl, width, height, deep: true);

    private void Begin()
    {
        DeletionQueue.Clear(gl);
        textures.Forget();
    }

    private void ClearTarget(TargetBuffer target)
    {
        target.Bind();
        surface.Depth(DepthUse.Write);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    /// <summary>
    /// Copies the last painting to the texture that shaders read. Shaders never read a texture that is being drawn into: a software
    /// renderer would stop at every change of material to finish it.
    /// </summary>
    private void CopyToTarget()
    {
        if (drawnTarget is not null) drawnCopy!.CopyTo(drawnTarget);
        drawnTarget = null;
    }

    private TargetBuffer BufferOf(RenderTarget target)
    {
        CopyToTarget();
        if (target.DeviceData is not TargetBuffer buffer) target.DeviceData = buffer =
            new(gl, target.Width, target.Height, deep: !target.IsFloatingPoint, bright: target.IsFloatingPoint);
        return buffer;
    }

    private uint BatchArray()
    {
        var array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners.Name);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, joints.Name);
        ReadOnlySpan<(uint Place, int Parts, int Offset)> layout = [(0, 3, 0), (2, 4, 12), (3, 4, 28), (1, 3, 44)];
        foreach (var (place, parts, offset) in layout)
        {
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribPointer(place, parts, VertexAttribPointerType.Float, false, (uint)sizeof(BatchVertex), (void*)offset);
        }
        return array;
    }
}
