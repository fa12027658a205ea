using Application.Commands;
using Application.Match.Remote;
using Application.Tests.Support;
using SharedKernel.Identifiers;

namespace Application.Tests.Match.Remote;

/// <summary>A host that takes orders from other machines. It records which ones run, and for whom.</summary>
internal sealed class RemoteWorld : ICommandDispatcher
{
    private int lastConnection;

    public RemoteWorld()
    {
        Tickets = new(Clock);
        Door = new(Tickets);
        Ingress = new(Door, this, Failures.Add);
    }

    public HandClock Clock { get; } = new();

    public SessionTickets Tickets { get; }

    public MatchAdmission Door { get; }

    public CommandIngress Ingress { get; }

    public List<Exception> Failures { get; } = [];

    public List<(PlayerId Player, ICommand Order)> Ran { get; } = [];

    /// <summary>The result of the next orders.</summary>
    public Func<Task<CommandResult>> Answer { get; set; } = () => Task.FromResult(CommandResult.Success());

    /// <summary>Admits a player and returns his connection.</summary>
    public int Enter(string player, MatchSessionId session, bool returns = false)
    {
        var ticket = Tickets.Issue(PlayerId.Parse(player), session, TimeSpan.FromMinutes(10));
        Assert.True(Door.TryEnter(++lastConnection, new(MatchAdmission.Version, ticket, returns), out _));
        return lastConnection;
    }

    public async ValueTask<CommandResult> DispatchAsync(ICommand command, CommandContext context, CancellationToken cancellationToken)
    {
        Ran.Add((context.ActorId!.Value, command));
        return await Answer();
    }
}
