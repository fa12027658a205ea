using System.Numerics;
using Application.Game.Lobby;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Lobby;
using Battlefield.Match;
using Battlefield.Network;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Harness.Lobby;
using Harness.Lobby.Walk;
using Varrow.EngineRuntime;
using Varrow.Interface;

namespace Battlefield.Tests.Lobby;

/// <summary>
/// Checks all that the lobby may show, on screens of every shape and in every language. If this fails, there is something that players
/// can't read or press.
/// </summary>
public sealed class LobbyPanelTests : IDisposable
{
    public static TheoryData<int, int, UiLanguage> Screens => new(
        from size in new[] { (1280, 720), (1920, 1080), (1080, 1920), (1080, 2340), (2400, 1080) }
        from language in UiLanguages.All
        select (size.Item1, size.Item2, language));

    public LobbyPanelTests() => _ = new Field();

    public void Dispose() => UiLocalization.Select(UiLanguage.English);

    [Theory]
    [MemberData(nameof(Screens))]
    public void All_lobby_pages_are_readable_and_usable_on_every_screen(int width, int height, UiLanguage language)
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

    [Theory]
    [InlineData("pvp-practice", true)]
    [InlineData("pvp-practice-ready", true)]
    [InlineData("pvp-practice-rival", false)]
    public void A_bot_is_offered_only_for_a_place_without_a_player(string state, bool isOffered)
    {
        new SceneObject("Lobby").Add<LobbyPanel>().Show(LobbyStates.All[state]);
        Field.Run(.1f);
        Assert.Equal(isOffered, Find.All<Button>().Any(static button => button.Name == "First Bot Slot"));
    }

    [Theory]
    [InlineData("pvp-practice-rival", true)]
    [InlineData("pvp-practice-challenger", false)]
    [InlineData("pvp-practice-guest", false)]
    public void Only_the_host_has_a_button_that_starts_the_match(string state, bool hasButton)
    {
        new SceneObject("Lobby").Add<LobbyPanel>().Show(LobbyStates.All[state]);
        Field.Run(.1f);
        Assert.Equal(hasButton, Find.All<Button>().Any(static button => button.Name == "Start Practice"));
        Assert.Equal(!hasButton, Find.All<Label>().Any(static label => label.Text == "The host starts the match"));
    }

    [Fact]
    public void A_text_field_of_the_lobby_keeps_its_focus_when_news_arrive()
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

    /// <summary>He lost his row whenever another player came or went, and had the first one when the window changed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_with_keys_keeps_the_challenge_that_he_has_chosen(bool isResized)
    {
        StandInSession session = new();
        using var game = session.Open();
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        lobby.Install(game.Commands, game.Queries, session);
        Field.Run(1);
        Focus.Selected = Find.All<Button>().Single(static button => button.Transform.Parent!.Owner.Name == "PvP Challenge 2");
        if (isResized) Screen.Resize(1280, 720);
        else
        {
            session.Challenges.RemoveAt(0);
            session.Challenges.Insert(0, new(9, "", "192.0.2.9"));
            session.Challenges.Insert(0, new(8, "", "192.0.2.8"));
            session.Publish();
        }
        Field.Run(.1f);
        Focus.Submit();
        Field.Run(.1f);
        Assert.Contains("join 2", session.Requests);
    }

    /// <summary>With each challenge that came or went, the list returned to the row that he had chosen with keys before.</summary>
    [Fact]
    public void A_list_that_a_player_has_scrolled_with_the_mouse_stays_there()
    {
        StandInSession session = new();
        session.Challenges.AddRange(Enumerable.Range(10, 10).Select(static id => new ChallengeReadModel(id, "", $"192.0.2.{id}")));
        using var game = session.Open();
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        lobby.Install(game.Commands, game.Queries, session);
        Field.Run(1);
        Focus.Selected = Find.All<Button>().Single(static button => button.Transform.Parent!.Owner.Name == "PvP Challenge 2");
        Field.Run(.1f);
        var list = Find.All<ScrollView>().Single();
        list.Position = .1f;
        session.Challenges.Add(new(30, "", "192.0.2.30"));
        session.Publish();
        Field.Run(.1f);
        Assert.Equal(.1f, list.Position);
    }

