namespace Engine.Graphics;

/// <summary>Whether something throws a shadow. What is <see cref="Only"/> a shadow can't be seen itself.</summary>
public enum ShadowMode { Off, On, Only }
