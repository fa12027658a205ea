using SharedKernel.Teams;

namespace Roguelike.Network;

/// <summary>
/// Tells guests what kind of thrall this is, whether he bows, and when he has changed sides, since their machines also point out foes.
/// </summary>
public sealed class NetworkThrallDressWire : NetworkBehaviour
{
    private readonly Synced<byte> dress, bow;
    private readonly Synced<bool> changedSides;
    private ThrallWarrior? thrall;

    public NetworkThrallDressWire()
    {
        dress = Share<byte>(0, (before, now) =>
        {
            if (before == 0 && now == 0 || thrall == null) return;
            thrall.ShowHostKind(now);
            Log.Info($"[Roguelike] client thrall dress {now}");
        });
        bow = Share<byte>(0, (_, degrees) =>
        {
            if (thrall != null) thrall.BowDegrees = degrees;
        });
        changedSides = Share(false, (_, now) =>
        {
            if (now && thrall != null && !thrall.IsDead) thrall.ChangeSides(TeamId.Team1);
        });
    }

    protected override void OnCreate() => thrall = Get<ThrallWarrior>();

    protected override void OnClientStart()
    {
        // A thrall who was free before this player joined would hang on the chain of another giant.
        if (IsReplica && changedSides.Value) Get<ChainBound>().OrNull()?.TakeOffChain();
        // Every machine lets a dead thrall fall, lie and sink by itself, so it no longer follows the host's positions.
        if (IsReplica && Get<HealthComponent>() is { } health) health.OnDeath += () => Get<NetworkTransform>()!.Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (IsServer && thrall != null)
            (dress.Value, bow.Value, changedSides.Value) = (thrall.Kind.Worn, thrall.BowDegrees, thrall.HasChangedSides);
    }
}