    [Fact]
    public void The_cross_of_a_pad_leads_from_button_to_button()
    {
        StandInSession session = new();
        using var game = session.Open();
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        lobby.Install(game.Commands, game.Queries, session);
        Field.Run(.1f);
        // A player who has just written something has the keyboard in that field.
        Find.All<TextField>().Single(static field => field.Name == "TauntInput").Enter();
        Push();
        Assert.Equal("Create Challenge", Focus.Selected.OrNull()?.Name);
        Push();
        Assert.Equal("Play Bot", Focus.Selected.OrNull()?.Name);

        static void Push()
        {
            foreach (var right in (ReadOnlySpan<float>)[1, 0])
            {
                Input.SetAxis("Ulmar DPad X", right);
                Field.Run(.1f);
            }
        }
    }

    [Theory]
    [InlineData(Presence.Bot, 1)]
    [InlineData(Presence.Here, 2)]
    public void Giving_up_takes_one_press_against_bots_and_two_against_people(Presence rival, int presses)
    {
        StandInSession session = new();
        using var game = Fight("PvPArena", rival, session);
        for (; presses > 0; presses--)
        {
            Assert.DoesNotContain("give up", session.Requests);
            Named("Leave Match").Click();
            Field.Run(.1f);
        }
        Assert.Contains("give up", session.Requests);
    }

    /// <summary>The second press gives up a match, but only a player who has been asked can mean that.</summary>
    [Fact]
    public void A_double_click_gives_up_no_match()
    {
        StandInSession session = new();
        using var game = Fight("PvPArena", Presence.Here, session);
        foreach (var seconds in (ReadOnlySpan<float>)[.6f, .1f, .6f])
        {
            Assert.DoesNotContain("give up", session.Requests);
            Field.Run(seconds);
            Focus.Selected = Named("Leave Match");
            Focus.Submit();
        }
        Field.Run(.1f);
        Assert.Contains("give up", session.Requests);
    }

    /// <summary>The button that has seated a bot then sends it away, but those of the other places go on as before.</summary>
    [Fact]
    public void A_host_can_seat_one_bot_right_after_another()
    {
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        var open = LobbyStates.All["pvp-practice-teams"];
        lobby.Show(open);
        Field.Run(1);
        var seats = open.Session.BotLobby.Slots;
        BotLobbyReadModel seated = new(true, canConfigure: true, canStart: true, [.. seats.SkipLast(1), seats[^1] with { IsBot = true }]);
        lobby.Show(open with { Session = new(true, "Connected.", null, false, "", false, seated) });
        Field.Run(.1f);
        Assert.Equal((false, true), (TakesPress("Third Bot Slot"), TakesPress("Second Bot Slot")));
        Field.Run(.5f);
        Assert.True(TakesPress("Third Bot Slot"));
    }

    /// <summary>A player asks for most pages himself, and knows them. Others come by themselves, and he must read them first.</summary>
    [Theory]
    [InlineData(null, "pvp-browser", "Create Challenge", true)]
    [InlineData("pvp-waiting", "pvp-practice", "First Bot Slot", true)]
    [InlineData("pvp-status-running", "pvp-browser", "Create Challenge", false)]
    [InlineData(null, "pvp-recovery", "Abandon", false)]
    public void Pages_that_the_player_asked_for_take_presses_as_soon_as_they_are_seen(string? before, string page, string button, bool isTaken)
    {
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        foreach (var state in (ReadOnlySpan<string?>)[before, page])
        {
            if (state is not null) lobby.Show(LobbyStates.All[state]);
            Field.Run(.1f);
        }
        Assert.Equal(isTaken, TakesPress(button));
    }

    [Fact]
    public void A_match_takes_presses_as_soon_as_it_is_seen()
    {
        using var game = Fight("PvPArena", Presence.Here, new());
        Assert.True(TakesPress("Leave Match"));
    }

    [Fact]
    public void A_player_with_a_pad_finds_the_way_out_while_he_waits_for_an_opponent()
    {
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        foreach (var (state, key, button) in new[]
        {
            ("pvp-practice", GamepadMap.B, "Leave"), ("pvp-status-waiting", GamepadMap.B, "Leave Match"),
            ("pvp-status-waiting", GamepadMap.Start, "Leave Match"), ("pvp-status-waiting", GamepadMap.Back, "Leave Match"),
        })
        {
            Focus.Selected = null;
            lobby.Show(LobbyStates.All[state]);
            Press(key);
            Assert.Equal(button, Focus.Selected.OrNull()?.Name);
        }
        // In a fight he presses B for other things, and the next A would give up the match.
        Focus.Selected = null;
        lobby.Show(LobbyStates.All["pvp-status-running"]);
        Press(GamepadMap.B);
        Assert.Null(Focus.Selected.OrNull());

        static void Press(Key key)
        {
            foreach (var down in (ReadOnlySpan<bool>)[true, false])
            {
                Input.Press(key, down);
                Field.Run(.1f);
            }
        }
    }

