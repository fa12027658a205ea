using Battlefield.Audio;
using Battlefield.Forces;
using Content.Armies;
using SharedKernel.Geometry;

namespace Battlefield.Scenes;

/// <summary>Shows a missile in flight, and plays the sound of its impact.</summary>
[OnlyOne]
public sealed class MissileFigure : Component
{
    /// <summary>Name under which the profiler measures how long it takes to play an impact.</summary>
    public const string ImpactProfilerName = "Zevrin.Impact.Audio";

    /// <summary>Metres from the impact beyond which the target has stepped aside.</summary>
    private const float MissDistance = 1.2f;

    /// <summary>Share of hits that sound like hits on the ground, where part of each volley is seen to end.</summary>
    private const float GroundSoundShare = .35f;

    private static readonly Dice SharedDice = new(41);

    private Projectile projectile = null!;

    /// <summary>Kind of missile. Templates set it.</summary>
    public MissileKind Kind { get; set; }

    /// <summary>Position where the missile is first seen, if that isn't quite where its flight begins.</summary>
    public Vector3? From { get; set; }

    protected override void OnStart()
    {
        ArmyView.Of(this).Track(Transform, Kind, From);
        projectile = Get<Projectile>()!;
        projectile.ImpactOccurred += PlayImpact;
    }

    private void PlayImpact(GroundTargetPoint at)
    {
        using var timing = Profiler.Section(ImpactProfilerName);
        var material = FindMaterial(at.ToVector());
        BattleSounds.Instance.OrNull()?.Strike(
            Kind switch
            {
                MissileKind.Ball => "artilleryStrikeSounds",
                MissileKind.Boulder => material == Matter.Wall ? "stoneWallSounds" : "stoneEarthSounds",
                MissileKind.Stone => material is Matter.Body or Matter.Earth ? "pebbleSoftSounds" : "pebbleHardSounds",
                MissileKind.Arrow or MissileKind.Bolt => material switch
                {
                    Matter.Body => "arrowBodySounds",
                    Matter.Shield => "arrowShieldSounds",
                    Matter.Wood => "arrowWoodSounds",
                    Matter.Wall => "arrowWallSounds",
                    _ => "arrowEarthSounds",
                },
            },
            at.ToVector());
    }

    private Matter FindMaterial(Vector3 at)
    {
        if (projectile.Target.OrNull() is not { } target) return Matter.Earth;
        if (target.Get<CannonFigure>() is not null) return Matter.Wood;
        if (target.Get<FighterFigure>() is not { } man) return Matter.Wall;
        if (!man.IsUpright || Ground.Distance(target.Transform.Position, at) > MissDistance || SharedDice.Chance(GroundSoundShare))
            return Matter.Earth;
        return man.Kind == Content.Armies.FighterKind.Swordsman && SharedDice.Chance(.5f) ? Matter.Shield : Matter.Body;
    }

    /// <summary>Materials that a missile can strike.</summary>
    private enum Matter
    {
        Body, Shield, Wood, Wall, Earth,
    }
}
