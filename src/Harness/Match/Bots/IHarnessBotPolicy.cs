using Application.Commands;

namespace Harness.Match;

/// <summary>A bot that plays a match: it looks at the state and gives orders.</summary>
public interface IHarnessBotPolicy
{
    /// <summary>Returns the orders to carry out now, the first one first.</summary>
    IReadOnlyList<ICommand> Decide(HarnessBotSnapshot snapshot);
}
