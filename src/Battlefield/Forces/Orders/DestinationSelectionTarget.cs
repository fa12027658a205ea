namespace Battlefield.Forces;

/// <summary>Lets a player select a destination with a tap, unless there is something else under the finger.</summary>
[OnlyOne]
[Requires(typeof(EntitySelectionTarget))]
public sealed class DestinationSelectionTarget : Component
{
    /// <summary>Priority of a destination that hasn't been given another one.</summary>
    public const int LowestPriority = -100;

    private WarriorDestination? destination;

    public WarriorDestination Destination => destination != null ? destination : Bind();

    public EntitySelectionTarget SelectionTarget => EntitySelectionTarget.Ensure(Owner);

    public static DestinationSelectionTarget Ensure(WarriorDestination destination) =>
        destination != null ? destination.Add<DestinationSelectionTarget>() : throw new ArgumentNullException(nameof(destination));

    protected override void OnCreate() => Bind();

    private WarriorDestination Bind()
    {
        destination = Get<WarriorDestination>();
        if (destination == null) throw new InvalidOperationException("Destination selection must be attached to a destination root.");
        if (SelectionTarget.Priority == 0) SelectionTarget.ConfigurePriority(LowestPriority);
        return destination;
    }
}
