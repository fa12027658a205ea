namespace Engine.Desktop;

/// <summary>There is no window or no OpenGL to draw with. The message says in one sentence what to do.</summary>
public sealed class GraphicsException(string message) : Exception(message);
