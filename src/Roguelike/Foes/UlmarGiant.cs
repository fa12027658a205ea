namespace Roguelike.Foes;

/// <summary>
/// A giant of the mountains. It walks at whoever is nearest, turns slowly, and shows every blow before it lands. An affix
/// sets it apart; a warlord leads his wave, rages below half his health and can't be outflanked for long.
/// </summary>
public sealed partial class UlmarGiant : Component, IWindupTelegraph
{
    private const float NearEnough = .85f, Never = float.MaxValue;

    private readonly WedgeWatch wedge = new();
    private CharacterBody? controller;
    private CombatTargetComponent? targetable, currentTarget;
    private HealthComponent? health;
    private RigAnimator? rigAnimator;
    private float nextRetargetTime, verticalVelocity, crowdedSince = -1;
    private bool attacking, dead;

    /// <summary>Told when the body has sunk away.</summary>
    public event Action<UlmarGiant>? OnDied;

    public float MoveSpeed { get; set; } = 2.4f;

    /// <summary>In degrees a second.</summary>
    public float TurnSpeed { get; set; } = 200;

    public float AttackRange { get; set; } = 3.4f;

    public float BaseDamage { get; set; } = 26;

    public float AttackArc { get; set; } = 100;

    public float WindupSeconds { get; set; } = .85f;

    public float RecoverySeconds { get; set; } = 1.6f;

    public float RetargetInterval { get; set; } = .5f;

    public float FlinchThreshold { get; set; } = 75;

    public float AttackDamage => BaseDamage * SmithRage;

    public bool Busy => attacking || flinching || dead;

    public CombatTargetComponent? Self => targetable;

    public CombatTargetComponent? Target => currentTarget;

    public RigAnimator? Rig => rigAnimator;

    /// <summary>Where words and steam rise from him.</summary>
    public Vector3 TellPoint => targetable != null ? targetable.AimPoint.Position : At + Vector3.UnitY * 2;

    private Vector3 At => Transform.Position;

    private Vector3 Forward => Transform.Forward;

    private int Voice => Owner.Id;

    protected override void OnCreate()
    {
        Add<Footfalls>();
        controller = Get<CharacterBody>();
        targetable = Get<CombatTargetComponent>();
        health = Get<HealthComponent>();
        rigAnimator = Get<RigAnimator>();
        if (health == null) return;
        wounds = new(health);
        health.OnDeath += HandleDeath;
        health.OnHealthChanged += HandleHealthChanged;
    }

    protected override void OnUpdate()
    {
        if (RoguelikeNetworkManager.IsRemoteClient)
        {
            Steam();
            return;
        }
        if (warlordEnraged && !dead) TickRage();
        if (!Busy) Fight();
    }

    protected override void OnLateUpdate()
    {
        if (oneEyed && !dead) CountBlindness();
    }

    private void Fight()
    {
        if (Clock.Now >= nextRetargetTime)
        {
            nextRetargetTime = Clock.Now + RetargetInterval;
            currentTarget = FindNearestFoe();
        }
        if (currentTarget == null || !currentTarget.IsAlive)
        {
            currentTarget = null;
            return;
        }
        var toTarget = (currentTarget.Position - At) with { Y = 0 };
        if (IsTwistDue(toTarget))
        {
            Run(TwistRoutine());
            return;
        }
        toTarget = Sighted(toTarget);
        var distance = toTarget.Length();
        if (searching)
        {
            Turn(toTarget, SearchTurn);
            if (distance > NearEnough * AttackRange) Walk(toTarget.Unit() * (MoveSpeed / 2));
            return;
        }
        Turn(toTarget, raging ? RageTurn : 1);
        var offFacing = Angles.Between(Forward, toTarget);
        if (affix == UlmarAffix.Warlord && TryFarAttack(distance, offFacing)) return;
        if (affix == UlmarAffix.Hurler) Hurl(toTarget, distance, offFacing);
        else if (distance > NearEnough * AttackRange) Approach(toTarget);
        else if (offFacing < 35) Run(AttackRoutine());
    }

    private bool TryFarAttack(float distance, float offFacing)
    {
        if (blind) return false;
        if (smith == null && distance is > 4 and < 17 && Clock.Now >= nextMillstoneAt && offFacing < 45) Run(MillstoneRoutine());
        else if (distance is > 8 and < 14 && offFacing < 25) Run(ThrowRoutine());
        else return false;
        return true;
    }

    /// <summary>He keeps his distance; crowded for too long he throws point-blank.</summary>
    private void Hurl(Vector3 toTarget, float distance, float offFacing)
    {
        if (distance < 7)
        {
            if (crowdedSince < 0) crowdedSince = Clock.Now;
            if (Clock.Now - crowdedSince <= 1.5f)
            {
                Walk(toTarget.Unit() * (-.9f * MoveSpeed));
                return;
            }
            crowdedSince = -1;
            Run(ThrowRoutine());
            return;
        }
        crowdedSince = -1;
        if (distance > 17) Walk(toTarget.Unit() * MoveSpeed);
        else if (offFacing < 25) Run(ThrowRoutine());
    }

    private void Approach(Vector3 toTarget)
    {
        if (controller == null) return;
        Walk(SteerAssist.Around(At, toTarget.Unit(), 3.5f).Unit() * MoveSpeed);
        if (wedge.Tick(At)) SteerAssist.Unwedge(controller, toTarget);
    }

    private void Walk(Vector3 velocity)
    {
        if (controller == null) return;
        verticalVelocity = controller.IsGrounded ? -1 : verticalVelocity + Space.Main.Gravity.Y * Clock.Delta;
        controller.Move((velocity + Vector3.UnitY * verticalVelocity) * Clock.Delta);
    }

    private void Turn(Vector3 direction, float rate)
    {
        direction.Y = 0;
        if (direction.LengthSquared() < .01f) return;
        Transform.Rotation = Turns.Toward(Transform.Rotation, Turns.Look(direction), TurnSpeed * rate * Clock.Delta);
    }

    private CombatTargetComponent? FindNearestFoe()
    {
        if (targetable == null) return null;
        var team = targetable.Team;
        CombatTargetComponent? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
        {
            if (candidate == null || !candidate.IsAlive || !candidate.IsHostileTo(team) || Stealth.Hides(candidate)) continue;
            var distance = Vector3.DistanceSquared(candidate.Position, At);
            if (distance < best) (nearest, best) = (candidate, distance);
        }
        return nearest;
    }
}
