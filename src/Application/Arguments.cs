using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Application;

/// <summary>Checks and copies the arguments of constructors.</summary>
internal static class Arguments
{
    /// <summary>Returns the dependency, or throws an error that names the missing one.</summary>
    public static T Required<T>([NotNull] T? dependency, [CallerArgumentExpression(nameof(dependency))] string? name = null)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(dependency, name);
        return dependency;
    }

    /// <summary>Returns a copy that later changes to the source don't reach. Null gives an empty list.</summary>
    public static IReadOnlyList<T> Copy<T>(IEnumerable<T>? source) => Array.AsReadOnly<T>([.. source ?? []]);
}
