using Battlefield.Battles;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Land;
using Battlefield.Lobby;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Network;

namespace Battlefield.Scenes;

/// <summary>Builds the scene of a battle in three layers: the field, the match, and the local player's view of it.</summary>
internal sealed class BattleBuilder
{
    private readonly Scene scene;
    private readonly BattleTable table;
    private readonly FieldBuilder field;
    private readonly PlayerViewBuilder playerView;

    public BattleBuilder(Scene scene, string map)
    {
        (this.scene, table) = (scene, BattleTable.Of(map));
        var land = Battleground.Raise(scene, map);
        (field, playerView) = (new(scene, table, land), new(scene, table, land));
    }

    /// <summary>Builds a battle of one village against camps.</summary>
    public void BuildCampaign()
    {
        field.Build(static _ => CombatTeam.Team1);
        field.Villages[0].VillageBuffs!.AvailableBuffs = DefaultBuffs.AgainstCamps;
        var (waves, commander) = BuildMatch();
        commander.BindVillage(field.Villages[0]);
        var battle = waves.Add<CampaignMatch>();
        battle.Configure(waves, commander, field.Camps);
        battle.AdvancesCampaign = table.AdvancesCampaign;
    }

    /// <summary>Builds a match of villages against each other, which can run slower or faster than the rest of the game.</summary>
    public void BuildArena()
    {
        field.Build(place => ArenaMatch.SideOf(scene.Name, place));
        var (waves, commander) = BuildMatch();
        waves.Add<SceneSimulation>().Initialize(scene);
        var match = waves.Add<ArenaMatch>();
        match.Configure(waves, commander, field.Villages);
        match.AwaitsPlayers = MatchRole.Current is not null;
        // An arena without players is only the background of the lobby, and needs no end.
        if (match.AwaitsPlayers) waves.Add<SuddenDeath>();
        if (MatchRole.Current is { } role) role.Open(scene);
        else commander.BindVillage(field.Villages[0]);
        scene.Add("Lobby").Wear<ArenaLobby>();
    }

    /// <summary>Adds what all battles have: the waves, the loot, and the local player's view.</summary>
    private (BattleWaves Waves, Commander Commander) BuildMatch()
    {
        var match = scene.Add("Match");
        match.Add<LootOpener>().OwnerLootTemplate = BattleTemplates.Loot;
        var waves = match.Add<BattleWaves>();
        (waves.Spawners, waves.PointsPerWaveMultiplier) =
            ([.. field.Camps.Select(static camp => camp.Get<EnemySpawner>()!)], table.PointsPerWaveMultiplier);
        return (waves, playerView.Build(match, waves, field.Camps));
    }
}
