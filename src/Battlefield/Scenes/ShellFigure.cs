using Battlefield.Audio;
using Battlefield.Forces;
using Content.Armies;
using Content.Sounds.Recipes;
using Content.Strongholds.Fire;
using SharedKernel.Geometry;

namespace Battlefield.Scenes;

/// <summary>Shows how a shell bursts where it strikes, and the crater that it leaves.</summary>
[OnlyOne]
[Requires(typeof(Projectile))]
public sealed class ShellFigure : Component
{
    /// <summary>Metres above the ground from which on a shell has struck a wall, and not a person.</summary>
    private const float WallHitHeight = 2.5f;

    /// <summary>Whether the shell falls from the sky, and so is heard before it is seen. Templates set it.</summary>
    public bool FallsFromSky { get; set; }

    protected override void OnCreate() => Get<Projectile>()!.ImpactOccurred += Burst;

    /// <summary>Starts the whistle early enough to end when the shell strikes.</summary>
    protected override void OnUpdate()
    {
        if (!FallsFromSky) return;
        var at = Transform.Position;
        var height = at.Y - (ArmyView.Of(this).Ground?.Invoke(at.X, at.Z) ?? 0);
        if (height / Get<Projectile>()!.Flight.Speed > SiegeSounds.ShellFall * Clock.Scale) return;
        FallsFromSky = false;
        BattleSounds.Instance.OrNull()?.Play("shellFallsSounds", at with { Y = at.Y - height });
    }

    /// <summary>
    /// Shows the explosion. A shell is aimed above the ground if its target is a person, but still bursts on the ground. High on a wall
    /// it leaves no crater.
    /// </summary>
    private void Burst(GroundTargetPoint at)
    {
        var place = at.ToVector();
        var ground = BattleArena.Of(this).OrNull()?.OnGround(place) ?? place;
        var height = place.Y - ground.Y;
        if (height > WallHitHeight) ShellStrike.Burst(place, height);
        else ShellStrike.Burst(ground);
    }
}
