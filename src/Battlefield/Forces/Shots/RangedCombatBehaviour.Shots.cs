namespace Battlefield.Forces;

/// <content>The single shots of a volley.</content>
public sealed partial class RangedCombatBehaviour
{
    private readonly List<Shot> shots = [];
    private Predicate<CombatTargetComponent>? isInvalid;

    protected override void OnDisable() => shots.Clear();

    private void FireDueShots(double now)
    {
        for (var i = 0; i < shots.Count; i++)
        {
            var shot = shots[i];
            if (now < shot.Due) continue;
            shots.RemoveAt(i--);
            if (IsValid(shot.Target) && shot.Target.RangedDistanceFrom(Transform.Position) <= AttackRange) Shoot(shot);
        }
    }

    private void Shoot(in Shot shot)
    {
        if (profile.ProjectileTemplate is not { } template) return;
        var made = SimulationSpawnComponent.Ensure(Owner).Spawn(
            template, profile.ProjectileSpawnPosition + Spread(shot), Transform.Rotation);
        var projectile = made.Get<Projectile>();
        if (projectile != null)
            projectile.Initialize(
                profile.Damage, shot.Target.Receiver, profile.ProjectileSource, attribution.DeathSink,
                attribution.CreateRequest(profile.Damage, canEvade: true));
    }

    /// <summary>Returns where a shot starts on the ring around the shooter, so that the missiles of a volley don't fly as one.</summary>
    private Vector3 Spread(in Shot shot)
    {
        const float Wobble = 15;
        if (shot.Count < 2) return Vector3.Zero;
        var angle = (360f / shot.Count * shot.Index + Chance.Between(-Wobble, Wobble)) * Angles.ToRadians;
        return new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * ProjectileSpreadRadius;
    }

    private readonly record struct Shot(CombatTargetComponent Target, int Index, int Count, double Due);
}
