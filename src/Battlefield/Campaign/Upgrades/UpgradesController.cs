using Application.Commands;
using Application.Game.Progression;
using Application.Game.Scenes;
using SharedKernel.Identifiers;

namespace Battlefield.Campaign;

/// <summary>Sells lasting upgrades.</summary>
public sealed class UpgradesController : CampaignScreen
{
    private static string chosen = "warriorHealth";

    private UpgradeScreen screen = null!;

    protected override void Build()
    {
        screen = new(chosen, mobile: false);
        screen.Back.Clicked += Leave;
        screen.Purchase.Clicked += () => Dispatch(new PurchaseProgressionUpgradeCommand(CatalogId.Parse(chosen = screen.Selected)));
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (WantsAway) Leave();
    }

    protected override void Done(ICommand command)
    {
        if (command is PurchaseProgressionUpgradeCommand) screen.Render();
    }

    private void Leave() => Go(SceneRoute.Named(CampaignScenes.Map));
}
