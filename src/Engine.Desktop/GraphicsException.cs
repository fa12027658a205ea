namespace Engine.Desktop;

/// <summary>Thrown when there is no window or no OpenGL to draw with. The message says in one sentence what to do.</summary>
public sealed class GraphicsException(string message) : Exception(message);
