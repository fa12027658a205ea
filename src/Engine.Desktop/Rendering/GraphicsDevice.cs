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
    private readonly CanvasPainter canvasPainter;
    private readonly TargetPool targetPool;
    private readonly ShadowCasters casters = new();
    private readonly DrawList list = new();
    private readonly List<Camera> cameras = [];
    private readonly StreamBuffer copies, batchVertices, batchIndices;
    private readonly uint batchArray;
    private readonly bool hasWindow;
    private TargetBuffer screen;
    private TargetBuffer? paintingBuffer, paintingTarget;
    private int posedParts, instancedDraws, shaderChanges;

    /// <param name="hasWindow">Whether there is a window to draw into; otherwise a picture of the same size takes its place.</param>
    public GraphicsDevice(GL gl, int width, int height, bool hasWindow)
    {
        (this.gl, this.hasWindow) = (gl, hasWindow);
        var name = Screen.Device = gl.GetStringS(StringName.Renderer) ?? "";
        IsSoftware = name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader");
        RenderPassGuard.Begin(IsSoftware);
        MeshBuffer.HasBaseInstance = IsSoftware && gl.IsExtensionPresent("GL_ARB_base_instance");
        (textures, surface, programs, bodies, scene) = (new(gl, IsSoftware), new(gl), new(gl), new(gl), new(gl));
        shadowPainter = new(gl, programs, surface, bodies, textures);
        postProcessing = new(gl, programs, textures, surface);
        canvasPainter = new(gl, programs, textures, surface, scene);
        targetPool = new(gl);
        (copies, batchVertices) = (new(gl, BufferTargetARB.ArrayBuffer), new(gl, BufferTargetARB.ArrayBuffer));
        batchIndices = new(gl, BufferTargetARB.ElementArrayBuffer);
        batchArray = MakeBatchArray();
        screen = ScreenOf(width, height);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Enable(EnableCap.ProgramPointSize);

        // Vertices without a normal (attribute 1 in head.glsl) face up, those without a colour (2) are white, and all else is 0.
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
        BeginCall();
        beginsScene = CheckSceneNeeds();
        (Triangles, Draws, posedParts, trianglesHandedOver, instancedDraws, shaderChanges) = (0, 0, 0, 0, 0, 0);
        var castBefore = shadowPainter.Count;
        cameras.Clear();
        foreach (var camera in Find.All<Camera>())
            if (camera.Enabled) cameras.Add(camera);
        cameras.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Id.CompareTo(b.Id));
        if (cameras.Count == 0) ClearTarget(screen);
        foreach (var camera in cameras) Draw(camera, camera.Target is { } target ? BufferOf(target) : screen, onDemand: false);
        casters.EndFrame();
        RenderStatistics.LastFrame = new(Draws, Triangles, shadowPainter.Count - castBefore, posedParts)
            { InstancedDraws = instancedDraws, ShaderChanges = shaderChanges };
        if (!beginsScene) WarmNext();
        lacksInterface = awaitsPresent = true;
        if (!IsSoftware) DrawInterface();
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
        DrawInterface();
        gl.Finish();
    }

    public override void Render(Camera camera, RenderTarget target)
    {
        BeginCall();
        Draw(camera, BufferOf(target), onDemand: true);
    }

    public override void Copy(Texture from, RenderTarget to, Material? through)
    {
        BeginCall();
        postProcessing.Copy(from, BufferOf(to), through);
    }

    public override void Paint(BatchBuffer shapes, RenderTarget target, Material material)
    {
        BeginCall();
        paintingTarget = BufferOf(target);
        if (paintingBuffer?.Width != paintingTarget.Width || paintingBuffer.Height != paintingTarget.Height
            || paintingBuffer.IsFloatingPoint != paintingTarget.IsFloatingPoint)
        {
            paintingBuffer?.Dispose();
            paintingBuffer = new(gl, paintingTarget.Width, paintingTarget.Height, hasDepth: false, paintingTarget.IsFloatingPoint);
        }
        paintingBuffer.Bind();
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        if (shapes.IndexCount == 0 || programs.Of(material, null, instanced: false, takesShadows: false) is not { } program) return;
        gl.BindVertexArray(batchArray);
        batchVertices.Fill(shapes.Vertices);
        batchIndices.Fill(shapes.Indices);
        program.Use();
        program.Apply(textures, material, null);
        surface.Depth(DepthUse.None);
        surface.Faces(Facing.Both);
        surface.Blend(material.Blend);
        gl.DrawElements(PrimitiveType.Triangles, (uint)shapes.IndexCount, DrawElementsType.UnsignedInt, null);
    }

    public override void Read(RenderTarget? target, int left, int low, int width, int height, Span<byte> into)
    {
        if (target is null) DrawInterface();
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, (target is null ? screen : BufferOf(target)).Name);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        fixed (byte* pixels = into)
            gl.ReadPixels(left, low, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);

        // Alpha means nothing on the screen, so the copy is made opaque.
        for (var i = 3; target is null && i < width * height * 4; i += 4) into[i] = 255;
    }

    private TargetBuffer ScreenOf(int width, int height) =>
        hasWindow ? TargetBuffer.Window(gl, width, height) : new TargetBuffer(gl, width, height, hasDepth: true);

    private void BeginCall()
    {
        DeletionQueue.Clear(gl);
        textures.Forget();
    }

    private void ClearTarget(TargetBuffer target)
    {
        target.Bind();
        surface.Depth(DepthUse.Write);
        var colour = RenderSettings.FogColour;
        gl.ClearColor(colour.R, colour.G, colour.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    /// <summary>
    /// Copies the last painting to the texture that shaders read. Shaders never read a texture that is being drawn into: a software
    /// renderer would stop at every change of material to finish it.
    /// </summary>
    private void FinishPainting()
    {
        if (paintingTarget is not null) paintingBuffer!.CopyTo(paintingTarget);
        paintingTarget = null;
    }

    private TargetBuffer BufferOf(RenderTarget target)
    {
        FinishPainting();
        if (target.DeviceData is not TargetBuffer buffer) target.DeviceData = buffer =
            new(gl, target.Width, target.Height, hasDepth: !target.IsFloatingPoint, isFloatingPoint: target.IsFloatingPoint);
        return buffer;
    }

    private uint MakeBatchArray()
    {
        var array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, batchVertices.Name);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, batchIndices.Name);
        // The fields of a BatchVertex in their order: number of the attribute in head.glsl, count of numbers, first byte in the vertex.
        ReadOnlySpan<(uint Attribute, int Numbers, int Offset)> layout = [(0, 3, 0), (2, 4, 12), (3, 4, 28), (1, 3, 44)];
        foreach (var (attribute, numbers, offset) in layout)
        {
            gl.EnableVertexAttribArray(attribute);
            gl.VertexAttribPointer(attribute, numbers, VertexAttribPointerType.Float, false, (uint)sizeof(BatchVertex), (void*)offset);
        }
        return array;
    }
}
