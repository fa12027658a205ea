namespace Engine.Graphics;

/// <summary>Whether a surface hides what is drawn later, is only hidden itself, neither, or is seen only where something stands before it.</summary>
internal enum DepthUse { Write, Test, None, Behind }
