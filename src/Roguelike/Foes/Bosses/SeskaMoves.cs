namespace Roguelike.Foes;

/// <summary>
/// The moves of the giantess with the great sword. Her brain, <see cref="SeskaBoss"/>, chooses among them; each is shown before it
/// lands. Her weak spots are the knees, which a hero exposes by dodging her landing or parrying her blade.
/// </summary>
[Order(10500)]
public sealed partial class SeskaMoves : Component, IDirectionalDefense
{
    /// <summary>Factors for the wind-ups and for the walking speed while Seska rages.</summary>
    private const float RageWindupFactor = .5f, RageSpeedFactor = 1.4f;

    /// <summary>Metres that Seska leaves to a target who has something solid behind him, within <see cref="BackRoom"/> metres.</summary>
    private const float TargetRoom = 2.4f, BackRoom = 1.2f;

    /// <summary>Degrees a second that turn Seska around within one frame.</summary>
    private const float AtOnce = 100000;

    /// <summary>Degrees a second from which Seska's armour rustles as she turns.</summary>
    private const float RustleRate = 260;

    /// <summary>Seconds between two such sounds.</summary>
    private const float RustleEvery = .4f;

    private RigAnimator? rig;
    private CharacterBody? body;
    private HealthComponent? health;
    private CombatTargetComponent? self;
    private float blowReach, lastYaw;
    private double blowAt = -1, spinAt = -1, nextRustle;
    private Vector3 blowFrom;
    private bool spinning;

    /// <summary>Raised at each moment of a move, with its name and some details. The harness records them.</summary>
    public event Action<string, string>? Beat;

    /// <summary>Seconds of a move: its wind-up, the move itself, and the recovery, in which Seska is open.</summary>
    public record struct Timing(float Windup, float Active, float Recover);

    public float MoveSpeed { get; set; } = 4.4f;

    /// <summary>Degrees in a second.</summary>
    public float TurnSpeed { get; set; } = 420;

    /// <summary>Damage of which every blow does a share. At 0 Seska only shows her moves.</summary>
    public float Damage { get; set; }

    public Transform? Target { get; set; }

    public bool Raging { get; set; }

    /// <summary>Whether a move is under way.</summary>
    public bool Busy { get; private set; }

    public bool Guarding { get; private set; }

    private float Size => Transform.Scale.Y;

    private Vector3 At => Transform.Position;

    private Vector3 Forward => Transform.Forward;

    private Vector3 Waist => At + Vector3.UnitY * (1.2f * Size);

    /// <summary>Returns the seconds until a blow of Seska's sword reaches a place, or -1.</summary>
    public static float BlowIn(Vector3 place) => SecondsUntil(place, static she => (she.blowAt, she.blowFrom, she.blowReach));

    /// <summary>Returns the seconds until Seska's spin reaches a place, or -1.</summary>
    public static float SpinIn(Vector3 place) => SecondsUntil(place, static she => (she.spinAt, she.At, SpinRadius));

    /// <summary>Returns the seconds until Seska lands on a place, or -1.</summary>
    public static float LandingIn(Vector3 place) => SecondsUntil(place, static she => (she.landingAt, she.landingPoint, she.landingRadius));

    /// <summary>Makes Seska fiercer with each phase: her wind-ups get shorter, and more blows follow each other.</summary>
    public void Escalate(int phase)
    {
        var factor = phase <= 2 ? .9f : .8f;
        foreach (ref var timing in (Span<Timing>)timings.AsSpan(0, Paced)) timing.Windup *= factor;
        (comboBlows, hopChain) = phase <= 2 ? (4, 1) : (5, 2);
        Tell("escalate", $"phase {phase}: windups x{factor}, {comboBlows} sweeps, {hopChain} hops");
    }

    protected override void OnCreate()
    {
        rig = Get<RigAnimator>();
        body = Get<CharacterBody>();
        health = Get<HealthComponent>();
        self = Get<CombatTargetComponent>();
        timings = [.. CalmTimings];
    }

    protected override void OnStart()
    {
        AddKneeGlows();
        FindSwordArm();
        var steps = Get<Footfalls>();
        if (steps != null) steps.OnStep += at => Sound("step", () => JuiceKit.PlaySeskaStep(at));
        lastYaw = Ground.Yaw(Forward);
        if (health == null) return;
        lastHealth = health.CurrentHealth;
        health.OnHealthChanged += HandleHealthChanged;
        health.OnDeath += HandleDeath;
    }

    protected override void OnUpdate()
    {
        UpdateKneeGlows();
        var yaw = Ground.Yaw(Forward);
        if (!spinning && Clock.Now >= nextRustle && Clock.Delta > 0
            && MathF.Abs(Angles.Shortest(lastYaw, yaw)) > RustleRate * Clock.Delta)
        {
            nextRustle = Clock.Now + RustleEvery;
            Sound("rustle", () => JuiceKit.PlaySeskaRustle(At));
        }
        lastYaw = yaw;
    }

