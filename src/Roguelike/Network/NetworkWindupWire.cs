namespace Roguelike.Network;

/// <summary>Tells guests that a foe is winding up for a blow, and when the blow will land by the session's clock.</summary>
public sealed class NetworkWindupWire : NetworkBehaviour
{
    /// <summary>Seconds to a blow that are accepted from a host, at least and at most.</summary>
    private const double Shortest = .05, Longest = 20;

    /// <summary>Seconds of delay from which a blow counts as held up. Less is only the unevenness of the clocks.</summary>
    private const double DelayThreshold = .05;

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
        // Arrives last, so that the other values are known by then.
        windingUp = Share(false, (before, now) =>
        {
            if (before == now || !IsReplica) return;
            foe!.SetClientWindup(now, now ? Left : -1, (Windup)windupKind!.Value, telegraphRange!.Value);
        });
    }

    /// <summary>Seconds until the blow lands, shortened so that the host hears in time of a player who rolls at the end.</summary>
    private float Left => (float)Math.Clamp(
        strikeAtNetworkTime.Value - Identity.Session!.Time - RoguelikeNetworkManager.RoundTripSeconds / 2, Shortest, Longest);

    protected override void OnCreate() => foe = Get<Foe>();

    protected override void OnUpdate()
    {
        if (!IsServer) return;
        if (foe!.IsWindingUp)
        {
            var strikeAt = Identity.Session!.Time + (foe.StrikeAt - Clock.Now);
            if (!windingUp.Value) (windupKind.Value, telegraphRange.Value) = ((byte)foe.Windup, foe.TelegraphRange);
            // A hit on the foe delays its blow.
            if (!windingUp.Value || strikeAt > strikeAtNetworkTime.Value + DelayThreshold) strikeAtNetworkTime.Value = strikeAt;
        }
        windingUp.Value = foe.IsWindingUp;
    }
}
