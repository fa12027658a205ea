using Application.Game.Progression;
using Application.Game.Scenes;
using Battlefield.Economy;
using SharedKernel.Identifiers;

namespace Battlefield.Campaign;

/// <summary>Sells lasting upgrades.</summary>
public sealed class UpgradesController : CampaignScreen
{
    private static string chosen = "warriorHealth";

    private UpgradeScreen screen = null!;
    private (float Meta, int Conquest) shown;

    protected override void Build()
    {
        screen = new(chosen, mobile: Thumb.Rules);
        LetKeysBeginAt(screen.Purchase);
        screen.Back.Clicked += Leave;
        screen.Purchase.Clicked += Buy;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (WantsAway) Leave();
        var progress = PlayerRecord.Instance;
        if (shown == (progress.MetaPoints, progress.ConquestPoints)) return;
        shown = (progress.MetaPoints, progress.ConquestPoints);
        screen.Render();
    }

    private void Buy()
    {
        if (screen.Confirm()) Dispatch(new PurchaseProgressionUpgradeCommand(CatalogId.Parse(chosen = screen.Selected)));
    }

    private void Leave() => Go(SceneRoute.MainMenu);
}
