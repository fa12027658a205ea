using Battlefield.Casting;
using Battlefield.Lobby;
using Battlefield.Match;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Harness.Lobby;
using Harness.Lobby.Walk;
using Varrow.Interface;

namespace Battlefield.Tests.Lobby;

/// <summary>Everything that the lobby may show, on screens of every shape: all of it can be read and pressed.</summary>
public sealed class LobbyPanelTests : IDisposable
{
    public static TheoryData<int, int, UiLanguage> Screens => new(
        from size in new[] { (1280, 720), (1920, 1080), (1080, 1920), (1080, 2340), (2400, 1080) }
        from language in new[] { UiLanguage.English, UiLanguage.Russian }
        select (size.Item1, size.Item2, language));

    public LobbyPanelTests() => _ = new Field();

    public void Dispose()
    {
        Screen.Resize(1920, 1080);
        UiLocalization.Select(UiLanguage.English);
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void Everything_can_be_read_and_pressed(int width, int height, UiLanguage language)
    {
        Screen.Resize(width, height);
        UiLocalization.Select(language);
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        foreach (var (name, state) in LobbyStates.All)
        {
            lobby.Show(state);
            Field.Run(.5f);
            var page = Find.All<CanvasRoot>().Single(static root => root.Name == "PvPChallengesPanel").Box;
            Assert.Equal([], PanelFlaws.Find(page).Select(flaw => $"{name}: {flaw}"));
        }
    }

    [Fact]
    public void News_take_nothing_out_of_the_hands_of_somebody_who_writes()
    {
        StandInSession session = new();
        using var game = session.Open();
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        lobby.Install(game.Commands, game.Queries, session);
        Field.Run(.1f);
        var field = Find.All<TextField>().Single(static field => field.Name == "TauntInput");
        field.Enter();
        session.Challenges.Clear();
        session.Publish();
        Field.Run(.1f);
        Assert.Equal(field, TextField.Active);
        Assert.DoesNotContain(Find.All<Button>(), static button => button.Name == "Accept");
    }

    [Theory]
    [InlineData(Presence.Bot, 1)]
    [InlineData(Presence.Here, 2)]
    public void A_slip_of_the_thumb_gives_up_a_match_against_nobody_but_bots(Presence rival, int presses)
    {
        BattleScenes.Register();
        Game.Load("PvPArena");
        Game.Step();
        Game.Step();
        Game.Scene.First<ArenaMatch>()!.SetParticipant(1, new("", rival));
        StandInSession session = new();
        using var game = session.Open();
        var lobby = Game.Scene.First<LobbyPanel>().OrNull() ?? new SceneObject("Lobby").Add<LobbyPanel>();
        lobby.Install(game.Commands, game.Queries, session);
        Field.Run(.1f);
        lobby.Show(LobbyStates.All["pvp-status-running"]);
        Field.Run(.1f);
        var leave = Find.All<Button>().Single(static button => button.Name == "Leave Match");
        for (; presses > 0; presses--)
        {
            Assert.DoesNotContain("give up", session.Asked);
            leave.Click();
            Field.Run(.1f);
        }
        Assert.Contains("give up", session.Asked);
    }
}
