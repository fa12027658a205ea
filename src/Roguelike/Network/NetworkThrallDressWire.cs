using SharedKernel.Teams;

namespace Roguelike.Network;

/// <summary>Tells clients what sets a thrall apart, and when he has changed sides: they too point out who is a foe.</summary>
public sealed class NetworkThrallDressWire : NetworkBehaviour
{
    private readonly Synced<byte> dress;
    private readonly Synced<bool> changedSides;
    private ThrallWarrior? thrall;

    public NetworkThrallDressWire()
    {
        dress = Share<byte>(0, (before, now) =>
        {
            if (before == 0 && now == 0 || thrall == null) return;
            thrall.ShowAs(now);
            Log.Info($"[Roguelike] client thrall dress {now}");
        });
        changedSides = Share(false, (_, now) =>
        {
            if (now && thrall != null && !thrall.IsDead) thrall.ChangeSides(TeamId.Team1);
        });
    }

    protected override void OnCreate() => thrall = Get<ThrallWarrior>();

    protected override void OnClientStart()
    {
        // A dead thrall falls, lies and sinks by himself on every machine.
        if (IsReplica && Get<HealthComponent>() is { } health) health.OnDeath += () => Get<NetworkTransform>()!.Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (IsServer && thrall != null) (dress.Value, changedSides.Value) = (thrall.Kind.Worn, thrall.HasChangedSides);
    }
}
