namespace Engine.Graphics;

/// <summary>Precedence of a point light. Among equals the nearest go first.</summary>
public enum LightRank { Usual, First, Last }
