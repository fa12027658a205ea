using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Application;

/// <summary>What constructors do with what they are given.</summary>
internal static class Arguments
{
    /// <summary>The dependency itself, or an error that names the missing one.</summary>
    public static T Required<T>([NotNull] T? dependency, [CallerArgumentExpression(nameof(dependency))] string? name = null)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(dependency, name);
        return dependency;
    }

    /// <summary>A list of one's own, which later changes to the source don't reach. Nothing gives an empty one.</summary>
    public static IReadOnlyList<T> Copy<T>(IEnumerable<T>? source) => Array.AsReadOnly<T>([.. source ?? []]);
}
