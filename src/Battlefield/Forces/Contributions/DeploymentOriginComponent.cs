using SharedKernel.Identifiers;

namespace Battlefield.Forces;

/// <summary>A place from which a village may send its new warriors out: its home, or a rally point that it owns.</summary>
[OnlyOne]
[Requires(typeof(UnitOriginAcceptanceComponent))]
public sealed class DeploymentOriginComponent : Component
{
    private OriginMode mode;
    private Transform? rallyPoint;
    private SceneEntityId homeOwnerId;
    private bool available = true;

    public void SetAvailable(bool value) => available = value;

    public void ConfigureHome(SceneEntityId ownerId)
    {
        if (ownerId.IsEmpty) throw new ArgumentException("A home deployment origin requires an owner ID.", nameof(ownerId));
        (mode, homeOwnerId, rallyPoint) = (OriginMode.Home, ownerId, null);
    }

    public void ConfigureRally(Transform point)
    {
        if (point == null) throw new ArgumentNullException(nameof(point));
        (mode, homeOwnerId, rallyPoint) = (OriginMode.Rally, default, point);
    }

    /// <summary>False when this is no place for that village to start from.</summary>
    public bool TryResolve(SceneEntityId actorOriginId, out DeploymentOriginResolution resolution)
    {
        resolution = default;
        if (!available || actorOriginId.IsEmpty) return false;
        if (mode == OriginMode.Home && actorOriginId == homeOwnerId) resolution = DeploymentOriginResolution.Home();
        else if (mode == OriginMode.Rally && rallyPoint != null && Add<UnitOriginAcceptanceComponent>().OwnerId == actorOriginId)
            resolution = DeploymentOriginResolution.Rally(rallyPoint);
        else return false;
        return true;
    }
}
