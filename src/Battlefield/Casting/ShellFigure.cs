using Battlefield.Forces;
using Content.Strongholds.Fire;
using SharedKernel.Geometry;

namespace Battlefield.Casting;

/// <summary>Shows how a shell bursts where it strikes, and the crater that it leaves.</summary>
[OnlyOne]
[Requires(typeof(Projectile))]
public sealed class ShellFigure : Component
{
    protected override void OnCreate() => Get<Projectile>()!.ImpactOccurred += Burst;

    private static void Burst(GroundTargetPoint at) => ShellStrike.Burst(at.ToVector());
}
