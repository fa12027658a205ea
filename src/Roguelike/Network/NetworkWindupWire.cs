namespace Roguelike.Network;

/// <summary>Tells clients that a foe raises his arm, and when the blow will land by the clock that all share.</summary>
public sealed class NetworkWindupWire : NetworkBehaviour
{
    private const double Shortest = .05, Longest = 20;

    private readonly Synced<double> strikeAtNetworkTime;
    private readonly Synced<byte> windupKind;
    private readonly Synced<float> telegraphRange;
    private readonly Synced<bool> windingUp;
    private Foe? foe;

    public NetworkWindupWire()
    {
        strikeAtNetworkTime = Share(0.0);
        windupKind = Share<byte>(0);
        telegraphRange = Share(0f, within: static range => Math.Clamp(range, 0, 60));
        // The last to arrive: by then the others are known.
        windingUp = Share(false, (before, now) =>
        {
            if (before == now || !IsReplica) return;
            var left = now ? Math.Clamp(strikeAtNetworkTime!.Value - Net.Session!.Time, Shortest, Longest) : -1;
            foe!.SetClientWindup(now, (float)left, (Windup)windupKind!.Value, telegraphRange!.Value);
        });
    }

    protected override void OnCreate() => foe = Get<Foe>();

    protected override void OnUpdate()
    {
        if (!IsServer || foe!.IsWindingUp == windingUp.Value) return;
        if (foe.IsWindingUp)
        {
            strikeAtNetworkTime.Value = Net.Session!.Time + (foe.StrikeAt - Clock.Now);
            (windupKind.Value, telegraphRange.Value) = ((byte)foe.Windup, foe.TelegraphRange);
        }
        windingUp.Value = foe.IsWindingUp;
    }
}
