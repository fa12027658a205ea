using Battlefield.Forces;
using Battlefield.Hearing;
using Content.Armies;
using Content.Sounds.Recipes;
using Content.Strongholds.Fire;
using SharedKernel.Geometry;

namespace Battlefield.Casting;

/// <summary>Shows how a shell bursts where it strikes, and the crater that it leaves.</summary>
[OnlyOne]
[Requires(typeof(Projectile))]
public sealed class ShellFigure : Component
{
    /// <summary>Whether it comes down from the sky and is heard before it is seen; templates set it.</summary>
    public bool Falls { get; set; }

    protected override void OnCreate() => Get<Projectile>()!.ImpactOccurred += Burst;

    /// <summary>Its whistle ends where it strikes, so it begins that much earlier.</summary>
    protected override void OnUpdate()
    {
        if (!Falls) return;
        var at = Transform.Position;
        var high = at.Y - (Army.Of(this).Ground?.Invoke(at.X, at.Z) ?? 0);
        if (high / Get<Projectile>()!.Flight.Speed > Engines.ShellFall * Clock.Scale) return;
        Falls = false;
        BattleSounds.Instance.OrNull()?.Play("shellFallsSounds", at with { Y = at.Y - high });
    }

    private static void Burst(GroundTargetPoint at) => ShellStrike.Burst(at.ToVector());
}
