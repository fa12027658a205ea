/*
 * Declares the call that activates a buff for a given player.
 */
using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

public interface IBuffActivationPort
{
    CommandResult Activate(PlayerId actor, CatalogId buffId);
}
