using Application.Commands;
using Application.Match;
using Application.Match.Debugging;
using Application.Queries;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Offline;

/// <summary>A match that is played alone, with everything that was created for it.</summary>
public sealed class OfflineMatchRuntime : IDisposable
{
    private readonly DebugMatchScope debugScope;
    private readonly OfflineMatchGameplayPorts gameplay;
    private readonly LootOpener? loot;

    public OfflineMatchRuntime(
        MatchScope scope, DebugMatchScope debugScope, OfflineMatchGameplayPorts gameplay, LootOpener? loot = null)
    {
        Scope = scope ?? throw new ArgumentNullException(nameof(scope));
        this.debugScope = debugScope ?? throw new ArgumentNullException(nameof(debugScope));
        this.gameplay = gameplay ?? throw new ArgumentNullException(nameof(gameplay));
        this.loot = loot;
        if (loot != null) loot.InstallCommandBus(Commands);
    }

    public MatchScope Scope { get; }

    public ICommandBus Commands => Scope.Commands;

    public IQueryBus Queries => Scope.Queries;

    public ICommandBus DebugCommands => debugScope.Commands;

    public IQueryBus DebugQueries => debugScope.Queries;

    /// <summary>Registers a place to which warriors can be sent, so that commands can name it by its id.</summary>
    public void RegisterDestination(WarriorDestination destination)
    {
        if (destination == null) throw new ArgumentNullException(nameof(destination));
        gameplay.RegisterDestination(destination.SceneId, destination);
    }

    public RuntimeEntityId RegisterLoot(LootDrop drop) =>
        loot != null ? loot.RegisterOfflineLoot(drop) : throw new InvalidOperationException("The offline loot owner is unavailable.");

    /// <summary>Disposes of all parts, even if one of them fails. The error is thrown afterwards.</summary>
    public void Dispose()
    {
        try
        {
            Scope.Dispose();
        }
        finally
        {
            try
            {
                debugScope.Dispose();
            }
            finally
            {
                if (loot != null) loot.ClearCommandBus(Commands);
                gameplay.Dispose();
            }
        }
    }
}
