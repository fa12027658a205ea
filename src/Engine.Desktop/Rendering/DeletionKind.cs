namespace Engine.Desktop.Rendering;

internal enum DeletionKind { Buffer, VertexArray, Texture, Framebuffer, Renderbuffer }
