using SharedKernel.Identifiers;

namespace Application.Scopes;

public interface ICorrelationIdSource
{
    CorrelationId Next();
}
