using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Engine.Analyzers;

/// <summary>
/// A destroyed engine object equals null, but only by == and !=. Every other test for null takes it for a living one, so on
/// engine objects those are errors unless the value came through OrNull().
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class DestroyedIsAbsent : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "ORV001", "A destroyed object isn't null here", "This takes a destroyed {0} for a living one; compare with == or go through OrNull()",
        "Engine", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(static start =>
        {
            // The engine itself ends its objects' lives and knows what it holds.
            if (start.Compilation.AssemblyName is "Engine" or "Engine.Desktop"
                || DestroyableTypes.In(start.Compilation) is not { } destroyable) return;
            Check(OperationKind.ConditionalAccess, static operation => ((IConditionalAccessOperation)operation).Operation);
            Check(OperationKind.Coalesce, static operation => ((ICoalesceOperation)operation).Value);
            Check(OperationKind.CoalesceAssignment, static operation => ((ICoalesceAssignmentOperation)operation).Target);
            Check(OperationKind.Binary, static operation => ComparedByReference((IBinaryOperation)operation));
            Check(OperationKind.CaseClause, static operation =>
                operation is ISingleValueCaseClauseOperation clause && IsNull(clause.Value) ? Patterns.Examined(operation) : null);
            foreach (var kind in Patterns.Kinds)
                Check(kind, static operation => Patterns.ChecksForNull((IPatternOperation)operation) ? Patterns.Examined(operation) : null);

            void Check(OperationKind kind, Func<IOperation, IOperation?> tested) =>
                start.RegisterOperationAction(context => Judge(context, tested(context.Operation), destroyable), kind);
        });
    }

    internal static IOperation WithoutConversions(IOperation operation) =>
        operation is IConversionOperation conversion ? WithoutConversions(conversion.Operand) : operation;

    internal static bool IsNull(IOperation operation) => WithoutConversions(operation).ConstantValue is { HasValue: true, Value: null };

    private static void Judge(OperationAnalysisContext context, IOperation? tested, DestroyableTypes destroyable)
    {
        if (tested is null) return;
        tested = WithoutConversions(tested);
        var type = tested is IPatternOperation pattern ? pattern.InputType : tested.Type;
        if (type is not null && destroyable.Contains(type) && !LivingValues.Contains(tested, destroyable))
            context.ReportDiagnostic(Diagnostic.Create(Rule, tested.Syntax.GetLocation(), type.Name));
    }

    /// <summary>On an interface or an open generic even == only compares references.</summary>
    private static IOperation? ComparedByReference(IBinaryOperation operation)
    {
        if (operation.OperatorMethod is not null
            || operation.OperatorKind is not (BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals)) return null;
        var (left, right) = (WithoutConversions(operation.LeftOperand), WithoutConversions(operation.RightOperand));
        var tested = IsNull(right) ? left : IsNull(left) ? right : null;
        return tested?.Type is { TypeKind: TypeKind.Interface or TypeKind.TypeParameter } ? tested : null;
    }
}
