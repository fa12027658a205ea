namespace Roguelike.Network;

/// <summary>Puts the fire serpent in a giant's place on clients too, and lets it do there what it does on the host.</summary>
public sealed class NetworkSerpentWire : NetworkBehaviour
{
    private const int LongestName = 20;

    private readonly Synced<bool> serpent, bared;
    private readonly RemoteCall<Act> play;
    private SarmakMoves? moves;

    static NetworkSerpentWire() => Codecs.Register<Act>(
        static (to, act) =>
        {
            to.Text(act.Move);
            to.Bool(act.Raging);
            to.Float(act.SweepArc);
        },
        static from => new(from.Text(LongestName), from.Bool(), from.Float(0, 360)));

    public NetworkSerpentWire()
    {
        serpent = Share(false, (_, now) =>
        {
            if (now && moves == null) moves = SarmakBoss.PutInPlace(Owner).Get<SarmakMoves>();
        });
        bared = Share(false);
        play = Call<Act>(CallWay.ToAll, nameof(Play), Show);
    }

    public void Play(Act act)
    {
        serpent.Value = true;
        play.Invoke(act);
    }

    protected override void OnServerStart() => serpent.Value = Get<SarmakBoss>() != null;

    protected override void OnClientStart()
    {
        if (IsReplica && Get<HealthComponent>() is { } health) health.OnDeath += Die;
    }

    protected override void OnUpdate()
    {
        if (IsServer && Get<SarmakBoss>() is { } boss) (serpent.Value, bared.Value) = (true, boss.ThroatBared);
        if (moves == null) return;
        moves.ShowThroat(bared.Value);
        var nearest = SceneQuery.Nearest<PlayerController>(Transform.Position, static hero => !hero.IsDead);
        moves.Rig.Target = nearest != null ? nearest.Transform : null;
    }

    private void Show(Act act)
    {
        if (moves == null || !IsReplica) return;
        moves.Abort();
        (moves.Raging, moves.SweepArc) = (act.Raging, act.SweepArc);
        moves.Run(moves.Play(act.Move));
    }

    private void Die()
    {
        if (moves == null) return;
        moves.Abort();
        moves.ShowThroat(false);
        SarmakBoss.LayDown(moves);
        moves = null;
    }

    /// <summary>A move, and what its pace and its reach hang on.</summary>
    public readonly record struct Act(string Move, bool Raging, float SweepArc);
}
