using Application.Commands;

namespace Harness.Match;

/// <summary>Somebody who plays a match by looking at it and giving orders.</summary>
public interface IHarnessBotPolicy
{
    /// <summary>What he wants done now, in this order.</summary>
    IReadOnlyList<ICommand> Decide(HarnessBotSnapshot snapshot);
}
