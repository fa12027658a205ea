using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Lobby;
using Battlefield.Match;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Hud;

// News of the places that a player has selected, taken or lost.
public sealed partial class RivalTests
{
    [Fact]
    public void A_look_at_the_players_own_village_leaves_his_choice_alone()
    {
        var match = Field.Open("PvPArena");
        var (hand, plaques) = (Find.First<Commander>()!, ShowInterface().Standings!.Plaques);
        plaques[1].Press.Click();
        plaques[0].Press.Click();
        Assert.Equal(match.Villages[1].Owner, hand.SelectedDestination!.Owner);
    }

    [Fact]
    public void The_hint_about_a_rivals_houses_ends_when_another_place_is_selected()
    {
        var match = Field.Open("PvPCrossroadsTeams");
        var hud = ShowMatch(match);
        var hand = Find.First<Commander>()!;
        var mine = hand.LocalVillage!;
        var houses = match.Villages.First(village => village.Team != mine.Team).Get<EntitySelectionTarget>();
        // The houses of an ally can't be burnt, so nothing is said of them.
        hand.SelectEntity(match.Villages.First(village => village != mine && village.Team == mine.Team).Get<EntitySelectionTarget>());
        Assert.Equal("", hud.CurrentNotice);
        hand.SelectEntity(houses);
        Assert.Equal("Everyone who gets in burns a house and earns gold", hud.CurrentNotice);
        hand.ClearSelection();
        Assert.Equal("", hud.CurrentNotice);

        houses!.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        hand.SelectEntity(houses);
        Assert.Equal("", hud.CurrentNotice);

        houses = match.Villages.First(village => village.Team != mine.Team && !village.IsDefeated).Get<EntitySelectionTarget>();
        hud.Warn("Your houses are burning!");
        hand.SelectEntity(houses);
        hand.ClearSelection();
        hud.RemoveNotice("Your houses are burning!");
        hud.UpdateNotices();
        Assert.Equal("", hud.CurrentNotice);
    }

    [Theory]
    [InlineData(1, "Only your ally can rebuild this")]
    [InlineData(2, "Only the village of that color can rebuild this")]
    public void Selecting_another_villages_ruin_tells_who_can_rebuild_it(int owner, string words)
    {
        var match = Field.Open("PvPCrossroadsTeams");
        var hud = ShowMatch(match);
        Find.First<Commander>()!.SelectDestination(Tower.FindNearestRuin(match.Villages[owner])!.Get<WarriorDestination>());
        Assert.Equal(words, hud.CurrentNotice);
    }
}
