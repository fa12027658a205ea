namespace Roguelike.Network;

/// <summary>Puts the fire serpent in a giant's place on clients too, and lets it do there what it does on the host.</summary>
public sealed class NetworkSerpentWire : NetworkBehaviour
{
    private readonly Synced<bool> serpent;
    private readonly RemoteCall<string> play;
    private SarmakMoves? moves;

    public NetworkSerpentWire()
    {
        serpent = Share(false, (_, now) =>
        {
            if (now && moves == null) moves = SarmakBoss.PutInPlace(Owner).Get<SarmakMoves>();
        });
        play = Call<string>(CallWay.ToAll, nameof(Play), Show);
    }

    public void Play(string move)
    {
        serpent.Value = true;
        play.Invoke(move);
    }

    protected override void OnServerStart() => serpent.Value = Get<SarmakBoss>() != null;

    protected override void OnClientStart()
    {
        if (IsReplica && Get<HealthComponent>() is { } health) health.OnDeath += Die;
    }

    protected override void OnUpdate()
    {
        if (IsServer) serpent.Value |= Get<SarmakBoss>() != null;
        if (moves == null) return;
        var nearest = SceneQuery.Nearest<PlayerController>(Transform.Position, static hero => !hero.IsDead);
        moves.Rig.Target = nearest != null ? nearest.Transform : null;
    }

    private void Show(string move)
    {
        if (moves == null || !IsReplica) return;
        moves.Abort();
        moves.Run(moves.Play(move));
    }

    private void Die()
    {
        if (moves == null) return;
        moves.Abort();
        SarmakBoss.LayDown(moves);
        moves = null;
    }
}
