using Engine.Graphics;
using Silk.NET.OpenGL;
using PixelFormat = Silk.NET.OpenGL.PixelFormat;

namespace Engine.Desktop.Rendering;

/// <summary>A picture that can be drawn into, with or without depth.</summary>
internal sealed unsafe class TargetBuffer : DeviceResource
{
    private readonly GL gl;
    private readonly uint depth;

    public TargetBuffer(GL gl, int width, int height, bool hasDepth = true, bool isFloatingPoint = false)
    {
        (this.gl, Width, Height, IsFloatingPoint) = (gl, width, height, isFloatingPoint);
        Colour = gl.GenTexture();
        Name = gl.GenFramebuffer();
        gl.BindTexture(TextureTarget.Texture2D, Colour);
        gl.TexImage2D(
            TextureTarget.Texture2D, 0, isFloatingPoint ? InternalFormat.Rgba16f : InternalFormat.Rgba8, (uint)width, (uint)height, 0,
            PixelFormat.Rgba, isFloatingPoint ? PixelType.HalfFloat : PixelType.UnsignedByte, null);
        Set(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);
        RenderPassGuard.Open(gl, Name);
        gl.FramebufferTexture2D(
            FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Colour, 0);
        if (!hasDepth) return;
        depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(
            FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, depth);

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }

    private TargetBuffer(GL gl, int width, int height) => (this.gl, Width, Height) = (gl, width, height);

    /// <summary>OpenGL's name of the framebuffer; 0 is the window.</summary>
    public uint Name { get; }

    public uint Colour { get; }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Whether colours may exceed 1.</summary>
    public bool IsFloatingPoint { get; }

    /// <summary>Returns the window itself as a target, so that a finished picture needn't be copied there.</summary>
    public static TargetBuffer Window(GL gl, int width, int height) => new(gl, width, height);

    public void Bind()
    {
        RenderPassGuard.Open(gl, Name);
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <summary>Copies the colours into another target of the same size.</summary>
    public void CopyTo(TargetBuffer other)
    {
        RenderPassGuard.Open(gl, Name, other.Name);
        gl.BlitFramebuffer(
            0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    protected override void Free()
    {
        if (Name == 0) return;
        DeletionQueue.Add(DeletionKind.Framebuffer, Name);
        DeletionQueue.Add(DeletionKind.Texture, Colour);
        if (depth != 0) DeletionQueue.Add(DeletionKind.Renderbuffer, depth);
    }
}
