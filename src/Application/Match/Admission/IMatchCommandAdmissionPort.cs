using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Admission;

public interface IMatchCommandAdmissionPort
{
    /// <summary>Whether the simulation runs and the player has a village in it.</summary>
    CommandResult Authorize(PlayerId actor);
}
