namespace Roguelike.Hero;

/// <summary>
/// The hero. In each frame he reads one record of commands, which turns his view and raises his guard. A press for an attack or a dodge
/// waits until he is free, and then runs as a routine of its own; otherwise he walks.
/// </summary>
[OnlyOne]
public sealed partial class PlayerController : Component, IDirectionalDefense
{
    /// <summary>Metres and degrees a second.</summary>
    private const float MoveSpeed = 6.5f, TurnSpeed = 720;

    /// <summary>Game time of things that haven't happened yet, so that whatever counts from them is over.</summary>
    private const double LongAgo = double.NegativeInfinity;

    // Bodies that the hero's last blow has hit.
    private readonly List<CombatTargetComponent> strikeVictims = [];
    private CharacterBody body = null!;
    private RigAnimator rig = null!;
    private ThirdPersonCamera? followCamera;
    private RoguelikeGameController? game;
    private PlayerCommands lastCommands;
    private BodyWalking footing;
    // Whether an attack or ability is under way, and whether only its recovery is left, which a dodge may cut short.
    private bool actionLocked, inRecovery;

    /// <summary>Raised when a blow has done damage: how much, and whether it was critical.</summary>
    public event Action<float, bool>? OnDamageDealt;

    public event Action? OnDodge;

    public event Action? OnRevived;

    public HealthComponent? Health { get; private set; }

    public CombatTargetComponent? Targetable { get; private set; }

    public RoguelikeStats Stats { get; private set; } = null!;

    public HeroEvents Events { get; private set; } = null!;

    public AbilityBar? Abilities { get; set; }

    public ComboCounter Combo { get; private set; } = null!;

    public HeroProtection Protection => Add<HeroProtection>();

    /// <summary>Source of the hero's commands. A new one is read from the following frame on.</summary>
    public IPlayerCommandSource? CommandSource { get; set; } = new KeyboardCommandSource();

    /// <summary>Whether the hero's player sits at another machine, which shows his view.</summary>
    public bool ViewOwnedRemotely { get; set; }

    public Vector3 PlanarVelocity { get; private set; }

    /// <summary>Whether the hero walks and gets ahead, and doesn't only push against what stops him.</summary>
    public bool IsWalking => PlanarVelocity != default && Ground.Flat(body.Velocity).Length() > .3f;

    public bool IsAttacking => activeAttack is not null;

    public bool IsDead => Health != null && Health.IsDead;

    private Vector3 At => Transform.Position;

    private Vector3 Forward => Transform.Forward;

    public void FaceYaw(float yaw) => Transform.Rotation = Rotations.About(Vector3.UnitY, yaw);

    /// <summary>Whether a body stands in front of the hero, within so many degrees to either side.</summary>
    public bool Faces(CombatTargetComponent body, float degrees) => Angles.Between(Forward, Ground.Flat(body.Position - At)) <= degrees;

    public void FaceTarget(CombatTargetComponent? target)
    {
        if (target == null) return;
        var toTarget = Ground.Flat(target.Position - At);
        if (toTarget.LengthSquared() > .01f) FaceYaw(Ground.Yaw(toTarget));
    }

    /// <summary>Shows a short text only to the hero's own player, at whichever machine.</summary>
    public void ShowOwnText(Vector3 at, string text, Colour colour)
    {
        if (ViewOwnedRemotely) RemotePlayer.OrNull()?.Identity.OwnerConnection?.Send(new CoopFx.ShoutMessage(at, text, colour), reliable: false);
        else DamagePopup.SpawnText(at, text, colour);
    }

    /// <summary>Shows a line only to the hero's own player, at whichever machine.</summary>
    public void Tell(string line, float seconds)
    {
        if (ViewOwnedRemotely) RemotePlayer.OrNull()?.Identity.OwnerConnection?.Send(new CoopFx.RewardMessage(line));
        else NewsFeed.Tell(line, seconds);
    }

