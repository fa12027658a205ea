using SharedKernel.Identifiers;

namespace Battlefield.Forces;

/// <summary>A place where a village's new warriors can start: its home, or a rally point that it owns.</summary>
[OnlyOne]
[Requires(typeof(UnitOriginAcceptanceComponent))]
public sealed class DeploymentOriginComponent : Component
{
    private Transform? rallyPoint;
    private SceneEntityId homeOwnerId;
    private bool available = true;

    public void SetAvailable(bool value) => available = value;

    public void ConfigureHome(SceneEntityId ownerId)
    {
        if (ownerId.IsEmpty) throw new ArgumentException("A home deployment origin requires an owner ID.", nameof(ownerId));
        (homeOwnerId, rallyPoint) = (ownerId, null);
    }

    public void ConfigureRally(Transform point)
    {
        if (point == null) throw new ArgumentNullException(nameof(point));
        (homeOwnerId, rallyPoint) = (default, point);
    }

    /// <summary>Finds where a village's new warriors would start. Returns false if they can't start here.</summary>
    /// <param name="rally">The rally point where they start; null if that is at home.</param>
    public bool TryResolve(SceneEntityId village, out Transform? rally)
    {
        rally = rallyPoint.OrNull();
        if (!available || village.IsEmpty) return false;
        return village == (rally != null ? Add<UnitOriginAcceptanceComponent>().OwnerId : homeOwnerId);
    }
}
