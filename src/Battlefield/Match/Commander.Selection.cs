using Application.Match.Forces;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Strongholds.Walls;
using Engine.Physics;

namespace Battlefield.Match;

// Finds and keeps what the player has selected on the battlefield.
public sealed partial class Commander
{
    private const float MaxRayLength = 1000;

    /// <summary>Real seconds within which a second click belongs to the same double-click.</summary>
    private const float DoubleClickSeconds = .5f;

    private EntitySelectionTarget? selectedEntity;
    private DestinationSelectionTarget? selectedDestination;

    /// <summary>Real time of the last click on the selected thing. Null if it was last selected without one, such as a rival at the start.</summary>
    private double? clickedAt;

    public event Action<EntitySelectionTarget?>? SelectedEntityChanged;

    public EntitySelectionTarget? SelectedEntity => selectedEntity.OrNull();

    public WarriorDestination? SelectedDestination => selectedDestination.OrNull()?.Destination.OrNull();

    /// <summary>Whether the selected destination was given to the player at the start, and he has selected nothing himself since.</summary>
    public bool HasDefaultDestination { get; private set; }

    /// <summary>
    /// The garrison of the selected place, if the player's warriors can join it. Null for places of a rival, and for a camp that the
    /// player has captured.
    /// </summary>
    public Garrison? SelectedGarrison =>
        SelectedDestination.OrNull() is { IsAvailable: true } place
        && (place.Get<Stronghold>().OrNull()?.OwnerVillage.OrNull() is not { } owner || owner == LocalVillage)
            ? place.Get<Garrison>().OrNull()
            : null;

    private bool IsClickedAgain => Clock.RealNow - clickedAt > DoubleClickSeconds;

    /// <summary>
    /// Takes what lies under a point of the screen: loot is opened, everything else is selected. Clicking the selected thing again, or
    /// open ground, clears the selection, unless the finger only rested there. The second half of a double-click doesn't count as again.
    /// </summary>
    public void Click(Vector2 pixel, bool rested = false)
    {
        var ray = View.Camera.ScreenToRay(pixel);
        var hit = TargetUnder(ray).OrNull();
        if (hit?.Get<LootDrop>().OrNull() is { } loot) loot.Open();
        else if ((hit ?? FindByRing(ray)).OrNull() is { } chosen && (chosen != selectedEntity || !IsClickedAgain))
        {
            SelectEntity(chosen);
            clickedAt = Clock.RealNow;
        }
        else if (!rested) ClearSelection();
    }

    public void ClearSelection() => SelectEntity(null);

    public void SelectDestination(WarriorDestination? place) =>
        SelectEntity(place != null ? place.Get<EntitySelectionTarget>() : null);

    /// <summary>Selects a destination on behalf of a player who hasn't chosen any yet.</summary>
    public void SelectDefaultDestination(WarriorDestination? place)
    {
        SelectDestination(place);
        HasDefaultDestination = true;
    }

    public void SelectEntity(EntitySelectionTarget? next)
    {
        (clickedAt, HasDefaultDestination) = (null, false);
        if (next == selectedEntity) return;
        Mark(false);
        selectedEntity = next.OrNull();
        selectedDestination = selectedEntity != null ? selectedEntity.Get<DestinationSelectionTarget>() : null;
        Mark(true);
        if (SelectedDestination.OrNull() is { } place && EnsureMatchCommands())
            _ = Observe(DispatchMatchCommand(new SelectDeploymentDestinationCommand(place.SceneId)));
        SelectedEntityChanged?.Invoke(selectedEntity);
    }

    /// <summary>
    /// Returns the selectable thing under a ray that has the highest priority, and of equal ones the nearest. A stronghold whose walls are
    /// seen there counts before the tap areas around others.
    /// </summary>
    private EntitySelectionTarget? TargetUnder(Ray ray)
    {
        Span<Hit> hits = new Hit[64];
        var (best, nearest) = ((EntitySelectionTarget?)null, 0f);
        foreach (var hit in hits[..Cast.Ray(ray.Origin, ray.Direction, MaxRayLength, hits, 1 << EntitySelectionTarget.SelectionLayer)])
        {
            var target = hit.Collider.Owner.GetInParents<EntitySelectionTarget>();
            if (target == null || best != null && (target.Priority, -hit.Distance).CompareTo((best.Priority, -nearest)) <= 0) continue;
            (best, nearest) = (target, hit.Distance);
        }
        return best == null || best.Get<DestinationSelectionTarget>() != null ? FindByWalls(ray).OrNull() ?? best : best;
    }

    /// <summary>Returns the stronghold whose walls a ray meets before the ground and all other walls.</summary>
    private EntitySelectionTarget? FindByWalls(Ray ray)
    {
        var nearest = GroundUnder(ray) is { } ground ? Vector3.Distance(ray.Origin, ground) : MaxRayLength;
        EntitySelectionTarget? found = null;
        foreach (var target in Find.All<DestinationSelectionTarget>())
            if (target.Get<StrongholdLook>() is { } look && look.Hit(ray) is var distance && distance < nearest)
                (found, nearest) = (target.SelectionTarget, distance);
        return found;
    }

    private Vector3? GroundUnder(Ray ray) => View.Ground.TryHit(ray.Origin, ray.Direction, out var place) ? place : null;

    /// <summary>
    /// Returns the stronghold whose ring surrounds the point where a ray meets the ground, since a tap there means the stronghold and
    /// not the grass.
    /// </summary>
    private EntitySelectionTarget? FindByRing(Ray ray) => GroundUnder(ray) is not { } place ? null
        : Find.All<DestinationSelectionTarget>().Select(static target => target.SelectionTarget)
            .Where(target => Ground.Distance(target.Transform.Position, place) <= ScreenSize.Ring / 2)
            .MinBy(target => Ground.Distance(target.Transform.Position, place));

    private void Mark(bool selected)
    {
        if (selectedEntity != null) selectedEntity.SetSelected(selected);
        if (SelectedDestination.OrNull() is { } place) place.SetSelected(selected);
    }
}
