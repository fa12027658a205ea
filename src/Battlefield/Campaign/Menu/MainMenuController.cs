using Application.Game.Scenes;
using Battlefield.Economy;

namespace Battlefield.Campaign;

/// <summary>Leads from the first screen to the map, to the upgrades, and out.</summary>
public sealed class MainMenuController : CampaignScreen
{
    private MainMenu menu = null!;

    protected override void Build()
    {
        menu = new();
        menu.Start.Clicked += () => Go(SceneRoute.Named(CampaignScenes.Map));
        menu.Upgrades.Clicked += () => Go(SceneRoute.Upgrades);
        menu.Quit.Clicked += () => Dispatch(new QuitApplicationCommand());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var progress = MetaProgressionManager.Instance;
        menu.Present(progress.MetaPoints, progress.ConquestPoints);
    }
}
