namespace Engine.Graphics;

/// <summary>Whether a surface hides what is drawn later, is only hidden itself, or neither.</summary>
internal enum DepthUse { Write, Test, None }
