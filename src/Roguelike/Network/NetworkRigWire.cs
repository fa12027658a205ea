namespace Roguelike.Network;

/// <summary>Repeats a body's actions and its guard on every guest's machine.</summary>
public sealed class NetworkRigWire : NetworkBehaviour
{
    /// <summary>Most seconds that a blow or any other action takes.</summary>
    private const float Longest = 60;

    private readonly Synced<bool> guards, shrugsOffHits;
    private readonly RemoteCall<Told> play;
    private RigAnimator? rig;
    private int logged;

    static NetworkRigWire()
    {
        Codecs.Register<RigAnimator.Cue>(
            static (to, cue) =>
            {
                to.Byte((byte)cue.Kind);
                to.Signed((int)cue.Action);
                to.Float(cue.A);
                to.Float(cue.B);
                to.Bool(cue.Flag);
                to.Bool(cue.At is not null);
                to.Vector(cue.At ?? default);
            },
            static from =>
            {
                var (kind, action) = (from.OneOf<RigAnimator.CueKind>(), (RigAnimator.Action)from.Int());
                if (!Enum.IsDefined(action)) throw new WireException($"there is no action {action}");
                var (a, b, flag, aimed, at) = (from.Float(0, Longest), from.Float(0, Longest), from.Bool(), from.Bool(), from.Vector());
                return new(kind, action, a, b, flag, aimed ? at : null);
            });
        Codecs.Register<Told>(
            static (to, told) =>
            {
                Codecs.Of<RigAnimator.Cue>().Write(to, told.Cue);
                to.Double(told.Since);
            },
            static from => new(Codecs.Of<RigAnimator.Cue>().Read(from), from.Double()));
    }

    public NetworkRigWire()
    {
        guards = Share(false, (_, on) =>
        {
            if (rig != null) rig.SwordGuard = on;
        });
        shrugsOffHits = Share(false, (_, on) =>
        {
            if (rig != null) rig.ShrugsOffHits = on;
        });
        play = Call<Told>(CallWay.ToAll, nameof(RpcPlay), Play);
    }

    public void RpcPlay(RigAnimator.Cue cue) => play.Invoke(new(cue, Identity.Session!.Time));

    protected override void OnCreate() => rig = Get<RigAnimator>();

    protected override void OnServerStart()
    {
        if (rig != null) rig.Cued += RpcPlay;
    }

    protected override void OnServerStop()
    {
        if (rig != null) rig.Cued -= RpcPlay;
    }

    protected override void OnUpdate()
    {
        if (IsServer && rig != null) (guards.Value, shrugsOffHits.Value) = (rig.SwordGuard, rig.ShrugsOffHits);
    }

    private void Play(Told told)
    {
        if (!IsReplica || rig == null) return;
        var cue = told.Cue;
        var late = RoguelikeNetworkManager.HeldUp(told.Since);
        if (cue.Kind is RigAnimator.CueKind.Dodge or RigAnimator.CueKind.Strike && late >= cue.A + cue.B) return;
        rig.Play(cue with { A = MathF.Max(cue.A - late, 0) });
        var bit = 1 << ((int)cue.Kind & 31);
        if ((logged & bit) != 0) return;
        logged |= bit;
        Log.Info($"[Roguelike] client rig cue {cue.Kind} {cue.Action} on {Name} #{Identity.NetId}{(Identity.IsMine ? " (own hero)" : "")}");
    }

    /// <param name="Since">When the action began, on the host's clock.</param>
    private readonly record struct Told(RigAnimator.Cue Cue, double Since);
}
