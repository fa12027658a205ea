using Battlefield.Strongholds;

namespace Battlefield.Scenes;

/// <summary>Aims and works a tower's engine as its crew does on the machine that runs the match.</summary>
[OnlyOne]
public sealed class RemoteSiegeEngine : Component
{
    /// <summary>Degrees per second, enough for the engine to point at its target before the missile leaves.</summary>
    private const float DegreesPerSecond = 240;

    private Vector3 aim;

    public void Shoot(Vector3 direction, float period)
    {
        aim = direction;
        var animation = Get<ArtilleryWeaponAnimation>()!;
        animation.Cancel();
        animation.BeginShot(period, static () => true, static _ => { });
    }

    protected override void OnUpdate()
    {
        var turn = Transform.Rotation;
        _ = MountAim.Turn(ref turn, aim, Vector3.UnitY, DegreesPerSecond * SceneSimulation.DeltaTime(this));
        Transform.Rotation = turn;
    }
}
