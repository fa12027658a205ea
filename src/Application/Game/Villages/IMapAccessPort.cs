using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Game.Villages;

/// <summary>The villages of the campaign map: which are open, which are won.</summary>
public interface IMapAccessPort
{
    CommandResult Enter(CatalogId villageId);

    CommandResult RecordCompleted(CatalogId villageId);

    MapReadModel Read();
}
