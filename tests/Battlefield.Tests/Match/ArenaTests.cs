using Battlefield.Casting;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using Engine;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Match;

public sealed class ArenaTests
{
    [Fact]
    public void Villages_that_fall_together_leave_no_winner_and_later_falls_change_nothing()
    {
        var match = Open("PvPCrossroads");
        Fall(match, 0, 1);
        Assert.True(match.IsRunning);
        Fall(match, 2, 3);
        Assert.Equal((false, -1), (match.IsRunning, match.WinnerIndex));

        match = Open("PvPCrossroads");
        Fall(match, 0, 1, 3);
        Fall(match, 2);
        Assert.Equal(2, match.WinnerIndex);
    }

    [Fact]
    public void Allies_win_together()
    {
        var match = Open("PvPCrossroadsTeams");
        var outcomes = 0;
        match.MatchEnded += () => outcomes++;
        Fall(match, 0);
        Fall(match, 2);
        Assert.True(match.IsRunning);
        Fall(match, 3);
        Assert.Equal((1, 1), (match.WinnerIndex, outcomes));
    }

    [Fact]
    public void A_camp_turns_on_whoever_provokes_it()
    {
        var match = Open("PvPArena");
        var (camp, rival) = (Game.Scene.First<EnemyCamp>()!, match.Villages[1]);
        Field.Run(1);
        Assert.Null(camp.AggroVillage);
        Assert.True(rival.SpawnWarriors(WarriorType.Swordsman, camp.Get<WarriorDestination>(), 1));
        camp.ClaimFor(rival.OwnedWarriors[0]);
        Field.Run(1);
        Assert.Equal(rival, camp.AggroVillage);
    }

    /// <summary>Or whoever is first to send a builder into each shuts all others out.</summary>
    [Theory]
    [InlineData("PvPArena")]
    [InlineData("PvPCrossroads")]
    public void Every_village_has_three_ruins_of_its_own(string arena)
    {
        var match = Open(arena);
        var owners = Find.All<Tower>().Select(static ruin => ruin.OwnerVillage).ToArray();
        Assert.All(match.Villages, village => Assert.Equal(3, owners.Count(owner => owner == village)));
        Assert.Equal(3 * match.Villages.Count, owners.Length);
    }

    /// <summary>Commands call a place by that name on machines with and without a picture.</summary>
    [Fact]
    public void Places_have_the_same_names_where_nobody_looks()
    {
        var seen = Names();
        using (new Undrawn()) Assert.Equal(seen, Names());
        Assert.NotEmpty(seen);

        static string[] Names()
        {
            _ = Open("PvPArena");
            return [.. Find.All<WarriorDestination>().Select(static place => place.SceneId.ToString())];
        }
    }

    private static PvPMatchController Open(string arena)
    {
        _ = new Field();
        BattleScenes.Register();
        Game.Load(arena);
        Game.Step();
        Game.Step();
        return Game.Scene.First<PvPMatchController>()!;
    }

    private static void Fall(PvPMatchController match, params int[] places)
    {
        foreach (var place in places) match.Villages[place].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Game.Step();
    }
}
