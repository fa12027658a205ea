using Application.Match.Forces;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine.Physics;

namespace Battlefield.Match;

// Finds and keeps what the player has selected on the battlefield.
public sealed partial class Commander
{
    private const float MaxRayLength = 1000;

    private EntitySelectionTarget? selectedEntity;
    private DestinationSelectionTarget? selectedDestination;

    public event Action<EntitySelectionTarget?>? SelectedEntityChanged;

    /// <summary>
    /// Whether the player is aiming an ability, so that a tap on the field means its target. Set by the interface.
    /// </summary>
    public Func<bool>? IsAiming { get; set; }

    public EntitySelectionTarget? SelectedEntity => selectedEntity.OrNull();

    public WarriorDestination? SelectedDestination => selectedDestination.OrNull()?.Destination.OrNull();

    /// <summary>
    /// The garrison of the selected place, if the player's warriors can join it. Null for places of a rival, and for a camp that the
    /// player has captured.
    /// </summary>
    public Garrison? SelectedGarrison =>
        SelectedDestination.OrNull() is { IsAvailable: true } place
        && (place.Get<Stronghold>().OrNull()?.OwnerVillage.OrNull() is not { } owner || owner == LocalVillage)
            ? place.Get<Garrison>().OrNull()
            : null;

    /// <summary>
    /// Takes what lies under a point of the screen: loot is opened, everything else is selected. Clicking the selected thing again, or
    /// open ground, clears the selection, unless the finger only rested there.
    /// </summary>
    public void Click(Vector2 pixel, bool rested = false)
    {
        var ray = View.Camera.ScreenToRay(pixel);
        var hit = TargetUnder(ray);
        if (IsAiming?.Invoke() == true && PlaceToStrike(hit, ray) is { } place)
        {
            View.AimAt(place);
            return;
        }
        if (hit == null) hit = FindByRing(ray);
        if (hit != null && hit.Get<LootDrop>().OrNull() is { } loot) loot.Open();
        else if (hit != null && hit != selectedEntity) SelectEntity(hit);
        else if (!rested) ClearSelection();
    }

    public void ClearSelection() => SelectEntity(null);

    public void SelectDestination(WarriorDestination? place) =>
        SelectEntity(place != null ? place.Get<EntitySelectionTarget>() : null);

    public void SelectEntity(EntitySelectionTarget? next)
    {
        if (next == selectedEntity) return;
        Mark(false);
        selectedEntity = next.OrNull();
        selectedDestination = selectedEntity != null ? selectedEntity.Get<DestinationSelectionTarget>() : null;
        Mark(true);
        if (SelectedDestination.OrNull() is { } place && EnsureMatchCommands())
            _ = Observe(DispatchMatchCommand(new SelectDeploymentDestinationCommand(place.SceneId)));
        SelectedEntityChanged?.Invoke(selectedEntity);
    }

    /// <summary>Returns the selectable thing under a ray that has the highest priority, and of equal ones the nearest.</summary>
    private static EntitySelectionTarget? TargetUnder(Ray ray)
    {
        Span<Hit> hits = new Hit[64];
        var (best, nearest) = ((EntitySelectionTarget?)null, 0f);
        foreach (var hit in hits[..Cast.Ray(ray.Origin, ray.Direction, MaxRayLength, hits, 1 << EntitySelectionTarget.SelectionLayer)])
        {
            var target = hit.Collider.Owner.GetInParents<EntitySelectionTarget>();
            if (target == null || best != null && (target.Priority, -hit.Distance).CompareTo((best.Priority, -nearest)) <= 0) continue;
            (best, nearest) = (target, hit.Distance);
        }
        return best;
    }

    /// <summary>Returns the place to strike: a boss, or the ground under a tap. Null for loot, which can be opened while aiming.</summary>
    private Vector3? PlaceToStrike(EntitySelectionTarget? hit, Ray ray) => hit.OrNull()?.Get<Boss>().OrNull()?.Transform.Position
        ?? (hit.OrNull()?.Get<LootDrop>().OrNull() == null && View.Ground.TryHit(ray.Origin, ray.Direction, out var place) ? place : null);

    /// <summary>
    /// Returns the loot or the stronghold whose ring surrounds the point where a ray meets the ground, since a tap there means that and
    /// not the grass.
    /// </summary>
    private EntitySelectionTarget? FindByRing(Ray ray) => !View.Ground.TryHit(ray.Origin, ray.Direction, out var place) ? null
        : Within(Find.All<LootDrop>().Select(static drop => drop.Get<EntitySelectionTarget>()!), LootDrop.Ring, place).OrNull()
            ?? Within(Find.All<DestinationSelectionTarget>().Select(static target => target.SelectionTarget), ScreenSize.Ring, place);

    /// <summary>Returns the nearest of the things whose rings, of that many metres across, surround a place.</summary>
    private static EntitySelectionTarget? Within(IEnumerable<EntitySelectionTarget> things, float ring, Vector3 place) => things
        .Where(thing => Ground.Distance(thing.Transform.Position, place) <= ring / 2)
        .MinBy(thing => Ground.Distance(thing.Transform.Position, place));

    private void Mark(bool selected)
    {
        if (selectedEntity != null) selectedEntity.SetSelected(selected);
        if (SelectedDestination.OrNull() is { } place) place.SetSelected(selected);
    }
}