    /// <summary>Stops time for a moment, shakes the camera and widens the view, but only for the hero's own player.</summary>
    public void FeelOwn(float hitstop, float shake, float shakeSeconds, float fovPunch)
    {
        Log.Info(
            $"[Roguelike] hero feel: {Name} stop={hitstop:0.##} shake={shake:0.##} fov={fovPunch:0.#} "
            + (ViewOwnedRemotely ? "-> owner's client" : "-> this screen"));
        if (ViewOwnedRemotely)
        {
            if (shake > 0 || fovPunch > 0) RemotePlayer.OrNull()?.TargetFeel(shake, shakeSeconds, fovPunch);
            return;
        }
        if (hitstop > 0) GameFeel.Hitstop(hitstop);
        if (followCamera == null) return;
        if (shake > 0) followCamera.Shake(shake, shakeSeconds);
        if (fovPunch > 0) followCamera.PunchFov(fovPunch);
    }

    protected override void OnCreate()
    {
        Add<Footfalls>();
        body = Get<CharacterBody>()!;
        Stats = Get<RoguelikeStats>()!;
        Health = Get<HealthComponent>();
        Targetable = Get<CombatTargetComponent>();
        rig = Get<RigAnimator>()!;
        CameraYaw = Ground.Yaw(Forward);
        Events = HeroEvents.For(Owner);
        Abilities = AbilityBar.For(Owner);
        Combo = ComboCounter.For(Owner);
        if (Health == null) return;
        wounds = new(Health);
        Health.OnHealthChanged += HandleHealthChanged;
        Health.OnDeath += HandleDeath;
    }

    protected override void OnStart()
    {
        followCamera = Find.First<ThirdPersonCamera>();
        game = Find.First<RoguelikeGameController>();
    }

    protected override void OnUpdate()
    {
        if (IsDead)
        {
            if (!PvpMatch.Active) TickKinRevive();
            return;
        }
        if (game != null && game.State != RunState.Playing)
        {
            rig.SwordGuard = false;
            // After a pause the hero goes on with the same commands. After the end of the run there is nothing to go on with.
            if (game.IsGameOver) lastCommands = default;
            return;
        }
        var commands = CommandSource.OrNull()?.ReadCommands() ?? default;
        // The guard compares with the last frame's commands, to tell a new press from a held button.
        UpdateGuardInput(commands);
        lastCommands = commands;
        TickStamina();
        TickClassKit();
        if (commands.LightAttack && IsGuarding)
        {
            TryPush();
            commands.LightAttack = false;
        }
        ApplyLookDelta(commands.CameraYawDelta, commands.CameraPitchDelta);
        UpdateLockOn(commands);
        if (!ViewOwnedRemotely) TurnViewTowardLock();
        BufferPress(commands);
        if (buffered == BufferedAction.Dodge && actionLocked && inRecovery && DodgeReady()) CancelActiveAttack();
        if (!actionLocked && !IsDodging) TryConsumeBuffer();
        rig.SwordGuard = IsGuarding;
        if (IsDodging) return;
        Walk();
        TurnGuardTowardView(commands.CameraYawDelta);
    }

    /// <summary>Walks where the stick points, as fast as the hero's current action allows.</summary>
    private void Walk()
    {
        var guarding = IsGuarding;
        // An attack or ability nearly roots him, except for the bow.
        var actionFactor = IsDrawingBow ? BowShot.MoveScale
            : guarding && !actionLocked ? Kit.GuardMoveScale
            : actionLocked ? .15f
            : 1;
        // Otherwise a hero who circles a locked foe would strike past him.
        var strikesLocked = actionLocked && !inRecovery && LockedTarget != null;
        MoveAndTurn(lastCommands.Move, actionFactor, turn: !guarding && !IsDrawingBow && !strikesLocked);
    }

    private void MoveAndTurn(Vector2 move, float factor, bool turn)
    {
        PlanarVelocity = ViewRelative(WalkingYaw(move), move) * (ClassPace * MoveSpeed * Stats.MoveSpeedMultiplier * factor);
        MoveAlongGround(PlanarVelocity);
        if (turn && PlanarVelocity.LengthSquared() > .01f) TurnToward(PlanarVelocity, TurnSpeed);
    }

    private void TurnToward(Vector3 direction, float degreesPerSecond) => Transform.Rotation =
        Rotations.Toward(Transform.Rotation, Rotations.Look(Ground.Flat(direction)), degreesPerSecond * Clock.Delta);

    /// <summary>Moves along the ground for this frame, and falls if there is none below.</summary>
    private void MoveAlongGround(Vector3 velocity) => footing.Walk(body, velocity);
}
