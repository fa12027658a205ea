using System.Diagnostics.CodeAnalysis;

namespace Harness.Probes;

/// <summary>
/// Which mesh takes the place of a unit's own where a probe has it drawn in another way. Each way has a table of its own: one for meshes
/// that the graphics card poses, one for those that fit a skeleton.
/// </summary>
public sealed record ArmyMeshes(params ArmyMeshes.Pair[] Pairs)
{
    /// <summary>Only the first pair of a mesh counts, also when it has nothing to take its place.</summary>
    public bool TryFind(Mesh source, [NotNullWhen(true)] out Mesh? replacement)
    {
        replacement = Array.Find(Pairs, pair => ReferenceEquals(pair.Source, source)).Replacement;
        return replacement is not null;
    }

    public readonly record struct Pair(Mesh Source, Mesh? Replacement);
}
