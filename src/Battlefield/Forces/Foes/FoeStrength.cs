using Domain.Forces;

namespace Battlefield.Forces;

/// <summary>Holds a foe's current strength, and reports every change.</summary>
[OnlyOne]
public sealed class FoeStrength : Component
{
    private ForceStats? current;

    public event Action<ForceStats>? Changed;

    public bool IsConfigured => current is not null;

    public ForceStats Current => current ?? throw new InvalidOperationException("Force statistics have not been configured.");

    public void Configure(ForceStats stats)
    {
        if (current == stats) return;
        current = stats;
        Changed?.Invoke(stats);
    }
}
