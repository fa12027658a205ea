namespace Engine.Graphics;

/// <summary>How much a point light matters. Among equals the nearest go first.</summary>
public enum LightRank { Usual, First, Last }
