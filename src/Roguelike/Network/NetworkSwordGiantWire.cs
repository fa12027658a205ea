namespace Roguelike.Network;

/// <summary>Shows clients where the giantess with the great sword will strike, and when her knees are bare.</summary>
public sealed class NetworkSwordGiantWire : NetworkBehaviour
{
    /// <summary>She shows no blow for longer.</summary>
    private const float Longest = 5;

    private readonly Synced<bool> knees;
    private readonly RemoteCall<Threat> warn;
    private SeskaMoves moves = null!;

    static NetworkSwordGiantWire() => Codecs.Register<Threat>(
        static (to, threat) =>
        {
            to.Byte((byte)threat.Move);
            to.Vector(threat.At);
            to.Vector(threat.Way);
            to.Float(threat.Seconds);
        },
        static from => new(from.OneOf<SeskaMoves.Move>(), from.Vector(), from.Vector(), from.Float(0, Longest)));

    public NetworkSwordGiantWire()
    {
        knees = Share(false, (_, exposed) => moves.WireKnees(exposed));
        warn = Call<Threat>(CallWay.ToAll, nameof(Warn), Show);
    }

    public void Warn(Threat threat) => warn.Invoke(threat);

    protected override void OnCreate() => moves = Get<SeskaMoves>()!;

    protected override void OnUpdate()
    {
        if (IsServer) knees.Value = moves.KneesExposed;
    }

    private void Show(Threat threat)
    {
        if (IsReplica) moves.Mark(threat.Move, threat.At, threat.Way, threat.Seconds);
    }

    /// <summary>A move, where it begins and which way it goes, and how long until then.</summary>
    public readonly record struct Threat(SeskaMoves.Move Move, Vector3 At, Vector3 Way, float Seconds);
}
