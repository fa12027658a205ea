namespace Battlefield.Campaign;

/// <summary>What a player sees between battles, by the names of its scenes.</summary>
public static class CampaignScenes
{
    public const string MainMenu = "MainMenu", Map = "Map", Upgrades = "VarrowUpgrades";

    /// <summary>Makes them known to the game.</summary>
    public static void Register()
    {
        Game.Register(MainMenu, static scene => scene.Add("Screen").Add<MainMenuWays>());
        Game.Register(Map, static scene => scene.Add("Screen").Add<MapController>());
        Game.Register(Upgrades, static scene => scene.Add("Screen").Add<UpgradesController>());
    }
}
