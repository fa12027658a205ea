using Battlefield.Economy.Loot;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Match.Tables;
using Battlefield.Match.Waves;

namespace Battlefield.Casting;

/// <summary>Puts a battle into its scene in three layers: the field, who rules over it, and who looks on.</summary>
internal sealed class BattleBuilder(Scene scene, string map)
{
    /// <summary>Of the player's village and of those that an arena has beside it.</summary>
    private static readonly CombatTeam[] Sides = [CombatTeam.Team1, CombatTeam.Team2, CombatTeam.Team3, CombatTeam.Team4];

    private readonly BattleTable table = BattleTable.Of(map);
    private readonly Battleground land = Battleground.Raise(scene, map);

    public void Build()
    {
        FieldBuilder field = new(scene, table, land);
        field.Build(static place => Sides[place]);
        var match = scene.Add("Match");
        match.Add<LootManager>();
        var spawns = match.Add<SpawnController>();
        (spawns.Spawners, spawns.PointsPerWaveMultiplier) =
            ([.. field.Camps.Select(static camp => camp.Get<EnemySpawner>()!)], table.PointsPerWaveMultiplier);
        match.Wear<Aftermath>();
        var hand = new SeatBuilder(scene, table, land).Build(match, spawns, field.Camps);
        hand.BindVillage(field.Villages[0]);

        var battle = match.Add<PvEMatchController>();
        battle.Configure(spawns, hand, field.Camps);
        battle.AdvancesCampaign = table.AdvancesCampaign;
    }
}
