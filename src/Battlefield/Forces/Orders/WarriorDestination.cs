using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>A place that warriors can be sent to: a tower, a camp, a village.</summary>
public sealed class WarriorDestination : Component
{
    private Transform? entrancePoint;
    private SceneEntityId sceneId;
    private bool isAvailable = true;

    /// <summary>Decides which units may come in. Without it, none may.</summary>
    public UnitAcceptor? UnitAcceptor { get; set; }

    public Transform EntrancePoint => entrancePoint != null ? entrancePoint : Transform;

    public Vector3 Position => EntrancePoint.Position;

    public bool IsAvailable => isAvailable && IsActiveAndEnabled;

    public bool IsSelected { get; private set; }

    /// <summary>Id of the destination in commands and messages. It is fixed when it is first read.</summary>
    public SceneEntityId SceneId => sceneId.IsEmpty ? sceneId = SceneIdentity.Of("destination", this) : sceneId;

    /// <summary>Whether a side's warriors can be sent here. A closed place can still be stormed by its enemies.</summary>
    public bool CanReceiveOrdersFrom(TeamId team)
    {
        if (!IsActiveAndEnabled) return false;
        if (isAvailable) return true;
        var objective = Get<CombatObjectiveComponent>();
        return objective != null && objective.IsAvailableTarget && objective.Target.IsHostileTo(team);
    }

    /// <summary>
    /// Whether a village's warriors can be sent here. They can't go to a defeated village, nor to an ally's: it would take them in as
    /// if they came home, and they would be lost.
    /// </summary>
    public bool CanReceiveOrdersFrom(Village village) =>
        CanReceiveOrdersFrom(village.TeamId) && UnitAcceptor.OrNull()?.IsClosedTo(village) != true
        && (Get<Village>().OrNull() is not { } home || !home.IsDefeated && (home == village || home.Team != village.Team));

    public bool AcceptUnit(UnitContributionComponent? unit) =>
        IsAvailable && unit != null && UnitAcceptor != null && UnitAcceptor.AcceptUnit(unit);

    public void SetAvailable(bool value) => isAvailable = value;

    public void SetEntrancePoint(Transform? value) => entrancePoint = value;

    public void SetSelected(bool value) => IsSelected = value;
}
