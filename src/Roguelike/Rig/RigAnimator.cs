namespace Roguelike.Rig;

/// <summary>
/// Animates a body. Its clips don't run at their own speed: the fight's timing drives them, so that a blade meets its target at the
/// very moment of the hit. Calculated movements are added on top of the clips.
/// </summary>
[OnlyOne]
public sealed partial class RigAnimator : Component
{
    private const string Idle = AnimationSet.Idle, Move = AnimationSet.Move;

    private const int UpperLayer = 1;

    private readonly ClipTimeline timeline = new();
    private RigBones bones = new();
    private RigProfile profile = AnimationRigs.Swordsman;
    private Animator? animator;
    private Transform? body;
    private Vector3 bodyRestPosition, headUpLocal;
    private Quaternion bodyRestRotation;
    private HealthComponent? health;
    private KnockbackReceiver? knockback;

    /// <summary>The actions that a body can perform.</summary>
    public enum Action
    {
        None, Light1, Light2, Light3, Heavy, Whirlwind, Dodge, Death, Slam, Throw, Lunge, Heave, Hit, Roar,
    }

    public RigProfile Rig { get; set; } = AnimationRigs.Swordsman;

    /// <summary>Tip of the weapon in the frame of its hand; zero without a weapon.</summary>
    public Vector3 WeaponTipLocal { get; set; }

    /// <summary>Direction of the weapon's edge in the same frame as <see cref="WeaponTipLocal"/>.</summary>
    public Vector3 WeaponEdgeLocal { get; set; }

    public Vector3 OffWeaponTipLocal { get; set; }

    /// <summary>Size of the body, compared with the one for which its clips were made.</summary>
    public float SizeScale => MathF.Max(Transform.Scale.Y / profile.BaseScale, .1f);

    public float CadenceCeiling => profile.MaxCadence;

    public bool Ready => animator != null && animator.IsActiveAndEnabled && animator.IsReady;

    public Vector3? WeaponTip => bones.WeaponHand.OrNull()?.PointToWorld(WeaponTipLocal);

    /// <summary>Called when another body has taken the place of the old one, as when a hero changes his class.</summary>
    public void Rebind()
    {
        Current = Action.None;
        holdAtEnd = moving = carriedShield = false;
        Bind();
        // A player who joins learns that a hero has fallen before he learns of his class.
        if (health != null && health.IsDead) Die();
    }

    /// <summary>Describes in one line what is being played.</summary>
    public string Describe()
    {
        if (!Ready) return "-";
        if (Current != Action.None)
        {
            var hold = holdAtEnd && elapsed >= timeline.Last ? " hold" : "";
            return pose.State is { } state
                ? $"{state}@{ClipTime:0.000}{hold}"
                : $"{Current}~{ClipTime:0.00}{hold}";
        }
        return moving
            ? $"Move b{animator!.MoveSpeed:0.00} x{animator.MoveRate:0.00}"
            : Idle;
    }

    protected override void OnCreate()
    {
        breathPhase = BreathDice.Between(0, 10);
        health = Get<HealthComponent>();
        knockback = Get<KnockbackReceiver>();
        groundSpeed = new(Transform.Position);
        if (health == null) return;
        wounds = new(health);
        health.OnDeath += Die;
        health.OnHealthChanged += HandleHealthChanged;
    }

    protected override void OnEnable()
    {
        if (body == null) Bind();
    }

    protected override void OnDestroy()
    {
        if (health == null) return;
        health.OnDeath -= Die;
        health.OnHealthChanged -= HandleHealthChanged;
    }

    protected override void OnUpdate()
    {
        var seconds = Clock.Delta;
        if (!Ready || seconds <= 0) return;
        (Cadence, leanTarget) = (0, 0);
        PlayPendingHit();
        if (Current == Action.None) UpdateLocomotion(seconds);
        else Continue(seconds);
        moveLean += (leanTarget - moveLean) * (1 - MathF.Exp(-seconds / LeanEase));
        if (animator!.LayerCount <= UpperLayer) return;
        upperWeight = OverLegs
            ? MathF.Min(upperWeight + seconds / UpperBlend, 1)
            : MathF.Max(upperWeight - seconds / MathF.Max(upperRelease, UpperBlend), 0);
        animator.SetLayerWeight(UpperLayer, upperWeight);
    }

    private void Bind()
    {
        profile = Rig;
        animator = Owner.GetInChildren<Animator>();
        body = animator != null ? animator.Transform : null;
        bones = RigBones.Of(body, profile);
        if (body != null) (bodyRestPosition, bodyRestRotation) = (body.LocalPosition, body.LocalRotation);
        headUpLocal = bones.Head != null ? bones.Head.DirectionToLocal(Transform.Up) : default;
        gaitCycles = [.. profile.Gaits.Select(gait => animator != null && animator.Length(gait.Clip) is { } seconds ? seconds : 1)];
    }
}
