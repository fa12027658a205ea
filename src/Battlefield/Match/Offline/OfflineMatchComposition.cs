using Application.Match;
using Application.Match.Admission;
using Application.Match.Debugging;
using Application.Transactions;
using Battlefield.Economy.Loot;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Offline;

/// <summary>Creates a match that is played alone. Its commands take the same way as those between machines.</summary>
public static class OfflineMatchComposition
{
    private static readonly PlayerId LocalPlayer = PlayerId.Parse("offline-local");

    public static OfflineMatchRuntime Create(Commander controller)
    {
        if (controller == null) throw new ArgumentNullException(nameof(controller));
        if (controller.LocalVillage == null) throw new InvalidOperationException("Offline match composition requires a local village.");
        var loot = LootOpener.Of(controller);
        OfflineMatchGameplayPorts gameplay = new(controller, LocalPlayer, loot);
        try
        {
            CompatibilityCommandUnitOfWork unitOfWork = new();
            var match = MatchDependencies.Create(controller, gameplay, gameplay, LocalPlayer, unitOfWork);
            return new(
                new MatchScope(new(MatchSessionId.New(), MatchAuthorityMode.Offline, LocalPlayer, match, null)),
                new DebugMatchScope(gameplay, unitOfWork), gameplay, loot);
        }
        catch
        {
            gameplay.Dispose();
            throw;
        }
    }
}
