namespace Roguelike.Network;

/// <summary>Tells clients that a foe raises his arm, and when the blow will land by the clock that all share.</summary>
public sealed class NetworkWindupWire : NetworkBehaviour
{
    private const double Shortest = .05, Longest = 20;

    /// <summary>Clocks that run unevenly are no news.</summary>
    private const double HeldUp = .05;

    private readonly Synced<double> strikeAtNetworkTime;
    private readonly Synced<byte> windupKind;
    private readonly Synced<float> telegraphRange;
    private readonly Synced<bool> windingUp;
    private Foe? foe;

    public NetworkWindupWire()
    {
        strikeAtNetworkTime = Share(0.0, (_, _) =>
        {
            if (IsReplica && windingUp!.Value) foe!.HoldClientWindup(Left);
        });
        windupKind = Share<byte>(0);
        telegraphRange = Share(0f, within: static range => Math.Clamp(range, 0, 60));
        // The last to arrive: by then the others are known.
        windingUp = Share(false, (before, now) =>
        {
            if (before == now || !IsReplica) return;
            foe!.SetClientWindup(now, now ? Left : -1, (Windup)windupKind!.Value, telegraphRange!.Value);
        });
    }

    /// <summary>Who rolls when it is over is heard by the host in time.</summary>
    private float Left => (float)Math.Clamp(
        strikeAtNetworkTime.Value - Net.Session!.Time - RoguelikeNetworkManager.Lag / 2, Shortest, Longest);

    protected override void OnCreate() => foe = Get<Foe>();

    protected override void OnUpdate()
    {
        if (!IsServer) return;
        if (foe!.IsWindingUp)
        {
            var strikeAt = Net.Session!.Time + (foe.StrikeAt - Clock.Now);
            if (!windingUp.Value) (windupKind.Value, telegraphRange.Value) = ((byte)foe.Windup, foe.TelegraphRange);
            // Whoever hits him holds the blow up.
            if (!windingUp.Value || strikeAt > strikeAtNetworkTime.Value + HeldUp) strikeAtNetworkTime.Value = strikeAt;
        }
        windingUp.Value = foe.IsWindingUp;
    }
}
