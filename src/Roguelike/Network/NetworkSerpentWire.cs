namespace Roguelike.Network;

/// <summary>Puts the fire serpent in a giant's place on clients too, and lets it do there what it does on the host.</summary>
public sealed class NetworkSerpentWire : NetworkBehaviour
{
    private const int LongestName = 20;

    private readonly Synced<bool> serpent, bared;
    private readonly RemoteCall<SarmakMoves.Cue> play;
    private SarmakMoves? moves;

    static NetworkSerpentWire() => Codecs.Register<SarmakMoves.Cue>(
        static (to, cue) =>
        {
            to.Text(cue.Move);
            to.Bool(cue.Raging);
            to.Float(cue.SweepArc);
        },
        static from => new(from.Text(LongestName), from.Bool(), from.Float(0, 360)));

    public NetworkSerpentWire()
    {
        serpent = Share(false, (_, now) =>
        {
            if (now && moves == null) moves = SarmakBoss.PutInPlace(Owner).Get<SarmakMoves>();
        });
        bared = Share(false);
        play = Call<SarmakMoves.Cue>(CallWay.ToAll, nameof(Play), Show);
    }

    public void Play(SarmakMoves.Cue cue)
    {
        serpent.Value = true;
        play.Invoke(cue);
    }

    protected override void OnServerStart() => serpent.Value = Get<SarmakBoss>() != null;

    protected override void OnClientStart()
    {
        if (IsReplica && Get<HealthComponent>() is { } health) health.OnDeath += Die;
    }

    protected override void OnUpdate()
    {
        if (IsServer && Get<SarmakBoss>() is var boss && boss != null) (serpent.Value, bared.Value) = (true, boss.ThroatBared);
        if (moves == null) return;
        moves.ShineThroat(bared.Value);
        var nearest = SceneQuery.Nearest<PlayerController>(Transform.Position, static hero => !hero.IsDead);
        moves.Rig.Target = nearest != null ? nearest.Transform : null;
    }

    private void Show(SarmakMoves.Cue cue)
    {
        if (moves != null && IsReplica) moves.Follow(cue, RoguelikeNetworkManager.Lag);
    }

    private void Die()
    {
        if (moves == null) return;
        moves.Abort();
        SarmakBoss.LayDown(moves);
        moves = null;
    }
}
