namespace Content.Rigging;

/// <summary>The room that a thing in a hand takes up: from the fist ahead, behind it, and around its far end.</summary>
public readonly record struct Held(float Ahead, float Behind, float Thick = .02f)
{
    public Held Resized(float size) => new(Ahead * size, Behind * size, Thick * size);
}
