using System.Numerics;
using Battlefield.Economy.Loot;
using Battlefield.Hud;
using Battlefield.Lobby;
using Battlefield.Match;
using Battlefield.Match.Offline;
using Battlefield.Scenes;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Hud;

public sealed partial class RivalTests
{
    private static bool IsLastPageShown => Button.All.Any(static button => button.Name == "Play again");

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

    [Theory]
    [InlineData(VillageFate.Stands)]
    [InlineData(VillageFate.Stormed)]
    public void A_player_who_returns_sees_where_his_loot_lies_or_that_his_village_has_fallen(VillageFate fate)
    {
        var match = Field.Open("PvPCrossroads");
        ShowInterface();
        // On his machine the interface is only built after the host has told everything.
        Find.First<BattleInterface>()!.Owner.DestroyNow();
        match.SetFate(0, fate);
        BattleTemplates.Loot.Spawn(match.Villages[2].Transform.Position, Quaternion.Identity, Game.Scene);
        Game.Step();
        var battle = new SceneObject("HUD").Add<BattleInterface>();
        battle.Commander = Find.First<Commander>()!;
        for (var i = 0; i < 2; i++) Game.Step();
        var page = battle.Hud!.Page;
        string[] expected = fate == VillageFate.Stands ? ["REWARD"] : ["Your village has fallen. You can watch or leave"];
        Assert.Equal(expected, News());
        // He isn't told again when his connection breaks.
        match.SetParticipant(0, new("Ida", Presence.Lost));
        Assert.Equal(expected, News());

        IEnumerable<string> News() => page.Owner.GetAllInChildren<Label>().Select(static label => label.Text)
            .Where(static text => text == "REWARD" || text.StartsWith("Your village has fallen", StringComparison.Ordinal));
    }

    [Fact]
    public void A_player_who_chooses_loot_while_his_match_waits_is_told_why_he_gets_nothing()
    {
        var match = Field.Open("PvPArena");
        var hud = ShowInterface();
        var loot = BattleTemplates.Loot.Spawn(match.Villages[0].Transform.Position, Quaternion.Identity, Game.Scene).Get<LootDrop>()!;
        foreach (var isWaiting in new[] { true, false })
        {
            loot!.Open();
            Frames.Until(static () => Find.First<BattleInterface>()!.IsAsking);
            SceneSimulation.Find(match)!.SetScale(isWaiting ? 0 : 1);
            var card = Find.All<Box>().Single(static box => box.Owner.Name == "Options").Owner.GetInChildren<Button>()!;
            Frames.Until(() =>
            {
                card.Click();
                return !Find.First<BattleInterface>()!.IsAsking;
            });
            Game.Step();
            Assert.Equal(isWaiting, hud.CurrentNotice == "The match is waiting for another player");
            Assert.Equal(isWaiting, loot != null);
        }
    }

    [Fact]
    public void A_choice_of_loot_ends_when_the_players_village_falls()
    {
        var match = Field.Open("PvPCrossroads");
        ShowInterface();
        BattleTemplates.Loot.Spawn(match.Villages[0].Transform.Position, Quaternion.Identity, Game.Scene).Get<LootDrop>()!.Open();
        Frames.Until(static () => Find.First<BattleInterface>()!.IsAsking);
        match.SetFate(0, VillageFate.Stormed);
        Assert.False(Find.First<BattleInterface>()!.IsAsking);
    }

    [Theory]
    [InlineData(1, "Victory!")]
    [InlineData(0, "Defeat")]
    public void The_last_house_is_seen_to_fall_before_the_last_page_tells_who_has_won(int loser, string title)
    {
        var match = Field.Open("PvPArena");
        ShowInterface();
        match.BeginMatch();
        match.Villages[loser].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Field.Run(.4f);
        Assert.True(match.HasEnded);
        Assert.False(IsLastPageShown);
        Field.Run(.2f);
        Assert.True(IsLastPageShown);
        Assert.Contains(Find.All<Label>(), label => label.Name == "Title" && label.Text == title);
        // Presses count no later than on a page that comes at once.
        Field.Run(.5f);
        Assert.False(NewPage.IsUnseen);
    }

    /// <summary>A guest may hear first that the match is over, and then why. He would read that no house is left.</summary>
    [Fact]
    public void The_last_page_waits_until_it_knows_why_the_rival_lost()
    {
        var match = Field.Open("PvPArena");
        ShowInterface();
        match.BeginMatch();
        match.EndMatch(0);
        Field.Run(.8f);
        Assert.False(IsLastPageShown);
        match.SetFate(1, VillageFate.GaveUp);
        Game.Step();
        Assert.Contains(Find.All<Label>(), static label => label.Name == "Headline" && label.Text.EndsWith("gave up", StringComparison.Ordinal));
    }

    [Fact]
    public void A_match_that_waits_for_two_players_goes_on_when_both_are_back()
    {
        var match = Field.Open("PvPCrossroads");
        ShowInterface();
        var hand = Find.First<Commander>()!;
        using var shared = OfflineMatchComposition.Create(hand);
        hand.BindMatch(shared.Scope);
        // In a match of his own, the player could stop the time himself.
        Find.First<BattleInterface>()!.Owner.DestroyNow();
        var battle = new SceneObject("HUD").Add<BattleInterface>();
        battle.Commander = hand;
        Game.Step();
        var hud = battle.Hud!;
        match.BeginMatch();
        SceneSimulation.Find(match)!.SetScale(0);
        match.SetParticipant(1, new("Ida", Presence.Lost));
        match.SetParticipant(2, new("Bek", Presence.Lost));
        List<string> told = [];
        Until(static words => words.StartsWith("Ida lost", StringComparison.Ordinal));
        match.SetParticipant(1, new("Ida", Presence.Here));
        Until(static words => words.StartsWith("Bek lost", StringComparison.Ordinal));
        Assert.DoesNotContain(told, static words => words.Contains("goes on", StringComparison.Ordinal));
        match.SetParticipant(2, new("Bek", Presence.Here));
        SceneSimulation.Find(match)!.SetScale(1);
        Game.Step();
        told.Clear();
        Until(static words => words.StartsWith("Bek is back", StringComparison.Ordinal));
        Assert.DoesNotContain(told, static words => words.Contains("is waiting", StringComparison.Ordinal));

        void Until(Predicate<string> isWanted) => Frames.Until(() =>
        {
            told.Add(hud.CurrentNotice);
            return isWanted(hud.CurrentNotice);
        });
    }

    /// <summary>A host's duel once went on at a tenth of its speed for both players.</summary>
    [Fact]
    public void A_developers_panel_slows_no_match_with_others()
    {
        Field.Open("PvPArena");
        ShowInterface();
        var hand = Find.First<Commander>()!;
        using var shared = OfflineMatchComposition.Create(hand);
        hand.BindMatch(shared.Scope);
        Find.First<BattleInterface>()!.Owner.DestroyNow();
        new SceneObject("HUD").Add<BattleInterface>().Commander = hand;
        Game.Step();
        Find.First<DebugDialog>()!.ToggleDialog();
        Button.All.Single(static button => button.Name == "Slow Time").Click();
        Assert.Equal(1, Clock.Scale);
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
