namespace Battlefield.Forces;

/// <summary>Shows the outline below it while its destination is chosen.</summary>
public sealed class WarriorDestinationSelector : Component
{
    private Renderer[] renderers = [];
    private bool outlineSuppressed;

    public WarriorDestination? Destination => Owner.GetInParents<WarriorDestination>(includeInactive: true);

    public EntitySelectionTarget? SelectionTarget { get; private set; }

    public bool IsSelected => SelectionTarget != null && SelectionTarget.IsSelected;

    public void SetSelected(bool selected)
    {
        if (SelectionTarget != null) SelectionTarget.SetSelected(selected);
    }

    public void SetOutlineSuppressed(bool suppressed)
    {
        if (outlineSuppressed == suppressed) return;
        outlineSuppressed = suppressed;
        RenderSelection(IsSelected);
    }

    protected override void OnCreate()
    {
        var destination = Destination;
        if (destination == null) throw new InvalidOperationException("A destination selector requires a parent destination.");
        renderers = Owner.GetAllInChildren<Renderer>();
        SelectionTarget = DestinationSelectionTarget.Ensure(destination).SelectionTarget;
        SelectionTarget.SelectionChanged += RenderSelection;
        RenderSelection(selected: false);
    }

    protected override void OnDestroy()
    {
        if (SelectionTarget != null) SelectionTarget.SelectionChanged -= RenderSelection;
    }

    private void RenderSelection(bool selected)
    {
        foreach (var renderer in renderers)
            if (renderer != null) renderer.Enabled = selected && !outlineSuppressed;
    }
}
