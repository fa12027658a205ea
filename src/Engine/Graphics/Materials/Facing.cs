namespace Engine.Graphics;

/// <summary>Which sides of a triangle are drawn.</summary>
public enum Facing { Front, Back, Both }