    /// <summary>The same press also selected the button to leave, and a player who went on sending people gave up his match.</summary>
    [Theory]
    [InlineData("pvp-status-running", Key.Escape)]
    [InlineData("pvp-status-paused", GamepadMap.B)]
    public void A_player_cancels_what_he_has_selected_before_the_same_button_leads_out_of_a_match(string state, Key key)
    {
        using var game = Fight("PvPArena", Presence.Here, new());
        Find.First<LobbyPanel>()!.Show(LobbyStates.All[state]);
        Find.First<BattleInterface>()!.Hud!.Narration.Close.Click();
        Find.First<Commander>()!.SelectEntity(Find.First<Tower>()!.Get<EntitySelectionTarget>());
        Field.Run(.1f);
        foreach (var button in (ReadOnlySpan<string?>)[null, "Leave Match"])
        {
            Input.Press(key, true);
            Input.Press(key, false);
            Field.Run(.1f);
            Assert.Equal(button, Focus.Selected.OrNull()?.Name);
        }
    }

    /// <summary>If this fails, he sees his selection dropped, goes on with Enter or A, and leaves the match.</summary>
    [Theory]
    [InlineData("pvp-status-running", Key.Escape)]
    [InlineData("pvp-status-running", GamepadMap.B)]
    [InlineData("pvp-status-paused", GamepadMap.B)]
    public void A_player_who_steps_back_has_no_button_selected_that_leaves_the_match(string state, Key key)
    {
        using var game = Fight("PvPArena", Presence.Here, new());
        Find.First<LobbyPanel>()!.Show(LobbyStates.All[state]);
        Find.First<Commander>()!.SelectEntity(Find.First<Tower>()!.Get<EntitySelectionTarget>());
        foreach (var (press, button) in (ReadOnlySpan<(Key, string?)>)[(GamepadMap.Back, "Leave Match"), (key, null)])
        {
            Input.Press(press, true);
            Input.Press(press, false);
            Field.Run(.1f);
            Assert.Equal(button, Focus.Selected.OrNull()?.Name);
        }
    }

    /// <summary>He had looked for a menu while he waited. When his rival came, he sent people with two presses, and gave up the match.</summary>
    [Theory, InlineData("pvp-status-waiting"), InlineData("pvp-status-paused")]
    public void A_match_goes_on_with_no_button_selected_that_leaves_it(string before)
    {
        using var game = Fight("PvPArena", Presence.Here, new());
        foreach (var (state, button) in (ReadOnlySpan<(string, string?)>)[(before, "Leave Match"), ("pvp-status-running", null)])
        {
            Find.First<LobbyPanel>()!.Show(LobbyStates.All[state]);
            Field.Run(.1f);
            if (button is not null) Focus.Selected = Named(button);
            Field.Run(.1f);
            Assert.Equal(button, Focus.Selected.OrNull()?.Name);
        }
    }

    /// <summary>A card gets the focus back when the view rests. If this button does as well, the next press leaves the match.</summary>
    [Fact]
    public void A_player_who_has_moved_the_view_has_no_button_selected_that_leaves_the_match()
    {
        using var game = Fight("PvPArena", Presence.Here, new());
        Find.First<LobbyPanel>()!.Show(LobbyStates.All["pvp-status-running"]);
        foreach (var (key, button) in (ReadOnlySpan<(Key, string?)>)[(GamepadMap.Back, "Leave Match"), (Key.W, null)])
        {
            Input.Press(key, true);
            Field.Run(.1f);
            Input.Press(key, false);
            Field.Run(.1f);
            Assert.Equal(button, Focus.Selected.OrNull()?.Name);
        }
    }

    /// <summary>It led from the rival's village, which is selected at the start, to his own, where nobody can be sent.</summary>
    [Fact]
    public void The_first_step_of_a_match_leads_to_the_ruin_beside_the_players_village()
    {
        using var game = Fight("PvPArena", Presence.Here, new());
        var (match, commander) = (Game.Scene.First<ArenaMatch>()!, Find.First<Commander>()!);
        match.SelectDefaultDestination();
        Assert.Equal(match.Villages[1].Owner, commander.SelectedEntity.OrNull()?.Owner);
        Input.Press(GamepadMap.RB, true);
        Input.Press(GamepadMap.RB, false);
        Field.Run(.1f);
        Assert.Equal(Tower.FindNearestRuin(match.Villages[0])!.Owner, commander.SelectedEntity.OrNull()?.Owner);
    }

