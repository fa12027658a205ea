using Domain.Combat.Identity;

namespace Battlefield.Forces;

/// <summary>
/// The visible state of a fighter on foot: his speed, his blows and his death. Graphics and sounds read only this. Other components
/// decide what he does.
/// </summary>
[OnlyOne]
[Requires(typeof(HealthComponent), typeof(CombatIdentityComponent), typeof(TeamMembership), typeof(CombatTraitsComponent))]
public sealed class Fighter : Component
{
    private const float ShortestPeriod = .001f;
    private const double Never = double.PositiveInfinity;

    private Vector3 lastPosition;
    private float attackPeriod = 1;

    /// <summary>Times at which the next blow begins by itself, and at which the current one lands.</summary>
    private double nextBlowTime = Never, landingTime = Never;

    /// <summary>Raised when the fighter begins a blow, which lands <see cref="BlowMoment"/> later.</summary>
    public event Action? BlowBegun;

    public event Action? BlowLanded;

    public event Action? Died;

    public Walker Walker { get; private set; } = null!;

    public HealthComponent Health { get; private set; } = null!;

    public CombatTargetComponent Target { get; private set; } = null!;

    /// <summary>The field that the fighter is on; null if there is none.</summary>
    public BattleArena? Arena { get; private set; }

    /// <summary>
    /// Number of fighters that were on the field before this one. It gives each fighter small differences that are the same in every
    /// run.
    /// </summary>
    public int Number { get; private set; }

    /// <summary>Metres per second along the ground.</summary>
    public float Speed { get; private set; }

    public bool IsAttacking { get; private set; }

    /// <summary>Seconds from one blow to the next.</summary>
    public float AttackPeriod
    {
        get => attackPeriod;
        set => attackPeriod = MathF.Max(value, ShortestPeriod);
    }

    /// <summary>Share of <see cref="AttackPeriod"/> after which a blow lands.</summary>
    public float BlowShare { get; set; } = .3f;

    /// <summary>Seconds after which a blow lands.</summary>
    public float BlowMoment => BlowShare * AttackPeriod;

    /// <summary>Seconds until the current blow lands; 0 if there is none.</summary>
    public float SecondsUntilBlow => landingTime == Never ? 0 : MathF.Max((float)(landingTime - SceneSimulation.Time(this)), 0);

    public bool IsDead { get; private set; }

    public bool IsAlive => !IsDead && !Health.IsDead;

    /// <summary>Lets the fighter walk on the battle's field from where he stands. The component that controls him calls this.</summary>
    public void EnterArena()
    {
        Arena = BattleArena.Of(this);
        if (Arena == null || IsDead) return;
        Number = Arena.Crowd.Walkers.Count;
        // Slightly different widths keep a crowd from standing in rows.
        Walker.Radius *= .95f + Number % 5 * .025f;
        if (!Arena.Enter(Walker)) Log.Error($"There is no ground to walk on at {Transform.Position.Format()}.", this);
    }

    public void BeginBlow()
    {
        if (IsDead) return;
        IsAttacking = true;
        landingTime = SceneSimulation.Time(this) + BlowMoment;
        BlowBegun?.Invoke();
    }

    /// <summary>Stops the attacks. A blow that has begun still lands.</summary>
    public void Rest() => (IsAttacking, nextBlowTime) = (false, Never);

    /// <summary>Shows the attacks of a fighter whom another machine controls: he goes on striking until told otherwise.</summary>
    public void Follow(bool isAttacking, float period)
    {
        AttackPeriod = period;
        if (!isAttacking || IsDead) Rest();
        else if (!IsAttacking) (IsAttacking, nextBlowTime) = (true, SceneSimulation.Time(this));
    }

    /// <summary>Lets the fighter die, once. From then on his body is in no other walker's way.</summary>
    public void Die()
    {
        if (IsDead) return;
        Rest();
        (IsDead, Speed, landingTime) = (true, 0, Never);
        Walker.Leave();
        Died?.Invoke();
    }

    protected override void OnCreate()
    {
        (Walker, Health, Target) = (Add<Walker>(), Add<HealthComponent>(), Add<CombatTargetComponent>());
        Add<CombatTraitsComponent>().Add(CombatTraitId.Unit);
        Health.OnDeath += Die;
        Target.Membership.TeamChanged += ApplyTeam;
        ApplyTeam(Target.Membership.Value);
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
        if (!IsAttacking && landingTime == Never) return;
        var now = SceneSimulation.Time(this);
        if (now >= landingTime)
        {
            landingTime = Never;
            BlowLanded?.Invoke();
        }
        if (now < nextBlowTime) return;
        nextBlowTime += AttackPeriod;
        BeginBlow();
    }

    protected override void OnDestroy()
    {
        if (Health != null) Health.OnDeath -= Die;
        if (Target != null) Target.Membership.TeamChanged -= ApplyTeam;
    }

    private void ApplyTeam(CombatTeam team) => Walker.Side = (int)team;
}
