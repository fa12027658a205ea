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
            if (start.Compilation.GetTypeByMetadataName("Engine.EngineObject") is not { } root
                || start.Compilation.AssemblyName is "Engine" or "Engine.Desktop") return;
            Check(OperationKind.ConditionalAccess, static operation => ((IConditionalAccessOperation)operation).Operation);
            Check(OperationKind.Coalesce, static operation => ((ICoalesceOperation)operation).Value);
            Check(OperationKind.CoalesceAssignment, static operation => ((ICoalesceAssignmentOperation)operation).Target);
            Check(OperationKind.IsPattern, static operation =>
                (IIsPatternOperation)operation is var test && AsksForLife(test.Pattern) ? test.Value : null);
            start.RegisterOperationAction(CompareOpenTypes, OperationKind.Binary);

            void Check(OperationKind kind, Func<IOperation, IOperation?> tested) => start.RegisterOperationAction(
                context => Judge(context, tested(context.Operation), root), kind);
        });
    }

    /// <summary>A pattern that only names types doesn't.</summary>
    private static bool AsksForLife(IPatternOperation pattern) => pattern switch
    {
        INegatedPatternOperation not => AsksForLife(not.Pattern),
        IBinaryPatternOperation both => AsksForLife(both.LeftPattern) || AsksForLife(both.RightPattern),
        ITypePatternOperation or IDeclarationPatternOperation or IDiscardPatternOperation => false,
        _ => true,
    };

    private static void Judge(OperationAnalysisContext context, IOperation? tested, INamedTypeSymbol root)
    {
        while (tested is IConversionOperation conversion) tested = conversion.Operand;
        if (tested is null || !IsEngineObject(tested.Type, root)
            || tested is IInvocationOperation { TargetMethod: var method } && FindsOnlyLiving(method, root)) return;
        context.ReportDiagnostic(Diagnostic.Create(Rule, tested.Syntax.GetLocation(), tested.Type!.Name));
    }

    /// <summary>The engine's own searches find no destroyed object, and OrNull() is for the rest.</summary>
    private static bool FindsOnlyLiving(IMethodSymbol method, INamedTypeSymbol root) =>
        method.Name is "OrNull" or "Get" or "GetInParents" or "GetInChildren" or "First" or "Named"
        && SymbolEqualityComparer.Default.Equals(method.ContainingAssembly, root.ContainingAssembly);

    /// <summary>On an interface or an open generic even == only compares references.</summary>
    private static void CompareOpenTypes(OperationAnalysisContext context)
    {
        var operation = (IBinaryOperation)context.Operation;
        if (operation.OperatorMethod is not null
            || operation.OperatorKind is not (BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals)) return;
        var (left, right) = (Plain(operation.LeftOperand), Plain(operation.RightOperand));
        var tested = IsNull(right) ? left : IsNull(left) ? right : null;
        if (tested?.Type is { TypeKind: TypeKind.Interface or TypeKind.TypeParameter } type)
            context.ReportDiagnostic(Diagnostic.Create(Rule, tested.Syntax.GetLocation(), type.Name));
    }

    private static IOperation Plain(IOperation operation) =>
        operation is IConversionOperation conversion ? Plain(conversion.Operand) : operation;

    private static bool IsNull(IOperation operation) => operation.ConstantValue is { HasValue: true, Value: null };

    private static bool IsEngineObject(ITypeSymbol? type, INamedTypeSymbol root)
    {
        if (type is ITypeParameterSymbol open) return open.ConstraintTypes.Any(bound => IsEngineObject(bound, root));
        for (; type is not null; type = type.BaseType)
            if (SymbolEqualityComparer.Default.Equals(type, root)) return true;
        return false;
    }
}
