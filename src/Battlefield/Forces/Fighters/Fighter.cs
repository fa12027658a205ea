using Domain.Combat.Identity;

namespace Battlefield.Forces;

/// <summary>
/// A fighter on foot as others see him: how fast he goes, when he strikes, whether he lives. Whoever draws and sounds him reads
/// this and nothing else. What he decides is up to those beside it.
/// </summary>
[OnlyOne]
[Requires(typeof(HealthComponent), typeof(CombatIdentityComponent), typeof(TeamMembership), typeof(CombatTraitsComponent))]
public sealed class Fighter : Component
{
    private const float ShortestPeriod = .001f;
    private const double Never = double.PositiveInfinity;

    private Vector3 lastPosition;
    private float attackPeriod = 1;
    private double nextBlow = Never, landing = Never;

    /// <summary>He lifts his arm; the blow lands <see cref="BlowMoment"/> later.</summary>
    public event Action? BlowBegun;

    public event Action? BlowLanded;

    public event Action? Died;

    public Walker Walker { get; private set; } = null!;

    public HealthComponent Health { get; private set; } = null!;

    public CombatTargetComponent Target { get; private set; } = null!;

    /// <summary>The field that he fights on; nothing where there is none.</summary>
    public BattleArena? Arena { get; private set; }

    /// <summary>How many were on the field before him. It sets him apart from others in the same way in every run.</summary>
    public int Number { get; private set; }

    /// <summary>Metres a second along the ground.</summary>
    public float Speed { get; private set; }

    public bool IsAttacking { get; private set; }

    /// <summary>Seconds from one blow to the next.</summary>
    public float AttackPeriod
    {
        get => attackPeriod;
        set => attackPeriod = MathF.Max(value, ShortestPeriod);
    }

    /// <summary>When in the course of a blow it lands, as a share of the period.</summary>
    public float BlowShare { get; set; } = .3f;

    /// <summary>The same in seconds.</summary>
    public float BlowMoment => BlowShare * AttackPeriod;

    /// <summary>Seconds until the blow lands that he has begun; 0 when there is none.</summary>
    public float LandsIn => landing == Never ? 0 : MathF.Max((float)(landing - SceneSimulation.Time(this)), 0);

    public bool IsDead { get; private set; }

    public bool IsAlive => !IsDead && !Health.IsDead;

    /// <summary>Sets him on the field where he stands, for those who decide over his steps.</summary>
    public void TakeTheField()
    {
        Arena = BattleArena.Of(this);
        if (Arena == null || IsDead) return;
        Number = Arena.Crowd.Walkers.Count;
        // Shoulders of different widths keep a crowd from standing in rows.
        Walker.Radius *= .95f + Number % 5 * .025f;
        if (!Arena.Enter(Walker)) Log.Error($"There is no ground to walk on at {Transform.Position}.", this);
    }

    /// <summary>Begins a blow now.</summary>
    public void BeginBlow()
    {
        if (IsDead) return;
        IsAttacking = true;
        landing = SceneSimulation.Time(this) + BlowMoment;
        BlowBegun?.Invoke();
    }

    /// <summary>Leaves off striking. What has begun still lands.</summary>
    public void Rest() => (IsAttacking, nextBlow) = (false, Never);

    /// <summary>Shows what somebody does who is decided about elsewhere: he strikes on and on by himself.</summary>
    public void Follow(bool isAttacking, float period)
    {
        AttackPeriod = period;
        if (!isAttacking || IsDead) Rest();
        else if (!IsAttacking) (IsAttacking, nextBlow) = (true, SceneSimulation.Time(this));
    }

    /// <summary>Falls, once. He stands in nobody's way from then on.</summary>
    public void Die()
    {
        if (IsDead) return;
        Rest();
        (IsDead, Speed, landing) = (true, 0, Never);
        Walker.Leave();
        Died?.Invoke();
    }

    protected override void OnCreate()
    {
        (Walker, Health, Target) = (Add<Walker>(), Add<HealthComponent>(), Add<CombatTargetComponent>());
        Add<CombatTraitsComponent>().Add(CombatTraitId.Unit);
        Health.OnDeath += Die;
        Target.Membership.TeamChanged += TakeSide;
        TakeSide(Target.Membership.Value);
        lastPosition = Transform.Position;
    }

    protected override void OnUpdate()
    {
        var passed = SceneSimulation.DeltaTime(this);
        if (IsDead || passed <= 0) return;
        if (Walker.IsOnGround) Speed = Walker.Velocity.Length();
        else
        {
            Speed = Ground.Distance(Transform.Position, lastPosition) / passed;
            lastPosition = Transform.Position;
        }
        if (!IsAttacking && landing == Never) return;
        var now = SceneSimulation.Time(this);
        if (now >= landing)
        {
            landing = Never;
            BlowLanded?.Invoke();
        }
        if (now < nextBlow) return;
        nextBlow += AttackPeriod;
        BeginBlow();
    }

    protected override void OnDestroy()
    {
        if (Health != null) Health.OnDeath -= Die;
        if (Target != null) Target.Membership.TeamChanged -= TakeSide;
    }

    private void TakeSide(CombatTeam team) => Walker.Side = (int)team;
}
