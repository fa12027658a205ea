using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Operations;

namespace Engine.Analyzers;

/// <summary>Tells values that can't be destroyed objects: they came through OrNull() or a search, directly or by way of a local.</summary>
internal static class LivingValues
{
    public static bool Contains(IOperation value, DestroyableTypes destroyable) => Contains(value, destroyable, []);

    private static bool Contains(IOperation value, DestroyableTypes destroyable, HashSet<ISymbol> visited)
    {
        value = DestroyedIsAbsent.WithoutConversions(value);
        return DestroyedIsAbsent.IsNull(value) || value switch
        {
            IInstanceReferenceOperation or IObjectCreationOperation => true,
            IInvocationOperation call => destroyable.AreFilteredBy(call.TargetMethod),
            IConditionalAccessOperation access => Contains(access.WhenNotNull, destroyable, visited),
            IConditionalOperation { WhenFalse: { } otherwise } choice =>
                Contains(choice.WhenTrue, destroyable, visited) && Contains(otherwise, destroyable, visited),
            ICoalesceOperation choice => Contains(choice.Value, destroyable, visited) && Contains(choice.WhenNull, destroyable, visited),
            // A local that is being examined already was assigned in a circle, which brings in no new value.
            ILocalReferenceOperation local => !visited.Add(local.Local) || IsAlwaysLiving(local, destroyable, visited),
            _ => false,
        };
    }

    private static bool IsAlwaysLiving(ILocalReferenceOperation read, DestroyableTypes destroyable, HashSet<ISymbol> visited)
    {
        IOperation body = read;
        while (body.Parent is not null) body = body.Parent;
        var declared = false;
        foreach (var operation in body.Descendants())
        {
            switch (operation)
            {
                case IVariableDeclaratorOperation declaration when IsSameLocal(declaration.Symbol):
                    declared = true;
                    if (declaration.GetVariableInitializer() is { } first && !Contains(first.Value, destroyable, visited)) return false;
                    break;
                case IAssignmentOperation { Target: ILocalReferenceOperation written } assignment when IsSameLocal(written.Local):
                    if (!Contains(assignment.Value, destroyable, visited)) return false;
                    break;
                case ILocalReferenceOperation { Parent: IArgumentOperation { Parameter.RefKind: not RefKind.None } or ITupleOperation } handed
                    when IsSameLocal(handed.Local) && IsWritten(handed):
                    return false;
            }
        }
        return declared;

        bool IsSameLocal(ISymbol symbol) => SymbolEqualityComparer.Default.Equals(symbol, read.Local);
    }

    private static bool IsWritten(ILocalReferenceOperation handed) =>
        handed.Parent is IArgumentOperation
        || handed.Parent?.Parent is IDeconstructionAssignmentOperation whole && whole.Target == handed.Parent;
}
