namespace Engine.Desktop.Rendering;

internal enum AtticKind { Buffer, VertexArray, Texture, Framebuffer, Renderbuffer }
