namespace Content.Rigging;

/// <summary>Space that a held thing takes up, in metres: ahead of the fist, behind it, and the radius around its far end.</summary>
/// <param name="BothEdges">Whether both of its edges cut.</param>
public readonly record struct HeldBounds(float Ahead, float Behind, float EndRadius = .02f, bool BothEdges = false)
{
    public HeldBounds Resized(float size) => this with { Ahead = Ahead * size, Behind = Behind * size, EndRadius = EndRadius * size };
}
