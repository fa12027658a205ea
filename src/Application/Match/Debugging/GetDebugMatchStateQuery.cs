/*
 * Asks for the debug state of a match; the handler reads it from the administration port on each
 * call and keeps no copy.
 */
using Application.Queries;

namespace Application.Match.Debugging;

public sealed record GetDebugMatchStateQuery : IQuery<DebugMatchReadModel>;

internal sealed class GetDebugMatchStateHandler(IDebugMatchAdministrationPort administration)
    : IQueryHandler<GetDebugMatchStateQuery, DebugMatchReadModel>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public DebugMatchReadModel Handle(GetDebugMatchStateQuery query) => administration.ReadDebugState();
}
