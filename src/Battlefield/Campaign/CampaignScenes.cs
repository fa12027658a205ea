namespace Battlefield.Campaign;

/// <summary>Names of the scenes between battles.</summary>
public static class CampaignScenes
{
    public const string MainMenu = "MainMenu", Map = "Map", Upgrades = "VarrowUpgrades";

    /// <summary>Tells the game how to build each of these scenes.</summary>
    public static void Register()
    {
        Game.Register(MainMenu, static scene => scene.Add("Screen").Add<MainMenuController>());
        Game.Register(Map, static scene => scene.Add("Screen").Add<MapController>());
        Game.Register(Upgrades, static scene => scene.Add("Screen").Add<UpgradesController>());
    }
}
