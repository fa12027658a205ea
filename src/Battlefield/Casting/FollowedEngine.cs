using Battlefield.Strongholds;

namespace Battlefield.Casting;

/// <summary>Turns and works an engine as its crew does on another machine.</summary>
[OnlyOne]
public sealed class FollowedEngine : Component
{
    /// <summary>Degrees a second: it has to point there before its missile leaves.</summary>
    private const float Haste = 240;

    private Vector3 aim;

    public void Shoot(Vector3 way, float period)
    {
        aim = way;
        var works = Get<ArtilleryWeaponAnimation>()!;
        works.Cancel();
        works.BeginShot(period, static () => true, static _ => { });
    }

    protected override void OnUpdate()
    {
        var turn = Transform.Rotation;
        _ = MountAim.Turn(ref turn, aim, Vector3.UnitY, Haste * SceneSimulation.DeltaTime(this));
        Transform.Rotation = turn;
    }
}
