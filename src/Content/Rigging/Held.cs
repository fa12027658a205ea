namespace Content.Rigging;

/// <summary>The room that a thing in a hand takes up: from the fist ahead, behind it, and around its far end.</summary>
/// <param name="BothEdges">Whether either edge of it cuts.</param>
public readonly record struct Held(float Ahead, float Behind, float Thick = .02f, bool BothEdges = false)
{
    public Held Resized(float size) => this with { Ahead = Ahead * size, Behind = Behind * size, Thick = Thick * size };
}
