using SharedKernel.Teams;

namespace Roguelike.Foes;

/// <summary>
/// A thrall, one of the crowd that the giants drive on. He walks to the nearest opponent, waits for his turn if enough thralls already
/// swing at it, winds up so that the blow can be seen coming, and cuts.
/// </summary>
public sealed partial class ThrallWarrior : Foe, IDirectionalDefense
{
    private static readonly List<ThrallWarrior> Living = [];

    private Transform? visual;
    private ThrallAbility? ability;
    // Degrees by which this thrall's way to a distant target bends aside.
    private float flankAngleOffset;
    private double nextAttackTime, staggeredUntil;

    public ThrallWarrior()
    {
        MoveSpeed = 3.6f;
        TurnSpeed = 420;
        AttackRange = 1.9f;
        WindupSeconds = .45f;
    }

    /// <summary>Raised at the moment when any thrall dies.</summary>
    public static event Action<ThrallWarrior>? AnyFell;

    public float AttackDamage { get; set; } = 12;

    public float AttackCooldown { get; set; } = 1.35f;

    public bool IsStaggered => Clock.Now < staggeredUntil;

    /// <summary>Whether the thrall fights on the heroes' side now, and so travels with them.</summary>
    internal bool HasChangedSides { get; private set; }

    private static int MaxSwingsPerTarget => WaveManager.OldEnemyMix ? 3 : (int)WaveManager.Tuned(BalanceNumbers.SwingTokens, 5);

    public override void Configure(float maxHealth, float damage, float speed)
    {
        SetHealth(maxHealth);
        (AttackDamage, MoveSpeed) = (damage, speed);
    }

    public override void Enrage()
    {
        MoveSpeed *= 1.5f;
        AttackCooldown *= .7f;
        // With each beat, a drummer nearby sets the cooldown anew.
        baseAttackCooldown *= .7f;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        visual = Transform.Child("Visual");
        flankAngleOffset = Chance.Between(-60, 60);
    }

    protected override void OnEnable() => Living.Add(this);

    protected override void OnDisable() => Living.Remove(this);

    protected override void OnUpdate()
    {
        if (RoguelikeNetworkManager.IsRemoteClient || IsDead || IsAttacking || IsStaggered || IsPacified) return;
        SeekTarget();
        if (Target == null || !Target.IsAlive) return;
        var toTarget = OffsetTo(Target.Position);
        var distance = MeleeStrike.Distance(At, Target);
        if (Kind.IsRanged)
        {
            EngageRanged(toTarget, distance);
            return;
        }
        if (ability != null && ability.TryAct(toTarget, distance)) return;
        if (distance > AttackRange) Approach(toTarget, AttackRange, fansOut: distance > 2.5f * AttackRange);
        else if (SwingsAt(Target) < MaxSwingsPerTarget)
        {
            Face(toTarget);
            if (Clock.Now < nextAttackTime) return;
            Rest();
            Run((ability != null ? ability.Attack() : null) ?? AttackRoutine());
        }
        else AwaitTurn(toTarget);
    }

    private static int SwingsAt(CombatTargetComponent target)
    {
        var swings = 0;
        foreach (var thrall in Living)
            if (thrall.IsWindingUp && !thrall.Kind.IsRanged && ReferenceEquals(thrall.Target, target)) swings++;
        return swings;
    }

    /// <summary>Makes kinsmen seem nearer, so that they draw thralls off their leader.</summary>
    protected override float AttractionFactor(CombatTargetComponent target) => target.Get<AllyFollower>() != null ? AllyFollower.AggroScale : 1;

    /// <summary>Keeps the thrall from attacking for a share of his usual cooldown.</summary>
    internal void Rest(float share = 1) => nextAttackTime = Clock.Now + AttackCooldown * share;

    /// <summary>Makes the thrall fight for another side. The wave no longer waits for his death.</summary>
    internal void ChangeSides(TeamId team)
    {
        HasChangedSides = true;
        CancelAction();
        Target = null;
        RetargetNow();
        Self!.SetTeam(team);
        var waves = Find.First<WaveManager>();
        if (waves != null) waves.Conscript(this);
        Rally();
        if (Owner.GetInChildren<SkinnedMeshRenderer>() is { } body) body.Material = FighterTemplates.FreedClothes;
        // Only foes have a bar. With it he would pass for one, even after the wave.
        var wounds = Owner.GetInChildren<WoundBar>(includeInactive: true);
        if (wounds != null) wounds.Owner.SetActive(false);
        foreach (var friend in (IEnumerable<Component>)[.. SceneQuery.All<PlayerController>(), .. SceneQuery.All<AllyFollower>()]) LetPass(friend);
    }

    /// <summary>
    /// Lets a hero or a kinsman walk through a thrall who has changed sides. Without a foe he stands still, and several of them could shut
    /// them in.
    /// </summary>
    internal void LetPass(Component friend)
    {
        var friendBody = friend.Get<CharacterBody>();
        if (friendBody != null && Walker != null) Walker.Ignore(friendBody);
    }

    /// <summary>Stops the thrall's current action, with its pose and its announcement.</summary>
    internal void CancelAction()
    {
        StopRoutines();
        IsAttacking = IsWindingUp = IsFlinching = swingCommitted = false;
        Straighten();
        if (Rig != null) Rig.Cancel();
    }
}
