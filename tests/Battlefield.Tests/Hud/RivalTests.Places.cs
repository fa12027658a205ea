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

    [Fact]
    public void A_guest_who_provokes_a_camp_is_warned_of_its_endless_raids()
    {
        var match = Field.Open("PvPArena");
        var (hud, camp) = (ShowInterface(), Find.First<EnemyCamp>()!);
        // The camp was first aimed at a rival, and slept again when he had fallen.
        foreach (var aim in new[] { match.Villages[1], null, match.Villages[0] })
        {
            camp.ApplyReplicatedRaids(aim, captured: false, alarmed: aim != null, progress: 0);
            Game.Step();
        }
        Assert.Equal("A roused camp keeps raiding until you take it", hud.CurrentNotice);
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

    [Fact]
    public void A_player_is_told_when_another_village_reaches_his_selected_camp_first()
    {
        var match = Field.Open("PvPArena");
        var (hud, camp, rival) = (ShowInterface(), Find.First<EnemyCamp>()!, match.Villages[1]);
        Find.First<Commander>()!.SelectDestination(camp.Get<WarriorDestination>());
        rival.SpawnWarriors(WarriorType.Builder, camp.Get<WarriorDestination>(), 1);
        camp.ClaimFor(rival.OwnedWarriors[0].Get<UnitOriginComponent>());
        Game.Step();
        Assert.Equal("You can't get there now", hud.CurrentNotice);
    }

    [Theory]
    [InlineData("KezenoyAm")]
    [InlineData("PvPArena")]
    public void A_player_is_told_when_he_takes_and_loses_a_camp(string battle)
    {
        var match = Field.Open(battle);
        var hud = match != null ? ShowInterface() : Find.First<BattleInterface>()!.Hud!;
        var (own, camp) = (Find.First<Commander>()!.LocalVillage!, Find.First<EnemyCamp>()!);
        own.SpawnWarriors(WarriorType.Builder, camp.Get<WarriorDestination>(), 1);
        camp.ClaimFor(own.OwnedWarriors[0].Get<UnitOriginComponent>());
        // The hint about the camp's raids comes first.
        Game.Step();
        Frames.Until(() => hud.CurrentNotice.Length == 0);
        camp.Get<Garrison>()!.Restore(camp.Get<Garrison>()!.Room);
        camp.Capture();
        Game.Step();
        Assert.Equal("The camp is yours. Recruits now set out from it", hud.CurrentNotice);
        camp.Get<DamageReceiverComponent>()!.ApplyDamage(new(1e9f));
        Game.Step();
        Assert.Equal("You have lost the camp", hud.CurrentNotice);
    }
}
