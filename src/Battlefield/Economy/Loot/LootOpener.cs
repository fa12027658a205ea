using Application.Commands;
using Application.Match.Rewards;

namespace Battlefield.Economy.Loot;

/// <summary>
/// Turns a tap on loot into an offer, and the player's choice into a command, so that it works the same for a match that runs on
/// another machine. The other half of this class decides over the rewards of local matches.
/// </summary>
[OnlyOne]
[Requires(typeof(LootRewards))]
public sealed partial class LootOpener : Component
{
    private ICommandBus? commandBus;

    /// <summary>Raised when the player has opened a drop, with the offer to show to him.</summary>
    public event Action<LootOffer>? RewardOffered;

    /// <summary>Template of the drops that the host offers to this player alone. Scenes set it.</summary>
    public Template? OwnerLootTemplate { get; set; }

    /// <summary>Returns the opener in the scene of a component.</summary>
    public static LootOpener? Of(Component owner) => owner.Owner.Scene.First<LootOpener>();

    public void InstallCommandBus(ICommandBus commands)
    {
        ArgumentNullException.ThrowIfNull(commands);
        commandBus = commands;
    }

    public void ClearCommandBus(ICommandBus commands)
    {
        if (commandBus == commands) commandBus = null;
    }

    public void ShowRewardDialog(LootDrop drop) => Start(OfferAsync(drop));

    /// <summary>Hands out a drop without asking if it leaves no choice.</summary>
    public void TryAutoClaim(LootDrop drop) => Start(AutoClaimAsync(drop));

    /// <summary>Puts a drop on the ground that the host offers to this player.</summary>
    public void SpawnOwnerLoot(ulong offerId, Vector3 position, IReadOnlyList<string> optionTexts)
    {
        if (OwnerLootTemplate is null)
        {
            Log.Error("LootManager.ownerLootPrefab is not assigned.", this);
            return;
        }
        SimulationSpawnComponent.Ensure(Owner).Spawn(OwnerLootTemplate, position, Quaternion.Identity, configure: made =>
        {
            if (made.Get<LootDrop>() is { } drop)
            {
                drop.BindNetworkOffer(offerId, LootRewardType.RandomBuffChoice, 0, optionTexts);
                return;
            }
            made.Destroy();
            throw new InvalidOperationException("The owner loot prefab has no LootDrop capability.");
        });
    }

    private async Task OfferAsync(LootDrop drop)
    {
        var isOffered = drop.IsNetworkOffer ? drop.NetworkOptionTexts.Count > 0 : await RequestAsync(drop);
        if (!isOffered || drop == null || drop.IsCollected) return;
        RewardOffered?.Invoke(new(TextsOf(drop), option => Start(ClaimAsync(drop, option))));
    }

    private async Task AutoClaimAsync(LootDrop drop)
    {
        var hasChoice = drop.IsNetworkOffer
            ? drop.NetworkOptionTexts.Count != 1
            : !PrepareOfflineReward(drop) || GetOfflineRewardOptionCount(drop) != 1;
        if (hasChoice || !drop.IsNetworkOffer && !await RequestAsync(drop)) return;
        if (drop != null && !drop.IsCollected) await ClaimAsync(drop, 0);
    }

    private async Task<bool> RequestAsync(LootDrop drop) =>
        await DispatchAsync(new RequestRewardOfferCommand(RegisterOfflineLoot(drop)));

    private async Task ClaimAsync(LootDrop drop, int option)
    {
        if (drop == null || drop.IsCollected) return;
        var isRemote = drop.IsNetworkOffer;
        var id = isRemote ? new(drop.NetworkOfferId) : RegisterOfflineLoot(drop);
        // In a local match the command itself collects the drop.
        if (await DispatchAsync(new SelectRewardCommand(id, option)) && isRemote && drop != null) drop.Collect();
    }

    private async Task<bool> DispatchAsync<TCommand>(TCommand command)
        where TCommand : ICommand
    {
        if (commandBus is null && Player.OrNull() is { } player) player.EnsureMatchCommands();
        if (commandBus is null)
        {
            Log.Error("No scoped command bus is available for loot.", this);
            return false;
        }
        var result = await commandBus.DispatchAsync(command);
        if (!result.IsSuccess) Log.Warning(result.Message, this);
        return result.IsSuccess;
    }

    private async void Start(Task work)
    {
        try
        {
            await work;
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
