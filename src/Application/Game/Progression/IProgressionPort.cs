using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Game.Progression;

/// <summary>What a player keeps between matches.</summary>
public interface IProgressionPort
{
    CommandResult Purchase(CatalogId upgradeId);

    ProgressionReadModel Read();
}
