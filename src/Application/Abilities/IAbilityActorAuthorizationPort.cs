using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Abilities;

public interface IAbilityActorAuthorizationPort
{
    /// <summary>Whether this player may use abilities in the match.</summary>
    CommandResult Authorize(PlayerId actor);
}