    /// <summary>If this fails, a player with a pad begins his match with half of his village in the picture.</summary>
    [Fact]
    public void The_stick_moves_the_land_in_a_match_but_not_while_it_chooses_a_button_before()
    {
        using var game = Fight("PvPArena", Presence.Here, new());
        var view = Find.First<CameraMove>()!;
        Find.First<OpeningView>()?.Destroy();
        foreach (var (state, isMoved) in (ReadOnlySpan<(string, bool)>)[("pvp-practice", false), ("pvp-status-running", true)])
        {
            Find.First<LobbyPanel>()!.Show(LobbyStates.All[state]);
            Field.Run(.1f);
            var before = view.Transform.Position;
            foreach (var push in (ReadOnlySpan<float>)[1, 0])
            {
                Input.SetAxis("Ulmar Move X", push);
                Field.Run(.1f);
            }
            Assert.Equal(isMoved, view.Transform.Position != before);
        }
    }

    /// <summary>The button was the nearest one above some boosts and below Mute. Against bots, a press of it ends the match at once.</summary>
    [Theory, InlineData(1280, 720), InlineData(1080, 2340)]
    public void No_step_between_a_battles_buttons_leads_out_of_the_match(int width, int height)
    {
        using var game = Fight("PvPArena", Presence.Here, new());
        Screen.Resize(width, height);
        Field.Run(.1f);
        Assert.False(StepsLeadOut());
    }

    /// <summary>He reads that he can watch or leave, and nothing else is left to press.</summary>
    [Fact]
    public void Steps_lead_a_player_whose_village_has_fallen_out_of_the_match()
    {
        using var game = Fight("PvPCrossroads", Presence.Here, new());
        Assert.False(StepsLeadOut());
        Game.Scene.First<ArenaMatch>()!.Villages[0].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Field.Run(.1f);
        Assert.True(StepsLeadOut());
    }

    [Fact]
    public void A_pad_goes_on_through_the_arenas()
    {
        for (var i = 0; i < 2; i++)
        {
            new SceneObject("Lobby").Add<LobbyPanel>().Show(LobbyStates.All["pvp-browser"]);
            Field.Run(1);
            Assert.Equal(i == 0 ? null : "Arena", Focus.Selected.OrNull()?.Name);
            Focus.Selected = Named("Arena");
            Focus.Submit();
            Game.Load("Field");
            Game.Step();
        }
    }

    /// <summary>The lobby's last picture stays until the match's arena is built. It once showed the interface of another battle.</summary>
    [Fact]
    public void The_lobby_is_seen_until_the_arena_of_a_match_is_built()
    {
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        lobby.Show(LobbyStates.All["pvp-browser"]);
        Field.Run(.1f);
        lobby.Show(LobbyStates.All["pvp-waiting"]);
        Game.Load("Field");
        bool? isSeen = null;
        CanvasRoot.BeforeDraw += Look;
        Game.Step();
        CanvasRoot.BeforeDraw -= Look;
        Assert.True(isSeen);

        void Look() => isSeen = Find.All<Button>().Any(static button => button.Name == "Create Challenge");
    }

    /// <summary>
    /// It went on at a battle's double speed, or stood still if the player was in another window while it was loaded. The harness may set a
    /// speed there.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Time_passes_as_usual_behind_the_lobby(bool hasFocus)
    {
        BattleScenes.Register();
        (Screen.HasFocus, Clock.Scale) = (hasFocus, 3);
        Game.Load("PvPArena");
        Field.Run(.1f);
        var speed = Clock.Scale;
        (Screen.HasFocus, Clock.Scale) = (true, 1);
        Assert.Equal(3, speed);
    }

    /// <summary>The interface of a running match was once seen in the first picture.</summary>
    [Fact]
    public void A_match_against_bots_begins_with_the_page_of_its_places()
    {
        BattleScenes.Register();
        var session = MatchLobby.Instance;
        Assert.True(session.Issue("", "", GameChallengeFormat.AuthoredSlots).IsSuccess);
        Game.Step();
        Game.Step();
        Assert.Equal(LobbyPage.Practice, Game.Scene.First<LobbyPanel>()!.Shown!.Page);
        Assert.False(Game.Scene.First<BattleInterface>()!.Enabled);
        session.Leave();
        session.Owner.DestroyNow();
    }

