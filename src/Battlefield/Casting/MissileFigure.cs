using Battlefield.Forces;
using Battlefield.Hearing;
using Content.Armies;
using SharedKernel.Geometry;

namespace Battlefield.Casting;

/// <summary>Shows something that flies.</summary>
[OnlyOne]
public sealed class MissileFigure : Component
{
    /// <summary>Templates set it.</summary>
    public MissileKind Kind { get; set; }

    /// <summary>From where it is seen to come, when that isn't quite where its flight begins.</summary>
    public Vector3? From { get; set; }

    protected override void OnStart()
    {
        Army.Of(this).Track(Transform, Kind, From);
        Get<Projectile>()!.ImpactOccurred += Sound;
    }

    private void Sound(GroundTargetPoint at) => SoundManager.Instance.OrNull()?.Strike(
        Kind switch
        {
            MissileKind.Bolt => "arrowWoodSounds",
            MissileKind.Boulder => "stoneEarthSounds",
            MissileKind.Ball => "artilleryStrikeSounds",
            _ => "arrowBodySounds",
        },
        at.ToVector());
}
