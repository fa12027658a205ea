namespace Roguelike.Foes;

/// <summary>
/// The moves of the fire serpent. Each poses the neck, shows where it will land, and raises <see cref="Struck"/> when it does; the boss
/// decides about the damage. Only the ground that it sets on fire does damage by itself.
/// </summary>
[Order(8100)]
public sealed partial class SarmakMoves : Component
{
    /// <summary>Metres between patches of blue fire in a lane.</summary>
    private const float LaneStep = 2.6f;

    /// <summary>Seconds that the ground burns after a breath along a lane, and after a sweeping one.</summary>
    private const float LaneSeconds = 3.5f, ZoneSeconds = 5.5f;

    private SerpentRig rig = null!;
    private float lagSeconds;
    private double biteAt = -1;
    private WeakSpotGlow? throat;
    private bool isThroatGlowing;

    /// <summary>
    /// Raised when a move strikes, and in each frame of a breath. After the move's name come its place and a second vector:
    /// <list type="bullet">
    /// <item>bite: the point between the jaws, and the direction of the lunge;</item>
    /// <item>flame: the two ends of the burning line on the ground;</item>
    /// <item>sweep and tail: the centre on the ground, and the direction;</item>
    /// <item>volley: the mouth, and the number of the ball as X, from 0 on;</item>
    /// <item>ring: its centre, and zero.</item>
    /// </list>
    /// </summary>
    public event Action<string, Vector3, Vector3>? Struck;

    /// <summary>A move as guests are told of it. Rage makes it faster, and a sweep may be wider than usual.</summary>
    /// <param name="Prey">Number in the session of the hero to whom it turns.</param>
    public readonly record struct Cue(string Move, bool Raging, float SweepArc, uint Prey = 0, double Since = 0);

    public static float RageWindupFactor => UlmarGiant.EpicRage(.5f, .75f);

    public static int RageVolleyBalls => (int)UlmarGiant.EpicRage(2, 0);

    public SerpentRig Rig => rig;

    public bool Busy { get; private set; }

    /// <summary>Whether fire shows in its throat, which is the moment to strike it.</summary>
    public bool ThroatBared { get; private set; }

    public bool Raging { get; set; }

    public int VolleyBalls { get; set; } = 5;

    /// <summary>Seconds.</summary>
    public float BiteWindup { get; set; } = .9f;

    /// <summary>Degrees that a sweep covers.</summary>
    public float SweepArc { get; set; } = 140;

    /// <summary>Damage of each tick of burning ground.</summary>
    public float BedDamage { get; set; } = 6;

    /// <summary>Team that its fire doesn't hurt.</summary>
    public CombatTeam? ZoneSpares { get; set; }

    private Vector3 Mouth => rig.MouthPosition;

    private Vector3 MouthGround => Ground.Flat(rig.MouthPosition);

    private Vector3 NeckGround => Ground.Flat(rig.NeckBasePosition);

    /// <summary>Returns the seconds until a bite lands that reaches a place, or -1.</summary>
    public static float BiteIn(Vector3 place)
    {
        foreach (var moves in SceneQuery.All<SarmakMoves>())
            if (moves.biteAt >= Clock.Now && Ground.Distance(place, moves.rig.NeckBasePosition) <= moves.rig.Reach + 1)
                return (float)(moves.biteAt - Clock.Now);
        return -1;
    }

    public IEnumerator<Wait> Play(string move) => move switch
    {
        "bite" => Bite(),
        "flame" => Flame(),
        "sweep" => Sweep(),
        "volley" => Volley(),
        "ring" => Ring(),
        "tail" => TailSweep(),
        "flinch" => Flinch(),
        "death" => Death(),
        _ => throw new WireException($"the serpent has no move {move}"),
    };

    /// <summary>Performs a move that the host has begun.</summary>
    /// <param name="lag">
    /// Seconds by which its blows come sooner, to land at the host's time. Its breath doesn't, since that lane follows the target
    /// almost to the end.
    /// </param>
    public void Follow(Cue cue, float lag)
    {
        Abort();
        (Raging, SweepArc, lagSeconds) = (cue.Raging, cue.SweepArc, lag);
        Run(Play(cue.Move));
    }

    /// <summary>Makes the throat glow while it can be struck. Returns whether the glow begins now.</summary>
    public bool SetThroatGlow(bool bared)
    {
        if (throat == null) return false;
        throat.Show(bared ? 1.6f : 0);
        var opens = bared && !isThroatGlowing;
        isThroatGlowing = bared;
        if (!opens) return false;
        var at = throat.Transform.Position;
        JuiceKit.PlaySeskaHit(at, knee: true);
        DamagePopup.SpawnText(at + Vector3.UnitY, "THROAT!", WeakSpotGlow.Gold);
        return true;
    }

    /// <summary>Stops the current move at once.</summary>
    public void Abort()
    {
        StopRoutines();
        RemoveFire();
        ClearPose();
        (Busy, ThroatBared, biteAt) = (false, false, -1);
    }

    /// <summary>Removes the fire. It isn't attached to the body, so it would stay in the air if the body disappeared during a breath.</summary>
    protected override void OnDestroy() => RemoveFire();

    protected override void OnCreate()
    {
        rig = Get<SerpentRig>()!;
        var head = rig.Throat;
        if (head != null) throat = WeakSpotGlow.Add("ThroatGlow", head, 2.4f);
    }

    protected override void OnLateUpdate() => AimJet();

    private float ShortenWindup(float windup) => Raging ? UlmarGiant.RageWindup(windup, RageWindupFactor) : windup;

    /// <summary>Returns the wind-up of a blow that must land at the host's time, since players react to the moment when it does.</summary>
    private float SyncWindup(float windup) => MathF.Max(ShortenWindup(windup) - lagSeconds, 0);

    private Vector3 TargetGround() =>
        Ground.Flat(rig.Target != null ? rig.Target.Position : Transform.Position + Transform.Forward * 8);
}
