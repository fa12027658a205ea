namespace Roguelike.Hero;

/// <summary>
/// The hero. Once a frame he takes one record of commands: he turns his view by it, guards, keeps a press until he is free
/// to act on it, and otherwise walks. What he does then runs as a routine of its own.
/// </summary>
[OnlyOne]
public sealed partial class PlayerController : Component, IDirectionalDefense
{
    private const float MoveSpeed = 6.5f, TurnSpeed = 720;

    private readonly List<CombatTargetComponent> strikeVictims = [];
    private CharacterBody body = null!;
    private RigAnimator? rig;
    private ThirdPersonCamera? followCamera;
    private RoguelikeGameController? game;
    private PlayerCommands lastCommands;
    private Footing footing;
    private bool actionLocked, inRecovery;

    public event Action<float, bool>? OnDamageDealt;

    public event Action? OnDodge;

    public event Action? OnRevived;

    public HealthComponent? Health { get; private set; }

    public CombatTargetComponent? Targetable { get; private set; }

    public RoguelikeStats? Stats { get; private set; }

    public HeroEvents Events { get; private set; } = null!;

    public AbilityBar? Abilities { get; set; }

    public ComboCounter Combo { get; private set; } = null!;

    public HeroProtection Protection => Add<HeroProtection>();

    /// <summary>Where commands come from; a new source is read from the next frame on.</summary>
    public IPlayerCommandSource? CommandSource { get; set; } = new KeyboardCommandSource();

    /// <summary>His view and screen belong to a player on another machine.</summary>
    public bool ViewOwnedRemotely { get; set; }

    public Vector3 PlanarVelocity { get; private set; }

    public bool IsAttacking => activeAttack is not null;

    public bool IsDead => Health != null && Health.IsDead;

    private Vector3 At => Transform.Position;

    private Vector3 Forward => Transform.Forward;

    public void FaceYaw(float yaw) => Transform.Rotation = Turns.About(Vector3.UnitY, yaw);

    /// <summary>Whether a body stands before him, so many degrees to each side.</summary>
    public bool Faces(CombatTargetComponent body, float degrees) => Angles.Between(Forward, Ground.Flat(body.Position - At)) <= degrees;

    public void FaceTarget(CombatTargetComponent? target)
    {
        if (target == null) return;
        var way = Ground.Flat(target.Position - At);
        if (way.LengthSquared() > .01f) FaceYaw(Ground.Yaw(way));
    }

    /// <summary>A short call that only his own player needs to see, wherever he plays.</summary>
    public void Shout(Vector3 at, string text, Colour colour)
    {
        if (ViewOwnedRemotely) FarPlayer.OrNull()?.Net.Holder?.Send(new CoopFx.ShoutMessage(at, text, colour), reliable: false);
        else DamagePopup.SpawnText(at, text, colour, .08f);
    }

    /// <summary>A line that only his own player needs to read, wherever he plays.</summary>
    public void Tell(string line, float seconds)
    {
        if (ViewOwnedRemotely) FarPlayer.OrNull()?.Net.Holder?.Send(new CoopFx.RewardMessage(line));
        else Herald.Tell(line, seconds);
    }

    /// <summary>Stillness, shaking and a wider view on the screen of this hero's own player.</summary>
    public void FeelOwn(float hitstop, float shake, float shakeSeconds, float fovPunch)
    {
        Log.Info(
            $"[Roguelike] hero feel: {Name} stop={hitstop:0.##} shake={shake:0.##} fov={fovPunch:0.#} "
            + (ViewOwnedRemotely ? "-> owner's client" : "-> this screen"));
        if (ViewOwnedRemotely)
        {
            if (shake > 0 || fovPunch > 0) FarPlayer.OrNull()?.TargetFeel(shake, shakeSeconds, fovPunch);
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
        Stats = Get<RoguelikeStats>();
        Health = Get<HealthComponent>();
        Targetable = Get<CombatTargetComponent>();
        rig = Get<RigAnimator>();
        CameraYaw = Ground.Yaw(Forward);
        Events = HeroEvents.For(Owner);
        Abilities = AbilityBar.For(Owner);
        Combo = ComboCounter.For(Owner);
        if (Health == null) return;
        lastKnownHealth = Health.CurrentHealth;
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
            if (rig != null) rig.SwordGuard = false;
            // After a pause he goes on as before, but nothing follows the end.
            if (game.IsGameOver) lastCommands = default;
            return;
        }
        var commands = CommandSource.OrNull()?.ReadCommands() ?? default;
        // The guard still sees the last frame's record, and so tells a fresh press from a held one.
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
        if (rig != null) rig.SwordGuard = IsGuarding;
        if (IsDodging) return;
        Walk();
        TurnGuardTowardView(commands.CameraYawDelta);
    }

    /// <summary>Goes where the stick points, as fast as what he does lets him.</summary>
    private void Walk()
    {
        var guarding = IsGuarding;
        var pace = IsDrawingBow ? BowShot.MoveScale
            : guarding && !actionLocked ? Kit.GuardMoveScale
            : actionLocked ? .15f
            : 1;
        MoveAndTurn(lastCommands.Move, pace, turn: !guarding && !IsDrawingBow);
    }

    private void MoveAndTurn(Vector2 move, float factor, bool turn)
    {
        var pace = Stats != null ? Stats.MoveSpeedMultiplier : 1;
        PlanarVelocity = ViewRelative(CameraYaw, move) * (ClassPace * MoveSpeed * pace * factor);
        Glide(PlanarVelocity);
        if (turn && PlanarVelocity.LengthSquared() > .01f) TurnToward(PlanarVelocity, TurnSpeed);
    }

    private void TurnToward(Vector3 direction, float degreesPerSecond) => Transform.Rotation =
        Turns.Toward(Transform.Rotation, Turns.Look(Ground.Flat(direction)), degreesPerSecond * Clock.Delta);

    /// <summary>Moves over the ground for this frame, and falls when there is none.</summary>
    private void Glide(Vector3 velocity) => footing.Walk(body, velocity);
}
