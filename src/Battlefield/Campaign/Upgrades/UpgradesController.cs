using Application.Game.Progression;
using Application.Game.Scenes;
using Battlefield.Economy;
using Battlefield.Hud;
using Domain.Economy.Upgrades;
using SharedKernel.Identifiers;

namespace Battlefield.Campaign;

/// <summary>The screen on which players buy lasting upgrades.</summary>
public sealed class UpgradesController : CampaignScreen
{
    private static Strength chosen = Strength.WarriorHealth;

    private UpgradeScreen screen = null!;
    private (float Meta, int Conquest) shown;

    protected override void Build()
    {
        screen = new(chosen, mobile: TouchSizes.AreUsed);
        SetFirstFocus(screen.Purchase);
        screen.Purchase.Add<ReadingPause>();
        screen.Back.Clicked += Leave;
        screen.Purchase.Clicked += Buy;
    }

    protected override void OnUpdate()
    {
        // The page may be built anew in this frame, and must then show the same upgrade.
        chosen = screen.Selected;
        base.OnUpdate();
        screen.FollowFocus();
        if (WantsToLeave) Leave();
        var progress = PlayerRecord.Instance;
        if (shown == (progress.MetaPoints, progress.ConquestPoints)) return;
        shown = (progress.MetaPoints, progress.ConquestPoints);
        screen.Render();
    }

    private void Buy() => Dispatch(new PurchaseProgressionUpgradeCommand(CatalogId.Parse(MetaUpgradeTree.Of(screen.Selected).Key)));

    private void Leave() => OpenScene(SceneRoute.MainMenu);
}
