namespace Roguelike.Foes;

/// <summary>
/// Whoever the mountains send against the heroes, man or giant. Here stands what all of them have and can be asked, how they look
/// for somebody to fight and how they walk; how they fight is their own.
/// </summary>
public abstract class Foe : Component
{
    private const float RetargetEvery = .5f;

    private readonly WedgeWatch wedge = new();
    private Footing footing;
    private WoundWatch wounds;
    private float delayed;
    private double nextRetargetTime;

    /// <summary>Told when the body has sunk away.</summary>
    public event Action<Foe>? OnDied;

    public float MoveSpeed { get; set; }

    /// <summary>In degrees a second.</summary>
    public float TurnSpeed { get; set; }

    public float AttackRange { get; set; }

    public float WindupSeconds { get; set; }

    public abstract FoeKind Kind { get; }

    /// <summary>He announces a blow: whoever is near braces or gets out of the way.</summary>
    public bool IsWindingUp { get; protected internal set; }

    public Windup Windup { get; protected set; }

    /// <summary>The game time at which the blow lands.</summary>
    public double StrikeAt { get; protected set; }

    /// <summary>How far the announced blow reaches.</summary>
    public abstract float TelegraphRange { get; }

    public CombatTargetComponent? Self { get; private set; }

    public CombatTargetComponent? Target { get; protected internal set; }

    public HealthComponent? Health { get; private set; }

    public RigAnimator? Rig { get; private set; }

    public bool IsDead { get; private set; }

    protected CharacterBody? Walker { get; private set; }

    protected internal bool Attacking { get; set; }

    protected bool Flinching { get; set; }

    protected Vector3 At => Transform.Position;

    protected Vector3 Forward => Transform.Forward;

    /// <summary>Everybody cries out in a voice of his own.</summary>
    protected int Voice => Owner.Id;

    protected bool HasLivingTarget => Target != null && Target.IsAlive;

    public abstract void Configure(float health, float damage, float speed);

    /// <summary>A wave that drags on makes him faster.</summary>
    public abstract void Enrage();

    /// <summary>Shows on a client what the host's foe begins or ends.</summary>
    public abstract void SetClientWindup(bool winding, float remainingSeconds, Windup kind, float range);

    /// <summary>The blow that a client sees coming has been held up, and lands only after so many seconds.</summary>
    public void HoldClientWindup(float remainingSeconds)
    {
        if (IsWindingUp) StrikeAt = Clock.Now + remainingSeconds;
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

    /// <param name="loss">What was lost; below 0 when he was healed.</param>
    protected abstract void HandleWound(float loss);

    protected abstract void Fall();

    /// <summary>He is gone for good.</summary>
    protected void Vanish()
    {
        OnDied?.Invoke(this);
        Owner.Destroy();
    }

    /// <summary>Gives him another measure of health, and all of it.</summary>
    protected void SetHealth(float most)
    {
        if (Health == null) return;
        Health.SetMaxHealth(most, preserveHealthRatio: false);
        Health.ResetToFull();
        wounds = new(Health);
    }

    /// <summary>Looks now and then whether somebody else has come nearer.</summary>
    protected void SeekTarget()
    {
        if (Clock.Now < nextRetargetTime) return;
        nextRetargetTime = Clock.Now + RetargetEvery;
        Nearest<CombatTargetComponent> nearest = new(At);
        if (Self != null)
            foreach (var other in SceneQuery.All<CombatTargetComponent>())
                if (Hostiles.Is(other, Self) && !Stealth.Hides(other)) nearest.Weigh(other, other.Position, Lure(other));
        Target = nearest.Found;
    }

    protected void SeekAnew() => nextRetargetTime = 0;

    /// <summary>How much farther away than he is somebody seems, by the square: below 1 he draws blows.</summary>
    protected virtual float Lure(CombatTargetComponent target) => 1;

    protected Vector3 WayTo(Vector3 point) => Ground.Flat(point - At);

    protected internal void Face(Vector3 direction, float rate = 1) => Footing.Turn(Transform, direction, TurnSpeed * rate);

    protected void Walk(Vector3 velocity) => footing.Stride(Walker, velocity);

    /// <summary>Frees him when he wants to go somewhere and has been held up for a while.</summary>
    protected void WatchForWedges(Vector3 direction)
    {
        if (Walker != null && wedge.Tick(At)) SteerAssist.Unwedge(Walker, direction);
    }

    /// <param name="firm">No hit delays this one.</param>
    protected internal void BeginWindup(Windup kind, float seconds, bool firm = false)
    {
        IsWindingUp = true;
        Windup = kind;
        delayed = firm ? float.PositiveInfinity : 0;
        StrikeAt = Clock.Now + seconds;
    }

    /// <summary>A good hit holds a raised arm up a little longer, but all of them together no longer than so much.</summary>
    protected void DelayWindup(float seconds, float most)
    {
        if (!IsWindingUp || delayed >= most) return;
        var more = MathF.Min(seconds, most - delayed);
        delayed += more;
        StrikeAt += more;
        Log.Info("[Roguelike] enemy windup delayed");
    }

    private void Die()
    {
        if (IsDead) return;
        IsDead = true;
        StopRoutines();
        Attacking = IsWindingUp = false;
        Fall();
    }
}