    /// <summary>With an ally who fights on, the player's side hasn't lost yet.</summary>
    [Theory]
    [InlineData("PvPCrossroads", "Defeat")]
    [InlineData("PvPCrossroadsTeams", "Your village has fallen")]
    public void A_player_beaten_in_a_match_of_four_sees_his_result_before_he_leaves(string arena, string title)
    {
        StandInSession session = new();
        using var game = Fight(arena, Presence.Here, session);
        Game.Scene.First<ArenaMatch>()!.Villages[0].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Field.Run(.1f);
        Named("Leave Match").Click();
        Field.Run(1);
        Assert.Empty(session.Requests);
        Assert.True(Named("Map").IsUsable);
        Assert.Contains(Find.All<Label>(), label => label.Name == "Title" && label.Text == title);
        Named("Keep watching").Click();
        Field.Run(.1f);
        Assert.True(Named("Leave Match").IsUsable);
    }

    /// <summary>
    /// On a server, a player gets his village and the battle's interface when the lobby's strip has long been there. If this fails, the
    /// strip covers the names of the villages.
    /// </summary>
    [Fact]
    public void The_lobbys_strip_never_covers_the_names_of_villages_that_appear_late()
    {
        StandInSession session = new();
        BattleScenes.Register();
        Game.Load("PvPArena");
        Field.Run(.1f);
        var battle = Game.Scene.First<BattleInterface>()!;
        battle.Owner.SetActive(false);
        // The scene's own panel has already seen the interface.
        Game.Scene.First<LobbyPanel>().OrNull()?.Owner.DestroyNow();
        using var game = session.Open();
        var lobby = new SceneObject("Lobby").Add<LobbyPanel>();
        lobby.Install(game.Commands, game.Queries, session);
        Field.Run(.1f);
        lobby.Show(LobbyStates.All["pvp-status-waiting"]);
        Field.Run(.1f);
        Assert.True(IsDark());
        battle.Owner.SetActive(true);
        Field.Run(.1f);
        Assert.False(IsDark());
        Assert.True(Named("Leave Match").Transform.Parent!.Owner.Get<Box>()!.OnScreen().High.Y <= battle.Hud!.BelowStatus.Y);

        // The camera looks at the middle of the land until there is a village.
        static bool IsDark() => Find.All<Image>().Any(static image => image.Name == "Shade");
    }

    [Fact]
    public void The_lobbys_strip_makes_room_for_a_choice_of_loot()
    {
        using var game = Fight("PvPArena", Presence.Here, new());
        Game.Scene.First<LootOpener>()!.SpawnOwnerLoot(1, default, ["Gold Rush", "Damage Boost"]);
        Field.Run(.1f);
        Find.First<LootDrop>()!.Open();
        Field.Run(.1f);
        Assert.DoesNotContain(Find.All<Button>(), static button => button.Name == "Leave Match");
        Named("Close").Click();
        Field.Run(.1f);
        Assert.Contains(Find.All<Button>(), static button => button.Name == "Leave Match");
    }

    /// <summary>Puts the player into a running match with one other participant.</summary>
    private static IDisposable Fight(string arena, Presence rival, StandInSession session)
    {
        BattleScenes.Register();
        Game.Load(arena);
        Game.Step();
        Game.Step();
        Game.Scene.First<ArenaMatch>()!.SetParticipant(1, new("", rival));
        var game = session.Open();
        var lobby = Game.Scene.First<LobbyPanel>().OrNull() ?? new SceneObject("Lobby").Add<LobbyPanel>();
        lobby.Install(game.Commands, game.Queries, session);
        Field.Run(.1f);
        lobby.Show(LobbyStates.All["pvp-status-running"]);
        Field.Run(.1f);
        return game;
    }

    private static bool StepsLeadOut()
    {
        foreach (var button in Button.All.Where(static button => button.IsReachable && button.Name != "Leave Match").ToArray())
            foreach (var way in (ReadOnlySpan<Vector2>)[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
            {
                Focus.Selected = button;
                Focus.Move(way);
                if (Focus.Selected!.Name == "Leave Match") return true;
            }
        return false;
    }

    private static bool TakesPress(string button)
    {
        var (low, high) = Named(button).Get<Box>()!.OnScreen();
        Input.MoveMouse((low + high) / 2, default);
        Input.Press(Key.MouseLeft, true);
        Field.Run(.02f);
        var isHeld = Named(button).IsHeld;
        Named(button).CancelPress();
        Input.Press(Key.MouseLeft, false);
        Field.Run(.02f);
        return isHeld;
    }

    private static Button Named(string name) => Find.All<Button>().Single(button => button.Name == name);
}
