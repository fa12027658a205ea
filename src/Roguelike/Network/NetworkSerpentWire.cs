namespace Roguelike.Network;

/// <summary>Replaces a giant with the fire serpent on guests' machines too, and repeats its moves there.</summary>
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
            to.Unsigned(cue.Prey);
            to.Double(cue.Since);
        },
        static from => new(from.Text(LongestName), from.Bool(), from.Float(0, 360), from.UInt(), from.Double()));

    public NetworkSerpentWire()
    {
        serpent = Share(false, (_, now) =>
        {
            if (!now || moves != null) return;
            moves = SarmakBoss.ReplaceGiant(Owner).Get<SarmakMoves>();
            // A player who joins during its rage has been told the colour before there was a serpent.
            if (Get<UlmarGiant>() is { IsRaging: true, AppliedTint: { } tint } giant) giant.ApplyClientTint(tint);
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
        var boss = IsServer ? Get<SarmakBoss>() : null;
        if (boss != null)
        {
            serpent.Value = true;
            bared.Value = boss.ThroatBared;
        }
        if (moves == null) return;
        moves.SetThroatGlow(bared.Value);
        if (moves.Rig.Target != null) return;
        var nearest = SceneQuery.Nearest<PlayerController>(Transform.Position, static hero => !hero.IsDead);
        if (nearest != null) moves.Rig.Target = nearest.Transform;
    }

    private void Show(SarmakMoves.Cue cue)
    {
        if (moves == null || !IsReplica) return;
        // The hero who is nearest here may be another than the one that the serpent has chosen on the host.
        var prey = RoguelikeNetworkManager.Find(cue.Prey);
        if (prey != null) moves.Rig.Target = prey.Transform;
        moves.Follow(cue, RoguelikeNetworkManager.HeadStart(cue.Since));
    }

    private void Die()
    {
        if (moves == null) return;
        moves.Abort();
        // The body leaves the giant before the end of the rage arrives, which would give it its own colours back.
        if (Get<UlmarGiant>() is { IsRaging: true } giant) giant.TintVisual(Colour.White, 0);
        SarmakBoss.ShowDeath(moves);
        moves = null;
    }
}
