namespace Roguelike.Foes;

/// <summary>
/// An ambusher, of whom there is never more than one. He stalks a hero who strays from the others: only his shadow shows, and his
/// whistle is heard. Then he leaps, and holds the hero down until the hero struggles free or a friend strikes the ambusher off.
/// </summary>
public sealed partial class AbrekAmbusher : Component
{
    /// <summary>Seconds after an ambusher until another may come: usually, and in a run that asks for him.</summary>
    private const float Cooldown = 90, ForcedCooldown = 5;

    private static readonly Colour RingTint = new(.95f, .22f, .12f, .9f);
    private static double readyAt;

    private readonly List<(Renderer Part, ShadowMode Usual)> parts = [];
    private WaveManager? waves;
    private CharacterBody? body;
    private CombatTargetComponent? self;
    private HealthComponent? health;
    private RigAnimator? rig;
    private Footfalls? footfalls;
    private PlayerController? prey;
    private Phase phase;
    private float damageScale = 1, lastHealth;
    private double phaseStarted;
    private bool dead;

    public enum Phase : byte
    {
        Stalk, Tell, Leap, Pin, Stunned, Flee,
    }

    /// <summary>Raised when the ambusher dies: his prey, the fighter who killed him, and whether he was attacking just then.</summary>
    public static event Action<PlayerController?, CombatTargetComponent?, bool>? Slain;

    public static AbrekAmbusher? Current { get; private set; }

    /// <summary>Whether an unattended run asks for the ambusher in every wave.</summary>
    public static bool Forced => RoguelikeHarness.Active && GameSwitches.Abrek.On;

    /// <summary>The ambusher while he holds a hero down, which makes him the first foe to strike; otherwise null.</summary>
    public static CombatTargetComponent? Pinning =>
        Current != null && Current.phase == Phase.Pin && !Current.dead ? Current.self : null;

    private static bool Simulating => !RoguelikeNetworkManager.IsRemoteClient;

    private float Elapsed => (float)(Clock.Now - phaseStarted);

    private Vector3 At => Transform.Position;

    /// <summary>Whether kinsmen still ignore the ambusher: they need a moment to see what happens to their leader.</summary>
    public static bool HoldsOffKin(CombatTargetComponent? target) =>
        target != null && target == Pinning && Clock.Now < Current!.kinReactAt;

    /// <summary>Whether the ambusher is about to land on a hero, who should roll away.</summary>
    public static bool PounceLandingOn(PlayerController hero)
    {
        var he = Current;
        if (he == null || he.prey != hero || he.phase is not (Phase.Tell or Phase.Leap)) return false;
        var lands = he.phaseStarted + LeapSeconds + (he.phase == Phase.Tell ? TellSeconds : 0);
        return lands - Clock.Now <= LeapSeconds;
    }

    protected override void OnCreate()
    {
        body = Get<CharacterBody>();
        self = Get<CombatTargetComponent>();
        health = Get<HealthComponent>();
        rig = Get<RigAnimator>();
        footfalls = Get<Footfalls>();
        if (health == null) return;
        lastHealth = health.CurrentHealth;
        health.OnHealthChanged += HandleHealthChanged;
        health.OnDeath += HandleDeath;
    }

    protected override void OnStart()
    {
        if (!Simulating) return;
        GatherParts();
        Hide(true);
        Relay(Cue.Hide);
        Begin(Phase.Stalk);
        nextWhistle = Clock.Now + 1.5f;
    }

    protected override void OnUpdate()
    {
        if (!Simulating) ShowRelayedPin();
        if (!Simulating || dead) return;
        switch (phase)
        {
            case Phase.Stalk: Stalk(); break;
            case Phase.Tell: Crouch(); break;
            case Phase.Leap: Fly(); break;
            case Phase.Pin: HoldDown(); break;
            case Phase.Stunned:
                if (Elapsed >= StunSeconds) Begin(Phase.Flee);
                break;
            case Phase.Flee: Flee(); break;
        }
        if (!dead) JuiceKit.KinRing(Transform, phase == Phase.Pin ? MathF.Max(struggle, MinShare) : 0, RingTint);
    }

    protected override void OnDestroy()
    {
        Depart();
        RestoreCommands();
        JuiceKit.KinRing(Transform, 0);
        if (health == null) return;
        health.OnHealthChanged -= HandleHealthChanged;
        health.OnDeath -= HandleDeath;
    }

    private void GatherParts()
    {
        List<Renderer> found = [];
        Owner.GetAllInChildren(found, includeInactive: true);
        foreach (var part in found)
            if (part is not TrailRenderer) parts.Add((part, part.Shadows));
    }

    private CombatTargetComponent? LivingPrey() =>
        prey != null && prey.Health != null && !prey.Health.IsDead ? prey.Targetable : null;

    private void Begin(Phase next) => (phase, phaseStarted) = (next, Clock.Now);

    /// <summary>Hides the ambusher or shows him again. While he is hidden, only his shadow is drawn, and he doesn't count as a foe.</summary>
    private void Hide(bool hidden)
    {
        foreach (var (part, usual) in parts)
            if (part != null) part.Shadows = hidden ? ShadowMode.Only : usual;
        if (footfalls != null) footfalls.Enabled = !hidden;
        if (!dead && self != null) self.SetTeam(hidden ? CombatTeam.Neutral : CombatTeam.Enemy);
    }

    private void Leave(string why)
    {
        Hide(true);
        Relay(Cue.Flee);
        Log.Info($"{LogMarkers.Abrek} gone: {why}");
        dead = true;
        Owner.Destroy();
    }

    private void Depart()
    {
        if (!ReferenceEquals(Current, this)) return;
        Current = null;
        readyAt = Clock.Now + (Forced ? ForcedCooldown : Cooldown);
    }

    private void HandleHealthChanged(float current)
    {
        var hurt = current < lastHealth;
        lastHealth = current;
        if (!Simulating || dead || !hurt || current <= 0) return;
        var striker = MeleeStrike.Resolving != null ? MeleeStrike.Resolving.Name : "something";
        if (phase == Phase.Tell) Stun($"tell broken by {striker}");
        else if (phase == Phase.Pin) Release($"struck off by {striker}");
    }

    private void HandleDeath()
    {
        if (dead) return;
        if (Simulating)
        {
            RestoreCommands();
            MakeSolid();
            Log.Info($"{LogMarkers.Abrek} slain ({phase})");
            Slain?.Invoke(prey, MeleeStrike.Resolving, phase is Phase.Tell or Phase.Leap or Phase.Pin or Phase.Stunned);
        }
        dead = true;
        relayedProgress = 0;
        Hide(false);
        JuiceKit.KinRing(Transform, 0);
        Depart();
    }

    /// <summary>Makes the ambusher's body solid again.</summary>
    private void MakeSolid()
    {
        if (body != null) body.Enabled = true;
    }

    private void Turn(Vector3 direction, float degreesPerSecond) => BodyWalking.Turn(Transform, direction, degreesPerSecond);
}
