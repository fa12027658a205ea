using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

public interface IForceSpawnPort
{
    /// <summary>Pays for warriors and sends them out. Without a destination they go where the last ones were sent.</summary>
    CommandResult Spawn(PlayerId actor, CatalogId unitId, int count, SceneEntityId destinationId);

    CommandResult Recall(PlayerId actor);
}
