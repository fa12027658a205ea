namespace Engine.Desktop.Drawing;

internal enum AtticKind { Buffer, VertexArray, Texture, Framebuffer, Renderbuffer }