    private static float SecondsUntil(Vector3 place, Func<SeskaMoves, (double When, Vector3 Centre, float Reach)> pending)
    {
        foreach (var she in SceneQuery.All<SeskaMoves>())
        {
            var (when, centre, reach) = pending(she);
            if (when >= Clock.Now && Ground.Distance(place, centre) <= reach + .5f) return (float)(when - Clock.Now);
        }
        return -1;
    }

    private float ShortenWindup(float windup) => Raging ? UlmarGiant.RageWindup(windup, RageWindupFactor) : windup;

    private Timing TimingOf(Move move) => timings[(int)move] with { Windup = ShortenWindup(timings[(int)move].Windup) };

    private Vector3 ToTarget() => Target != null ? Ground.Flat(Target.Position - At) : default;

    /// <summary>
    /// Moves Seska over the ground, but no nearer to a target whom she hems in. Also moves her a little down, so that she doesn't lose touch
    /// with the ground.
    /// </summary>
    private void Step(Vector3 offset)
    {
        if (body == null || !body.Enabled) return;
        if (Vector3.Dot(offset, ToTarget()) > 0 && HemsTargetIn()) offset = default;
        body.Move(offset - Vector3.UnitY * (2 * Clock.Delta));
    }

    /// <summary>Whether Seska stands so near to a target with a wall behind him that her body may hold him fast there.</summary>
    private bool HemsTargetIn()
    {
        if (Target == null || ToTarget().Length() >= TargetRoom) return false;
        // A cast doesn't find what it touches at its start, so the ball is slimmer than a man who leans against the wall. Friends and foes
        // behind him are no wall, since they move on.
        return Cast.Sphere(Target.Position + Vector3.UnitY, .35f, ToTarget().Unit(), BackRoom, out var hit, triggers: false)
            && hit.Collider is not CharacterBody;
    }

    private void Face(Vector3 direction, float degreesPerSecond)
    {
        direction.Y = 0;
        if (direction.LengthSquared() < 1e-4f) return;
        Transform.Rotation = Rotations.Toward(Transform.Rotation, Rotations.Look(direction), degreesPerSecond * Clock.Delta);
    }

    private void FaceTarget()
    {
        if (Target != null) Face(ToTarget(), AtOnce);
    }

    /// <summary>Waits while Seska staggers, after her knees were exposed.</summary>
    private IEnumerator<Wait> Reel()
    {
        while (Clock.Now < reelUntil && (health == null || !health.IsDead)) yield return Wait.Frame;
    }

    /// <param name="share">Share of Seska's damage that the blow does.</param>
    private void Strike(
        string move, Vector3 origin, Vector3 forward, float range, float arc, float share, float knockback, bool unblockable)
    {
        if (Damage <= 0 || RoguelikeNetworkManager.IsRemoteClient) return;
        var damage = Damage * share * (Raging ? UlmarGiant.BossRageDamage : 1);
        var dealt = MeleeStrike.ArcDamage(
            self, origin, forward, range, arc, new(damage, Knockback: knockback, IsHeavy: true, IsUnblockable: unblockable));
        Tell("damage", $"{dealt:0} dealt (blow {damage:0}{(unblockable ? ", unblockable" : "")})");
        var hero = Find.First<PlayerController>();
        var heroHealth = hero != null && hero.Health != null ? hero.Health.CurrentHealth : -1;
        Log.Info($"[Seska] strike {move}: dealt {dealt:0}, hero hp {heroHealth:0}");
    }

    private void Sound(string name, Action play)
    {
        Tell("sound", name);
        play();
    }

    private void Tell(string beat, string detail = "") => Beat?.Invoke(beat, detail);

    private static string Spot(Vector3 point) => $"({point.X:0.0},{point.Z:0.0})";

    /// <summary>Describes for the log whether the target stands where the blow lands.</summary>
    private string Within(Vector3 centre, float radius)
    {
        if (Target == null) return "no target";
        var distance = Ground.Distance(Target.Position, centre);
        return distance <= radius ? "TARGET IN" : $"target clear ({distance:0.0} m)";
    }

    private string WithinSector(Vector3 centre, float radius, Vector3 forward, float arc)
    {
        if (Target == null) return "no target";
        var offset = Ground.Flat(Target.Position - centre);
        var degreesOff = offset.LengthSquared() < 1e-4f ? 0 : Angles.Between(forward, offset);
        return offset.Length() <= radius && degreesOff <= arc / 2 ? "TARGET IN" : $"target clear ({offset.Length():0.0} m, {degreesOff:0} deg)";
    }

    private string WithinLane(Vector3 start, Vector3 forward, float length, float width)
    {
        if (Target == null) return "no target";
        var offset = Ground.Flat(Target.Position - start);
        float along = Vector3.Dot(forward, offset), offLane = (offset - forward * along).Length();
        return along >= 0 && along <= length && offLane <= width / 2
            ? "TARGET IN" : $"target clear ({along:0.0} m along, {offLane:0.0} m off the lane)";
    }
}
