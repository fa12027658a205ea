namespace Engine.Graphics;

/// <summary>Whether a surface hides what comes later, is only hidden itself, or cares for neither.</summary>
internal enum DepthUse { Write, Test, None }
