namespace Roguelike.Foes;

/// <summary>
/// Base of all foes, men and giants: what they have in common, how they choose a target and how they walk. How they fight is up to each
/// class.
/// </summary>
public abstract class Foe : Component
{
    /// <summary>Seconds between two searches for a target.</summary>
    private const float RetargetEvery = .5f;

    private static readonly HashSet<string> WindupEndsLogged = new(StringComparer.Ordinal);

    private readonly WedgeWatch wedge = new();
    private readonly Detour detour = new();
    private BodyWalking footing;
    private WoundWatch wounds;
    // Seconds by which hits have delayed the announced blow; infinite if they can't.
    private float delayedSeconds;
    private double nextRetargetTime;

    /// <summary>Raised when the dead body has sunk into the ground.</summary>
    public event Action<Foe>? OnDied;

    /// <summary>Metres in a second.</summary>
    public float MoveSpeed { get; set; }

    /// <summary>Degrees in a second.</summary>
    public float TurnSpeed { get; set; }

    /// <summary>Metres.</summary>
    public float AttackRange { get; set; }

    public float WindupSeconds { get; set; }

    public abstract FoeKind Kind { get; }

    /// <summary>Whether the foe announces a blow, so that fighters nearby guard themselves or step away.</summary>
    public bool IsWindingUp { get; protected internal set; }

    public Windup Windup { get; protected set; }

    /// <summary>Game time at which the announced blow lands.</summary>
    public double StrikeAt { get; protected set; }

    /// <summary>Metres that the announced blow reaches.</summary>
    public abstract float TelegraphRange { get; }

    public CombatTargetComponent? Self { get; private set; }

    public CombatTargetComponent? Target { get; protected internal set; }

    public HealthComponent? Health { get; private set; }

    public RigAnimator? Rig { get; private set; }

    public bool IsDead { get; private set; }

    protected CharacterBody? Walker { get; private set; }

    protected internal bool IsAttacking { get; set; }

    protected bool IsFlinching { get; set; }

    protected Vector3 At => Transform.Position;

    protected Vector3 Forward => Transform.Forward;

    /// <summary>Seed that gives each foe a voice of his own.</summary>
    protected int VoiceSeed => Owner.Id;

    protected bool HasLivingTarget => Target != null && Target.IsAlive;

    public abstract void Configure(float health, float damage, float speed);

    /// <summary>Makes the foe faster. Called when a wave takes too long.</summary>
    public abstract void Enrage();

    /// <summary>Shows on a guest's machine that a foe begins or ends a wind-up on the host.</summary>
    public abstract void SetClientWindup(bool winding, float remainingSeconds, Windup kind, float range);

    /// <summary>Called on a guest's machine when an announced blow is delayed, with the seconds that are left.</summary>
    public void HoldClientWindup(float remainingSeconds)
    {
        if (IsWindingUp) StrikeAt = Clock.Now + remainingSeconds;
    }

    /// <summary>Logs the first wind-up on a guest's machine that ends with a blow, and the first that ends without.</summary>
    protected static void LogWindupEnd(string kind, bool struck)
    {
        var line = $"[{kind}] client windup ended: {(struck ? "strike" : "cancel")}";
        if (WindupEndsLogged.Add(line)) Log.Info(line);
    }

    protected override void OnCreate()
    {
        Add<Footfalls>();
        Walker = Get<CharacterBody>();
        Self = Get<CombatTargetComponent>();
        Health = Get<HealthComponent>();
        Rig = Get<RigAnimator>();
        if (Health == null) return;
        wounds = new(Health);
        Health.OnDeath += Die;
        Health.OnHealthChanged += _ => HandleWound(wounds.Look(Health));
    }

    /// <param name="loss">Health that the foe has lost; below 0 when he was healed.</param>
    protected abstract void HandleWound(float loss);

    /// <summary>Called once when the foe dies, to let his body fall.</summary>
    protected abstract void Fall();

    /// <summary>Removes the foe for good.</summary>
    protected void Vanish()
    {
        OnDied?.Invoke(this);
        Owner.Destroy();
    }

    /// <summary>Sets the most health that the foe can have, and heals him fully.</summary>
    protected void SetHealth(float max)
    {
        if (Health == null) return;
        Health.SetMaxHealth(max, preserveHealthRatio: false);
        Health.ResetToFull();
        wounds = new(Health);
    }

    /// <summary>Looks for the nearest opponent every half second.</summary>
    protected void SeekTarget()
    {
        if (Clock.Now < nextRetargetTime) return;
        nextRetargetTime = Clock.Now + RetargetEvery;
        Nearest<CombatTargetComponent> nearest = new(At);
        if (Self != null)
            foreach (var other in SceneQuery.All<CombatTargetComponent>())
                if (Hostiles.AreHostile(other, Self) && !Stealth.Hides(other)) nearest.Weigh(other, other.Position, AttractionFactor(other));
        Target = nearest.Found;
    }

    /// <summary>Makes the foe look for a target in the next frame.</summary>
    protected void RetargetNow() => nextRetargetTime = 0;

    /// <summary>Factor for the squared distance to a target: below 1 it attracts foes.</summary>
    protected virtual float AttractionFactor(CombatTargetComponent target) => 1;

    protected Vector3 OffsetTo(Vector3 point) => Ground.Flat(point - At);

    /// <summary>Turns toward a direction for one frame, at a multiple of the usual speed.</summary>
    protected internal void Face(Vector3 direction, float rate = 1) => BodyWalking.Turn(Transform, direction, TurnSpeed * rate);

    protected void Walk(Vector3 velocity) => footing.WalkSmoothly(Walker, velocity);

    /// <summary>Returns the offset to where the foe can go straight if obstacles hold him up on the way to his target, otherwise null.</summary>
    /// <param name="reach">Metres from the target from which he needn't get nearer.</param>
    protected Vector3? WayPastObstacles(Vector3 toTarget, float reach)
    {
        var way = ArenaPassage.WayTo(At, toTarget);
        return Walker != null ? detour.Lead(Walker, way, way == toTarget ? reach : 0, MoveSpeed) : null;
    }

    /// <summary>Frees the foe if he wants to walk but has been stuck for a while.</summary>
    protected void FreeIfStuck(Vector3 direction)
    {
        if (Walker != null && wedge.Tick(At)) SteerAssist.Unwedge(Walker, direction);
    }

    /// <param name="firm">Whether hits can't delay this blow.</param>
    protected internal void BeginWindup(Windup kind, float seconds, bool firm = false)
    {
        IsWindingUp = true;
        Windup = kind;
        delayedSeconds = firm ? float.PositiveInfinity : 0;
        StrikeAt = Clock.Now + seconds;
    }

    /// <summary>Delays the announced blow after a good hit, up to a limit for all hits together.</summary>
    protected void DelayWindup(float seconds, float maxDelay)
    {
        if (!IsWindingUp || delayedSeconds >= maxDelay) return;
        var more = MathF.Min(seconds, maxDelay - delayedSeconds);
        delayedSeconds += more;
        StrikeAt += more;
        Log.Info("[Roguelike] enemy windup delayed");
    }

    private void Die()
    {
        if (IsDead) return;
        IsDead = true;
        StopRoutines();
        IsAttacking = IsWindingUp = false;
        Fall();
    }
}
