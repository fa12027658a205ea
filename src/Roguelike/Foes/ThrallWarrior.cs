namespace Roguelike.Foes;

/// <summary>
/// A thrall: one of the crowd that the giants drive on. It walks up to the nearest foe, waits its turn when enough of its
/// kind already swing at him, winds up so that one can see it coming, and cuts.
/// </summary>
public sealed partial class ThrallWarrior : Component, IWindupTelegraph, IDirectionalDefense
{
    private const float RetargetEvery = .5f;

    private static readonly List<ThrallWarrior> Living = [];
    private static CombatTargetComponent[] targetsThisFrame = [];
    private static int targetsFrame = -1;

    private readonly WedgeWatch wedge = new();
    private CharacterBody? body;
    private CombatTargetComponent? targetable, currentTarget;
    private HealthComponent? health;
    private RigAnimator? rig;
    private Transform? visual;
    private float nextRetargetTime, nextAttackTime, staggeredUntil, flankAngleOffset;
    private bool attacking, dead;

    /// <summary>What sets a thrall apart from the others.</summary>
    [Flags]
    public enum Dress : byte
    {
        None = 0, Shield = 1, Drum = 2, BloodSworn = 4, Pyromaniac = 8, ChainBound = 16,
    }

    /// <summary>Told when the body has sunk away.</summary>
    public event Action<ThrallWarrior>? OnDied;

    /// <summary>Told at the moment of death.</summary>
    public static event Action<ThrallWarrior>? AnyFell;

    /// <summary>Body materials of the blood-sworn, the pyromaniac and the chain-bound.</summary>
    public Material?[] Coats { get; set; } = new Material?[3];

    public Template? ShieldTemplate { get; set; }

    public Template? DrumTemplate { get; set; }

    public float MoveSpeed { get; set; } = 3.6f;

    public float TurnSpeed { get; set; } = 420;

    public float AttackRange { get; set; } = 1.9f;

    public float AttackDamage { get; set; } = 12;

    public float AttackCooldown { get; set; } = 1.35f;

    public float WindupSeconds { get; set; } = .45f;

    public Dress DressFlags { get; private set; }

    private Vector3 At => Transform.Position;

    private Vector3 Forward => Transform.Forward;

    private int Voice => Owner.Id;

    private static int MaxSwingsPerTarget => WaveManager.OldEnemyMix ? 3 : (int)WaveManager.Tuned(Levers.SwingTokens, 5);

    public void Configure(float maxHealth, float damage, float speed)
    {
        if (health != null)
        {
            health.SetMaxHealth(maxHealth, preserveHealthRatio: false);
            health.ResetToFull();
        }
        (AttackDamage, MoveSpeed) = (damage, speed);
    }

    /// <summary>A wave that drags on makes him faster.</summary>
    public void Enrage()
    {
        MoveSpeed *= 1.5f;
        AttackCooldown *= .7f;
    }

    protected override void OnCreate()
    {
        Add<Footfalls>();
        body = Get<CharacterBody>();
        targetable = Get<CombatTargetComponent>();
        health = Get<HealthComponent>();
        rig = Get<RigAnimator>();
        visual = Transform.Child("Visual");
        flankAngleOffset = Chance.Between(-60, 60);
        if (health == null) return;
        wounds = new(health);
        health.OnDeath += HandleDeath;
        health.OnHealthChanged += HandleHealthChanged;
    }

    protected override void OnEnable() => Living.Add(this);

    protected override void OnDisable() => Living.Remove(this);

    protected override void OnDestroy()
    {
        AnyFell -= HandleKinFell;
        ForgetMaster();
    }

    protected override void OnUpdate()
    {
        if (RoguelikeNetworkManager.IsRemoteClient || dead || attacking || Clock.Now < staggeredUntil || IsPacified) return;
        if (Clock.Now >= nextRetargetTime)
        {
            nextRetargetTime = Clock.Now + RetargetEvery;
            currentTarget = FindNearestFoe();
        }
        if (currentTarget == null || !currentTarget.IsAlive) return;
        var toTarget = (currentTarget.Position - At) with { Y = 0 };
        var distance = toTarget.Length();
        if (Ranged)
        {
            EngageRanged(toTarget, distance);
            return;
        }
        if (TryHurl(toTarget, distance)) return;
        if (distance > AttackRange)
        {
            // A crowd fans out on its way.
            var way = distance > 2.5f * AttackRange
                ? Vector3.Transform(toTarget, Turns.About(Vector3.UnitY, flankAngleOffset))
                : toTarget;
            FaceTowards(way);
            Step(way.Unit());
        }
        else if (SwingsAt(currentTarget) < MaxSwingsPerTarget)
        {
            FaceTowards(toTarget);
            if (Clock.Now < nextAttackTime) return;
            nextAttackTime = Clock.Now + AttackCooldown;
            Run(bloodSworn ? BarrageRoutine() : AttackRoutine());
        }
        else AwaitTurn(toTarget);
    }

    private static int SwingsAt(CombatTargetComponent target)
    {
        var swings = 0;
        foreach (var thrall in Living)
            if (thrall.IsWindingUp && !thrall.Ranged && ReferenceEquals(thrall.currentTarget, target)) swings++;
        return swings;
    }

    private static PlayerController? NearestHero(Vector3 from)
    {
        PlayerController? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            var distance = Vector3.DistanceSquared(hero.Transform.Position, from);
            if (distance < best) (nearest, best) = (hero, distance);
        }
        return nearest;
    }

    private CombatTargetComponent? FindNearestFoe()
    {
        if (targetsFrame != Clock.Frame) (targetsThisFrame, targetsFrame) = (SceneQuery.All<CombatTargetComponent>(), Clock.Frame);
        if (targetable == null) return null;
        var team = targetable.Team;
        CombatTargetComponent? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var candidate in targetsThisFrame)
        {
            if (candidate == null || !candidate.IsHostileTo(team) || !candidate.IsAlive || Stealth.Hides(candidate)) continue;
            var score = Vector3.DistanceSquared(candidate.Position, At);
            if (candidate.Get<AllyFollower>() != null) score *= AllyFollower.AggroScale;
            if (score < best) (nearest, best) = (candidate, score);
        }
        return nearest;
    }

    /// <summary>Ends whatever he is doing, and every sign of it.</summary>
    private void BreakOff()
    {
        StopRoutines();
        attacking = IsWindingUp = flinching = swingCommitted = hurling = false;
        Straighten();
        if (rig != null) rig.Cancel();
    }
}
