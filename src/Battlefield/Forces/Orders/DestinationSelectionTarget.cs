namespace Battlefield.Forces;

/// <summary>Lets a player choose a destination by a tap, unless somebody stands before it.</summary>
[OnlyOne]
[Requires(typeof(EntitySelectionTarget))]
public sealed class DestinationSelectionTarget : Component
{
    /// <summary>The priority of a destination to which nobody has given another.</summary>
    public const int BehindEverything = -100;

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
        if (SelectionTarget.Priority == 0) SelectionTarget.ConfigurePriority(BehindEverything);
        return destination;
    }
}
