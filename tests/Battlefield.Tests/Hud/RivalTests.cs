using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Lobby;
using Battlefield.Match;
using Battlefield.Match.Offline;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Hud;

public sealed partial class RivalTests
{
    [Fact]
    public void Abilities_follow_the_player_into_the_match_that_his_host_gives_him()
    {
        Field.Open("Shatoy");
        var (hand, hud) = (Find.First<Commander>()!, Find.First<BattleInterface>()!.Hud!);
        using var next = OfflineMatchComposition.Create(hand);
        hand.BindMatch(next.Scope);
        Frames.Step();
        Frames.Until(() => hud.Abilities[0].Press.IsUsable);
        hud.Abilities[0].Press.Click();
        Frames.Until(() => hud.IsAiming);
    }

    [Fact]
    public void A_look_at_the_players_own_village_leaves_his_choice_alone()
    {
        var match = Field.Open("PvPArena");
        var (hand, plaques) = (Find.First<Commander>()!, ShowInterface().Standings!.Plaques);
        plaques[1].Press.Click();
        plaques[0].Press.Click();
        Assert.Equal(match.Villages[1].Owner, hand.SelectedDestination!.Owner);
    }

    /// <summary>Shows the interface of a battle, as players see it once the lobby waits for no one.</summary>
    private static BattleHud ShowInterface()
    {
        Find.First<LobbyPanel>()!.Owner.SetActive(false);
        var battle = Find.First<BattleInterface>()!;
        battle.Enabled = true;
        Game.Step();
        return battle.Hud!;
    }
}
