using SharedKernel.Identifiers;

namespace Application.Scopes;

/// <summary>A new id every time.</summary>
public sealed class NewCorrelationIdSource : ICorrelationIdSource
{
    public CorrelationId Next() => CorrelationId.New();
}
