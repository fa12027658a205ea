using Application.Match.Forces;
using Battlefield.Forces;

namespace Battlefield.Match;

// What the player picked on the battlefield.
public sealed partial class TowerDefenseController
{
    private EntitySelectionTarget? selectedEntity;
    private DestinationSelectionTarget? selectedDestination;

    public event Action<EntitySelectionTarget?>? SelectedEntityChanged;

    public EntitySelectionTarget? SelectedEntity => selectedEntity.OrNull();

    public WarriorDestination? SelectedDestination => selectedDestination.OrNull()?.Destination.OrNull();

    /// <summary>Selects what lies under a click; the same again, or nothing, clears the selection.</summary>
    public void Click(EntitySelectionTarget? hit) => SelectEntity(hit == selectedEntity ? null : hit);

    public void ClearSelection() => SelectEntity(null);

    public void SelectDestination(WarriorDestination? place) =>
        SelectEntity(place != null ? place.Get<EntitySelectionTarget>() : null);

    public void SelectEntity(EntitySelectionTarget? next)
    {
        if (next == selectedEntity) return;
        Mark(false);
        selectedEntity = next.OrNull();
        selectedDestination = selectedEntity is { } entity ? entity.Get<DestinationSelectionTarget>() : null;
        Mark(true);
        if (SelectedDestination is { } place && EnsureMatchCommands())
            _ = Observe(DispatchMatchCommand(new SelectDeploymentDestinationCommand(place.SceneId)));
        SelectedEntityChanged?.Invoke(selectedEntity);
    }

    private void Mark(bool selected)
    {
        if (selectedEntity != null) selectedEntity.SetSelected(selected);
        if (SelectedDestination is { } place) place.SetSelected(selected);
    }
}
