using Content.Rigging;

namespace Content.Bodies;

/// <summary>Everything needed to build one body: a skeleton and the pieces that hang on it, before its size is applied.</summary>
public sealed class Blueprint(string name, Physique build)
{
    public string Name { get; } = name;
    public Skeleton Skeleton { get; } = new(build);
    public List<Piece> Pieces { get; } = [];

    public Blueprint Add(params IEnumerable<Piece> pieces)
    {
        Pieces.AddRange(pieces);
        return this;
    }
}
