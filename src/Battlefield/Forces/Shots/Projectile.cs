using Domain.Combat.Damage;
using Domain.Combat.Identity;
using Domain.Combat.Projectiles;
using SharedKernel.Geometry;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>
/// An arrow, a stone or a shell in flight. It flies to where its target will be, hurts its target and others there, and is gone.
/// </summary>
[OnlyOne]
public sealed partial class Projectile : Component, IProjectileImpactSource
{
    private const float LaunchTolerance = .001f;

    private DamageReceiverComponent? target;

    /// <summary>
    /// Direction of the straight line to the goal, and the point on it that the missile has reached. The missile is drawn above that point, on
    /// its arc.
    /// </summary>
    private Vector3 direction = Vector3.UnitZ, linePosition;
    private Vector3? impactPoint;
    private float timeAlive, launchDistance;
    private bool isOnlyShown;

    public event Action<GroundTargetPoint>? ImpactOccurred;

    /// <summary>How the missile flies, and how far around its impact it hurts. Templates set it.</summary>
    public ProjectileFlightProfile Flight { get; set; } = ProjectileFlightProfile.Base;

    public ProjectileSource Source { get; private set; }

    /// <summary>The target that the missile was shot at; null if it was aimed at the ground.</summary>
    public DamageReceiverComponent? Target => target;

    /// <summary>Point where the missile will strike.</summary>
    public Vector3 Goal => impactPoint ?? Transform.Position;

    /// <summary>Returns the point to aim at, so that a missile of this speed meets a target that keeps walking as it does now.</summary>
    public static Vector3 PredictImpactPoint(Vector3 origin, DamageReceiverComponent receiver, double speed)
    {
        var (aimed, walker) = (receiver.Get<CombatTargetComponent>(), receiver.Get<Walker>());
        var point = aimed != null ? aimed.AimPoint.Position : receiver.Transform.Position;
        var velocity = walker != null && walker.IsOnGround ? walker.Velocity : Vector3.Zero;
        return ProjectileInterceptionPolicy.Predict(origin.ToTarget(), point.ToTarget(), velocity.ToTarget(), speed).ToVector();
    }

    /// <summary>Shoots the missile at a target, for the side that such shooters are usually on.</summary>
    public void Initialize(float damage, DamageReceiverComponent? receiver, ProjectileSource source) =>
        Launch(receiver, null, source, null, new(damage, CanBeEvaded, sourceTeam: DefaultTeam(source)));

    /// <summary>Shoots the missile at a target in the name of the attacker in the request, who is credited for a kill.</summary>
    public void Initialize(
        float damage,
        DamageReceiverComponent? receiver,
        ProjectileSource source,
        ICombatDeathFactSink? sink,
        DamageRequest launchRequest) => Launch(receiver, null, source, sink, SignRequest(damage, launchRequest, DefaultTeam(source)));

    /// <summary>Shoots the missile at a point on the ground.</summary>
    public void InitializeGroundImpact(float damage, Vector3 targetPoint, TeamId sourceTeam) =>
        InitializeGroundImpact(damage, targetPoint, null, new(damage, CanBeEvaded, sourceTeam: sourceTeam));

    public void InitializeGroundImpact(float damage, Vector3 targetPoint, ICombatDeathFactSink? sink, DamageRequest request) =>
        Launch(null, targetPoint, ProjectileSource.Warrior, sink, SignRequest(damage, request, TeamId.Team1));

    /// <summary>Shows a missile whose hits another machine decides on.</summary>
    public void Show(DamageReceiverComponent? receiver, Vector3 targetPoint)
    {
        isOnlyShown = true;
        Launch(receiver, targetPoint, Source, null, default);
    }

    protected override void OnCreate() => linePosition = Transform.Position;

    protected override void OnUpdate()
    {
        if (SceneSimulation.IsPaused(this)) return;
        var passed = SceneSimulation.DeltaTime(this);
        timeAlive += passed;
        if (timeAlive >= Flight.Lifetime)
        {
            Owner.Destroy();
            return;
        }
        var (before, step) = (Transform.Position, (float)Flight.Speed * passed);
        if (impactPoint is { } goal && Vector3.Distance(linePosition, goal) <= MathF.Max((float)Flight.HitTolerance, 2 * step))
        {
            Transform.Position = goal;
            Strike(goal);
            Owner.Destroy();
            return;
        }
        linePosition += direction * step;
        var position = linePosition + Vector3.UnitY * HeightAboveLine();
        var movement = position - before;
        Transform.Place(position, movement == Vector3.Zero ? Transform.Rotation : Rotations.Look(movement));
    }

    private static TeamId DefaultTeam(ProjectileSource source) => source == ProjectileSource.Enemy ? TeamId.Enemy : TeamId.Team1;

    /// <summary>Returns a request with the missile's own damage, in the name of the attacker in another request.</summary>
    private DamageRequest SignRequest(float damage, in DamageRequest request, TeamId otherwise) =>
        new(damage, CanBeEvaded, request.Source, request.AttackId, request.SourceTeam ?? otherwise);

    private void Launch(
        DamageReceiverComponent? receiver, Vector3? point, ProjectileSource source, ICombatDeathFactSink? sink, DamageRequest signed)
    {
        (target, Source, deathSink, request) = (receiver, source, sink, signed);
        (timeAlive, launchDistance, impactPoint, hasStruck) = (0, 0, null, false);
        linePosition = Transform.Position;
        if (point is { } chosen) Aim(chosen);
        else if (receiver != null) Aim(PredictImpactPoint(linePosition, receiver, Flight.Speed));
        else impactPoint = linePosition;
        BattleArena.Of(this).OrNull()?.RaiseShot(this);
    }

    private void Aim(Vector3 point)
    {
        var toPoint = point - linePosition;
        (impactPoint, launchDistance) = (point, toPoint.Length());
        direction = launchDistance > LaunchTolerance ? toPoint / launchDistance : Transform.Forward;
    }

    /// <summary>Returns the missile's height above the straight line, which is greatest in the middle.</summary>
    private float HeightAboveLine()
    {
        if (impactPoint is not { } goal || Flight.ArcRatio <= 0 || launchDistance <= 0) return 0;
        var progress = Math.Clamp(1 - Vector3.Distance(linePosition, goal) / launchDistance, 0, 1);
        return launchDistance * (float)Flight.ArcRatio * MathF.Sin(MathF.PI * progress);
    }
}
