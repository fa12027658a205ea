using System.Diagnostics.CodeAnalysis;

namespace Harness.Probes;

/// <summary>
/// Meshes that replace those of units where a probe draws them in another way. There is one table for meshes that the graphics card
/// poses, and one for those with a skeleton.
/// </summary>
public sealed record ArmyMeshes(params ArmyMeshes.Pair[] Pairs)
{
    /// <summary>Finds the replacement of a mesh. Only the first pair of that mesh counts, even if it has none.</summary>
    public bool TryFind(Mesh source, [NotNullWhen(true)] out Mesh? replacement)
    {
        replacement = Array.Find(Pairs, pair => ReferenceEquals(pair.Source, source)).Replacement;
        return replacement is not null;
    }

    public readonly record struct Pair(Mesh Source, Mesh? Replacement);
}
