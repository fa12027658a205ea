using Application.Commands;

namespace Harness.Match;

/// <summary>Watches and gives no orders.</summary>
public sealed class IdleHarnessBot : IHarnessBotPolicy
{
    public IReadOnlyList<ICommand> Decide(HarnessBotSnapshot snapshot) => [];
}
