namespace Roguelike.Foes;

/// <summary>
/// What the fire serpent can do. A move poses the neck, shows where it will land and says so through <see cref="Struck"/> when it
/// does; what it costs is the boss's affair. Only the ground that it sets alight hurts by itself.
/// </summary>
[Order(8100)]
public sealed partial class SarmakMoves : Component
{
    /// <summary>Blue fire lies on the ground in patches this far apart.</summary>
    private const float LaneStep = 2.6f, LaneSeconds = 3.5f, ZoneSeconds = 5.5f;

    private SerpentRig rig = null!;
    private float sooner;
    private double biteAt = -1;
    private WeakSpotGlow? throat;
    private bool shines;

    /// <summary>A move, and the two points it needs.</summary>
    public event Action<string, Vector3, Vector3>? Struck;

    /// <summary>A move, and what makes it quicker or wider than usual.</summary>
    /// <param name="Prey">The number in the session of the hero whom it turns to.</param>
    public readonly record struct Cue(string Move, bool Raging, float SweepArc, uint Prey = 0);

    public static float RageWindupFactor => UlmarGiant.EpicRage(.5f, .75f);

    public static int RageVolleyBalls => (int)UlmarGiant.EpicRage(2, 0);

    public SerpentRig Rig => rig;

    public bool Busy { get; private set; }

    /// <summary>The fire shows in its throat, which is the moment to strike it.</summary>
    public bool ThroatBared { get; private set; }

    public bool Raging { get; set; }

    public int VolleyBalls { get; set; } = 5;

    public float BiteWindup { get; set; } = .9f;

    /// <summary>In degrees.</summary>
    public float SweepArc { get; set; } = 140;

    public float BedDamage { get; set; } = 6;

    /// <summary>The team that its fire spares.</summary>
    public CombatTeam? ZoneSpares { get; set; }

    private Vector3 Mouth => rig.MouthPosition;

    private Vector3 MouthGround => Ground.Flat(rig.MouthPosition);

    private Vector3 NeckGround => Ground.Flat(rig.NeckBasePosition);

    /// <summary>Seconds until a bite that reaches a place comes down, or -1.</summary>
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
        _ => throw new WireException($"no serpent knows the move {move}"),
    };

    /// <summary>Does what it did on another machine.</summary>
    /// <param name="lag">Its blows come by so many seconds sooner; but not its breath, whose lane follows its prey almost to the end.</param>
    public void Follow(Cue cue, float lag)
    {
        Abort();
        (Raging, SweepArc, sooner) = (cue.Raging, cue.SweepArc, lag);
        Run(Play(cue.Move));
    }

    /// <summary>Lets the throat shine for as long as it can be struck. Answers whether that begins now.</summary>
    public bool ShineThroat(bool bared)
    {
        if (throat == null) return false;
        throat.Show(bared ? 1.6f : 0);
        var opens = bared && !shines;
        shines = bared;
        if (!opens) return false;
        var at = throat.Transform.Position;
        JuiceKit.PlaySeskaHit(at, knee: true);
        DamagePopup.SpawnText(at + Vector3.UnitY, "THROAT!", WeakSpotGlow.Gold, .08f);
        return true;
    }

    /// <summary>Ends whatever it does, at once.</summary>
    public void Abort()
    {
        StopRoutines();
        Douse();
        ClearPose();
        (Busy, ThroatBared, biteAt) = (false, false, -1);
    }

    /// <summary>Its fire hangs on nothing, and would go on in the air when the body is taken away in the middle of a breath.</summary>
    protected override void OnDestroy() => Douse();

    protected override void OnCreate()
    {
        rig = Get<SerpentRig>()!;
        if (rig.Throat is var head && head != null) throat = WeakSpotGlow.Add("ThroatGlow", head, 2.4f);
    }

    protected override void OnLateUpdate() => AimJet();

    private float Hurried(float windup) => Raging ? UlmarGiant.RageWindup(windup, RageWindupFactor) : windup;

    /// <summary>The same for a blow that a player answers at the moment at which he sees it land.</summary>
    private float Timely(float windup) => MathF.Max(Hurried(windup) - sooner, 0);

    private Vector3 TargetGround() =>
        Ground.Flat(rig.Target != null ? rig.Target.Position : Transform.Position + Transform.Forward * 8);
}
