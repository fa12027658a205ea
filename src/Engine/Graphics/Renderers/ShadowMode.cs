namespace Engine.Graphics;

/// <summary>Whether a renderer throws a shadow. With <see cref="Only"/> nothing but the shadow is seen.</summary>
public enum ShadowMode { Off, On, Only }
