using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

/// <summary>Brings what a player has bought between matches into his village.</summary>
public interface IPlayerProgressionPort
{
    CommandResult Apply(PlayerId actor);
}
