using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Operations;

namespace Engine.Analyzers;

/// <summary>Tells values that can't be destroyed objects: they came through OrNull() or a search, directly or by way of a local.</summary>
internal static class LivingValues
{
    public static bool Contains(IOperation value, DestroyableTypes mortals) => Contains(value, mortals, []);

    private static bool Contains(IOperation value, DestroyableTypes mortals, HashSet<ISymbol> asked)
    {
        value = DestroyedIsAbsent.Plain(value);
        return DestroyedIsAbsent.IsNull(value) || value switch
        {
            IInstanceReferenceOperation or IObjectCreationOperation => true,
            IInvocationOperation call => mortals.AreFilteredBy(call.TargetMethod),
            IConditionalAccessOperation access => Contains(access.WhenNotNull, mortals, asked),
            IConditionalOperation { WhenFalse: { } otherwise } choice =>
                Contains(choice.WhenTrue, mortals, asked) && Contains(otherwise, mortals, asked),
            ICoalesceOperation choice => Contains(choice.Value, mortals, asked) && Contains(choice.WhenNull, mortals, asked),
            ILocalReferenceOperation local => !asked.Add(local.Local) || AreAllWrites(local, mortals, asked),
            _ => false,
        };
    }

    private static bool AreAllWrites(ILocalReferenceOperation read, DestroyableTypes mortals, HashSet<ISymbol> asked)
    {
        IOperation body = read;
        while (body.Parent is not null) body = body.Parent;
        var declared = false;
        foreach (var operation in body.Descendants())
        {
            switch (operation)
            {
                case IVariableDeclaratorOperation declaration when IsIt(declaration.Symbol):
                    declared = true;
                    if (declaration.GetVariableInitializer() is { } first && !Contains(first.Value, mortals, asked)) return false;
                    break;
                case IAssignmentOperation { Target: ILocalReferenceOperation written } assignment when IsIt(written.Local):
                    if (!Contains(assignment.Value, mortals, asked)) return false;
                    break;
                case ILocalReferenceOperation { Parent: IArgumentOperation { Parameter.RefKind: not RefKind.None } or ITupleOperation } handed
                    when IsIt(handed.Local) && IsWritten(handed):
                    return false;
            }
        }
        return declared;

        bool IsIt(ISymbol symbol) => SymbolEqualityComparer.Default.Equals(symbol, read.Local);
    }

    private static bool IsWritten(ILocalReferenceOperation handed) =>
        handed.Parent is IArgumentOperation
        || handed.Parent?.Parent is IDeconstructionAssignmentOperation whole && whole.Target == handed.Parent;
}
