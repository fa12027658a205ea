/*
 * Lets a player's gathering place be chosen or cleared, with the outcome reported as a
 * CommandResult.
 */
using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

/// <summary>Where each player's warriors gather.</summary>
public interface IDeploymentPort
{
    CommandResult Select(PlayerId actor, SceneEntityId destinationId);

    CommandResult Clear(PlayerId actor);
}
