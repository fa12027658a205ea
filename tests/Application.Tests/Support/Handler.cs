using Application.Commands;

namespace Application.Tests.Support;

/// <summary>A handler whose behaviour is up to the test.</summary>
internal sealed class Handler<TCommand>(Func<TCommand, CommandContext, CancellationToken, ValueTask<CommandResult>> handle)
    : IAsyncCommandHandler<TCommand>, ICommandHandler<TCommand>
    where TCommand : ICommand
{
    public Handler(Func<CommandResult> handle)
        : this((_, _, _) => new(handle()))
    {
    }

    public Handler(Func<ValueTask<CommandResult>> handle)
        : this((_, _, _) => handle())
    {
    }

    public ValueTask<CommandResult> HandleAsync(TCommand command, CommandContext context, CancellationToken cancellationToken) =>
        handle(command, context, cancellationToken);

    public CommandResult Handle(TCommand command, CommandContext context) =>
        handle(command, context, default).GetAwaiter().GetResult();
}
