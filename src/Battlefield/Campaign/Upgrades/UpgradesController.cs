using Application.Game.Progression;
using Application.Game.Scenes;
using Battlefield.Economy;
using Domain.Economy.Upgrades;
using SharedKernel.Identifiers;

namespace Battlefield.Campaign;

/// <summary>The screen on which players buy lasting upgrades.</summary>
public sealed class UpgradesController : CampaignScreen
{
    /// <summary>The upgrade that the next page shows first.</summary>
    private static Strength chosen = Strength.WarriorHealth;

    private UpgradeScreen screen = null!;
    private (float Meta, int Conquest) shown;

    protected override void Build()
    {
        screen = new(chosen, mobile: TouchSizes.AreUsed);
        chosen = Strength.WarriorHealth;
        SetFirstFocus(screen.Purchase);
        screen.Back.Clicked += Leave;
        screen.Purchase.Clicked += Buy;
    }

    protected override void KeepChoices() => chosen = screen.Selected;

    protected override void OnUpdate()
    {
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
