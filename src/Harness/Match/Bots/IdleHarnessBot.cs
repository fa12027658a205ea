using Application.Commands;

namespace Harness.Match;

/// <summary>Watches.</summary>
public sealed class IdleHarnessBot : IHarnessBotPolicy
{
    public IReadOnlyList<ICommand> Decide(HarnessBotSnapshot snapshot) => [];
}
