using Application.Commands;
using Application.Game;
using Application.Queries;

namespace Battlefield.Match.Shell;

/// <summary>Takes commands and queries for everything around a battle, for as long as one screen needs them.</summary>
public sealed class LocalGameRuntime(GameScope scope) : IDisposable
{
    private readonly GameScope scope = scope ?? throw new ArgumentNullException(nameof(scope));

    public ICommandBus Commands => scope.Commands;

    public IQueryBus Queries => scope.Queries;

    public void Dispose() => scope.Dispose();
}
