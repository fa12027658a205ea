using Application.Commands;
using Application.Match;
using Application.Match.Admission;
using Application.Match.Debugging;
using Application.Scopes;
using Application.Transactions;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Offline;

/// <summary>Puts together a match that is played alone: every order goes the way it would go between machines.</summary>
public static class OfflineMatchComposition
{
    private static readonly PlayerId LocalPlayer = PlayerId.Parse("offline-local");

    public static OfflineMatchRuntime Create(TowerDefenseController controller)
    {
        if (controller == null) throw new ArgumentNullException(nameof(controller));
        if (controller.LocalVillage == null) throw new InvalidOperationException("Offline match composition requires a local village.");
        var loot = LootManager.Of(controller);
        OfflineMatchGameplayPorts gameplay = new(controller, LocalPlayer, loot);
        try
        {
            CompatibilityCommandUnitOfWork unitOfWork = new();
            AuthoritativeMatchDependencies match = new(
                gameplay, gameplay, new VillageBuffActivationAdapter(_ => controller.LocalVillage), gameplay, gameplay, gameplay, gameplay,
                new ScopeCommandContextFactory(LocalPlayer, CommandScope.Match, CommandAuthority.Player, new NewCorrelationIdSource()),
                unitOfWork, new SceneClock(controller), controller.Add<PlayableSurface>(), gameplay, new EngineRandomSource(),
                Artillery(controller), Thickets(controller));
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

    private static ArtilleryStrikeExecutionComponent? Artillery(TowerDefenseController controller)
    {
        if (controller.ArtilleryEffect is not { } effect) return null;
        var strikes = controller.Add<ArtilleryStrikeExecutionComponent>();
        strikes.Configure(effect);
        return strikes;
    }

    private static ModifierRegionExecutionComponent? Thickets(TowerDefenseController controller)
    {
        if (controller.ThicketRegion is not { } region) return null;
        var regions = controller.Add<ModifierRegionExecutionComponent>();
        regions.Configure(region, _ => controller.LocalVillage!.TeamId);
        return regions;
    }
}
