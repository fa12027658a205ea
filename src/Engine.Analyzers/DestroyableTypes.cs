using Microsoft.CodeAnalysis;

namespace Engine.Analyzers;

/// <summary>
/// The types whose values may be destroyed engine objects. An interface counts when an engine object of this project or of
/// one below it carries it, an open generic unless its constraints rule engine objects out.
/// </summary>
internal sealed class DestroyableTypes
{
    private readonly INamedTypeSymbol engineObject;
    private readonly Lazy<HashSet<ISymbol>> interfaces;

    private DestroyableTypes(INamedTypeSymbol engineObject, Compilation compilation)
    {
        this.engineObject = engineObject;
        interfaces = new(() => FindInterfaces(compilation));
    }

    public static DestroyableTypes? In(Compilation compilation) =>
        compilation.GetTypeByMetadataName("Engine.EngineObject") is { } engineObject ? new(engineObject, compilation) : null;

    public bool Contains(ITypeSymbol type) => type switch
    {
        ITypeParameterSymbol open => !open.HasValueTypeConstraint && open.ConstraintTypes.All(Contains),
        { TypeKind: TypeKind.Interface } => interfaces.Value.Contains(type.OriginalDefinition),
        _ => IsEngineObject(type),
    };

    /// <summary>Whether a method never returns a destroyed object: the engine's own searches skip them, and OrNull() gives null for one.</summary>
    public bool AreFilteredBy(IMethodSymbol method) =>
        method.Name is "OrNull" or "Get" or "GetInParents" or "GetInChildren" or "First" or "Named"
        && SymbolEqualityComparer.Default.Equals(method.ContainingAssembly, engineObject.ContainingAssembly);

    private static IEnumerable<INamedTypeSymbol> Types(INamespaceOrTypeSymbol within)
    {
        foreach (var member in within.GetMembers())
        {
            if (member is not INamespaceOrTypeSymbol inner) continue;
            if (inner is INamedTypeSymbol type) yield return type;
            foreach (var deeper in Types(inner)) yield return deeper;
        }
    }

    private HashSet<ISymbol> FindInterfaces(Compilation compilation)
    {
        var engine = engineObject.ContainingAssembly;
        var found = compilation.SourceModule.ReferencedAssemblySymbols
            .Where(assembly => assembly.Modules.Any(module => module.ReferencedAssemblies.Contains(engine.Identity)))
            .Append(engine).Append(compilation.Assembly)
            .SelectMany(assembly => Types(assembly.GlobalNamespace)).Where(IsEngineObject)
            .SelectMany(static type => type.AllInterfaces).Select(static type => type.OriginalDefinition)
            .Where(static type => type.ContainingNamespace.ToDisplayString().Split('.')[0] != "System");
        return new(found, SymbolEqualityComparer.Default);
    }

    private bool IsEngineObject(ITypeSymbol? type)
    {
        for (; type is not null; type = type.BaseType)
            if (SymbolEqualityComparer.Default.Equals(type, engineObject)) return true;
        return false;
    }
}
