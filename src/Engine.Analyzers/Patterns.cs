using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Operations;

namespace Engine.Analyzers;

/// <summary>What patterns ask, and of which value.</summary>
internal static class Patterns
{
    public static readonly OperationKind[] Kinds =
    [
        OperationKind.ConstantPattern, OperationKind.DeclarationPattern, OperationKind.TypePattern, OperationKind.RecursivePattern,
    ];

    /// <summary>Whether a pattern tells null from an object. One that asks for a narrower type doesn't: it sorts kinds.</summary>
    public static bool ChecksForNull(IPatternOperation pattern) => pattern switch
    {
        IConstantPatternOperation constant => DestroyedIsAbsent.IsNull(constant.Value),
        IDeclarationPatternOperation declaration => !declaration.MatchesNull && !Narrows(pattern, declaration.MatchedType),
        ITypePatternOperation type => !Narrows(pattern, type.MatchedType),
        IRecursivePatternOperation recursive => !Narrows(pattern, recursive.MatchedType),
        _ => false,
    };

    private static bool Narrows(IPatternOperation pattern, ITypeSymbol? matched) =>
        matched is not null
        && !pattern.SemanticModel!.Compilation.ClassifyCommonConversion(pattern.InputType, matched).IsImplicit;

    /// <summary>The value that a pattern or case looks at; the pattern itself when the value lies within another one.</summary>
    public static IOperation? Examined(IOperation pattern)
    {
        switch (pattern.Parent)
        {
            case IIsPatternOperation test: return test.Value;
            case ISwitchExpressionArmOperation { Parent: ISwitchExpressionOperation choice }: return choice.Value;
            case ISwitchCaseOperation { Parent: ISwitchOperation choice }: return choice.Value;
            case IPatternCaseClauseOperation or INegatedPatternOperation or IBinaryPatternOperation: return Examined(pattern.Parent);
            case IRecursivePatternOperation parent when Examined(parent) is ITupleOperation tuple:
                var index = parent.DeconstructionSubpatterns.IndexOf((IPatternOperation)pattern);
                return index >= 0 ? tuple.Elements[index] : pattern;
            default: return pattern;
        }
    }
}
