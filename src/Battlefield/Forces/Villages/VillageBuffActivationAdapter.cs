using Application.Commands;
using Application.Match.Forces;
using Battlefield.Economy;
using SharedKernel.Identifiers;

namespace Battlefield.Forces;

/// <summary>Sells a player the buffs of his village.</summary>
public sealed class VillageBuffActivationAdapter(Func<PlayerId, Village?> resolveVillage) : IBuffActivationPort
{
    private readonly Func<PlayerId, Village?> resolveVillage =
        resolveVillage ?? throw new ArgumentNullException(nameof(resolveVillage));

    public CommandResult Activate(PlayerId actor, CatalogId buffId)
    {
        var village = resolveVillage(actor);
        var buffs = village != null ? village.VillageBuffs : null;
        var purse = village != null ? village.Purse : null;
        if (buffs == null || purse == null) return Refuse(CommandResultCode.Forbidden, "The player has no buff-capable village.");
        if (!BuffCatalog.TryResolve(buffs, buffId, out var buff))
            return Refuse(CommandResultCode.NotFound, "The requested buff is not available.");
        var price = buffs.GetCurrentCost(buff!);
        if (!purse.TrySpend(price)) return Refuse(CommandResultCode.Conflict, "The village cannot afford the requested buff.");
        if (buffs.ActivateBuff(buff!)) return CommandResult.Success();
        purse.Wallet.Credit(price);
        return Refuse(CommandResultCode.Unavailable, "The existing buff mechanic rejected activation.");
    }

    private static CommandResult Refuse(CommandResultCode code, string why) => CommandResult.Failure(code, why);
}
