namespace Application.Commands;

/// <summary>The two doors to one pipeline.</summary>
public sealed class CommandBusEndpoints
{
    public CommandBusEndpoints(ICommandBus bus, ICommandDispatcher dispatcher)
    {
        ArgumentNullException.ThrowIfNull(bus);
        ArgumentNullException.ThrowIfNull(dispatcher);
        (Bus, Dispatcher) = (bus, dispatcher);
    }

    public ICommandBus Bus { get; }

    public ICommandDispatcher Dispatcher { get; }
}
