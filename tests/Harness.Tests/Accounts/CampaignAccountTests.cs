using Application.Accounts;
using Application.Community;
using Application.Leaderboards;
using Battlefield.Accounts;
using Battlefield.Campaign;
using Battlefield.Match.Shell;
using Battlefield.Match.Waves;
using Battlefield.Network;
using Domain.Match.Rankings;
using Domain.Match.Session;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Harness.Accounts;
using SharedKernel.Identifiers;
using Varrow.Accounts;
using RankedEntry = Battlefield.Accounts.RankedEntry;

namespace Harness.Tests.Accounts;

public sealed class CampaignAccountTests : IDisposable
{
    private const string Mail = "zelim@aul.example", Password = "tower-and-pass";

    private readonly StandInService service = new();

    public void Dispose() => service.Dispose();

    [Fact]
    public void Progress_follows_the_players_account_to_another_device()
    {
        using Device home = new(service);
        home.Progress.AddMetaPoints(50);
        Assert.True(home.Do(new SignUpAccountCommand(Mail, Password)).IsSuccess);
        home.Progress.AddMetaPoints(10);
        MapProgressionStore.RecordCompleted("Shatoy");
        // The program ends before it has sent the change.
        home.Start();
        Assert.Equal((true, Mail, ""), (home.Read().SignedIn, home.Read().Email, home.Read().Status));

        using (Device phone = new(service))
        {
            Assert.True(phone.Do(new SignInAccountCommand(Mail, Password)).IsSuccess);
            Assert.Equal((60, "Shatoy"), (phone.Progress.MetaPoints, MapProgressionStore.FinishedVillage));
            phone.Progress.AddMetaPoints(40);
            Device.Await(() => service.Requests[^1].Body.Contains("\"metaPoints\":100,"));
        }
        home.Start();
        Assert.Equal(100, home.Progress.MetaPoints);
        Assert.True(home.Do(new DeleteAccountCommand()).IsSuccess);
        Assert.Equal((0, false), (home.Progress.MetaPoints, home.Read().SignedIn));
        home.Start();
        Assert.False(home.Read().SignedIn);
    }

    /// <summary>A laptop that had been offline fell back to the village that was won on the computer meanwhile.</summary>
    [Fact]
    public void The_farthest_village_counts_if_two_devices_have_won_some()
    {
        using Device home = new(service), laptop = new(service);
        home.Start();
        home.Do(new SignUpAccountCommand(Mail, Password));
        laptop.Start();
        laptop.Do(new SignInAccountCommand(Mail, Password));
        service.Fault = static _ => Task.FromResult<ServiceAnswer?>(new(503));
        MapProgressionStore.RecordCompleted("KezenoyAm");
        service.Fault = null;
        home.Start();
        MapProgressionStore.RecordCompleted("Shatoy");
        home.Start();
        laptop.Start();
        Assert.Equal("KezenoyAm", MapProgressionStore.FinishedVillage);
        home.Start();
        Assert.Equal("KezenoyAm", MapProgressionStore.FinishedVillage);
    }

    /// <summary>Each row is another way in which the service fails while the player earns something and quits.</summary>
    [Theory]
    [InlineData(503, "")]
    [InlineData(200, "<html>Sign in to the hotel's network</html>")]
    [InlineData(401, """{"message":"JWT expired"}""")]
    public void A_service_that_fails_costs_no_progress(int status, string body)
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        service.Fault = request => Task.FromResult<ServiceAnswer?>(request.Path.StartsWith("/auth") && status == 401 ? null : new(status, body));
        home.Progress.AddMetaPoints(25);
        home.Start();
        home.Progress.AddMetaPoints(5);
        Assert.Equal(30, home.Progress.MetaPoints);
        service.Fault = null;
        home.Start();
        if (!home.Read().SignedIn) home.Do(new SignInAccountCommand(Mail, Password));
        Assert.Equal(30, home.Progress.MetaPoints);
        using Device phone = new(service);
        phone.Do(new SignInAccountCommand(Mail, Password));
        Assert.Equal(30, phone.Progress.MetaPoints);
    }

    [Fact]
    public void The_title_screen_knows_the_player_who_signed_in_last_time()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        home.Account.Owner.DestroyNow();
        CampaignScenes.Register();
        // As when the program starts, the screen is there before the service has answered.
        Game.Load(CampaignScenes.MainMenu);
        Device.Await(static () => Find.All<Label>().Any(static label => label.Text == "ACCOUNT"));
        LeaveCampaign();
    }

    [Fact]
    public void A_panel_stays_open_when_the_window_changes_and_keeps_what_was_typed()
    {
        using Device home = new(service);
        var (width, height) = (Screen.Width, Screen.Height);
        Screen.Resize(1280, 720);
        Open(CampaignScenes.Map);
        Find.First<AccountPanel>()!.Open();
        Email().Enter();
        Input.Type(Mail);
        Game.Step();
        Screen.Resize(width, height);
        for (var i = 0; i < 10; i++) Game.Step();
        Assert.True(Find.First<AccountPanel>()!.IsOpen);
        Assert.Equal(Mail, Email().Text);
        // What the panel says is read above the fields, and covers none of them.
        var status = Email().Transform.Parent!.Child("Status")!.Get<Box>()!;
        Assert.True(status.OnScreen().Low.Y >= Email().Get<Box>()!.OnScreen().High.Y);
        LeaveCampaign();

        static TextField Email() => Find.All<TextField>().First(static field => field.Name == "Email");
    }

    /// <summary>The screen is built anew for every size of the window. A request that had to end with it would leave the player signed out.</summary>
    [Fact]
    public void A_sign_in_goes_on_while_the_window_changes()
    {
        using Device home = new(service);
        ReturnToSignIn(home);
        TaskCompletionSource<ServiceAnswer?> heldRequests = new();
        service.Fault = _ => heldRequests.Task;
        Press("Sign in");
        ResizeBriefly();
        service.Fault = null;
        heldRequests.SetResult(null);
        Device.Await(static () => Find.First<AccountPanel>() is { IsSignedIn: true, IsOpen: true });
        LeaveCampaign();
    }

    [Fact]
    public void Boards_stay_on_their_tab_when_the_window_changes()
    {
        using Device home = new(service);
        Open(CampaignScenes.MainMenu);
        InFrame(static () => Find.First<LeaderboardPanel>()!.Open());
        Await("Other board");
        Press("Other board");
        ResizeBriefly();
        Assert.Contains(Find.All<Label>(), static label => label.Text == "PvP Leaderboard" && label.Name == "Title");
        Open(CampaignScenes.Map);
        InFrame(static () => Find.First<RankedCommunityPanel>()!.Open());
        Await("PvP");
        Press("PvP");
        Device.Await(() => service.Requests[^1].Body.Contains("pvp"));
        ResizeBriefly();
        Await("PvP");
        Assert.Contains("pvp", service.Requests[^1].Body);
        LeaveCampaign();
    }

    [Fact]
    public void A_player_has_one_name_on_the_leaderboard_and_in_ranked_play()
    {
        using Device home = new(service);
        Open(CampaignScenes.MainMenu);
        InFrame(static () => Find.First<LeaderboardPanel>()!.Open());
        Save("Save name", "Zelim");
        home.Do(new SignUpAccountCommand(Mail, Password));
        Open(CampaignScenes.Map);
        InFrame(static () => Find.First<RankedCommunityPanel>()!.Open());
        Await("Tayps");
        Assert.Equal("Zelim", RankedName());
        Press("Tayps");
        Save("Save", "Beka");
        Assert.Equal(("Beka", "Beka"), (RankedName(), home.Account.Boards.PlayerName));
        Open(CampaignScenes.MainMenu);
        InFrame(static () => Find.First<LeaderboardPanel>()!.Open());
        Save("Save name", "Ida");
        Assert.Equal("Ida", RankedName());
        // Without a name, the old one stays.
        Save("Save name", " ");
        Assert.Equal(("Ida", "Ida"), (RankedName(), home.Account.Boards.PlayerName));
        service.Fault = static request =>
            Task.FromResult(request.Path.EndsWith("ranked_set_name") ? new ServiceAnswer(409, """{"message":"That name is taken."}""") : null);
        Save("Save name", "Zara");
        Assert.Contains(Find.All<Label>(), static label => label.Text == "That name is taken.");
        Assert.Equal(("Ida", "Ida"), (home.Account.Boards.PlayerName, PlayerName.Current));
        LeaveCampaign();

        static void Save(string button, string name)
        {
            Await(button);
            var field = Find.All<TextField>().First(static field => field.Name == "Player name");
            field.Enter();
            field.Text = "";
            Input.Type(name);
            Game.Step();
            Press(button);
            Await(button);
        }

        string RankedName()
        {
            var name = "";
            Game.StepUntil(async () => name = (await home.Account.Community.StateAsync()).display_name);
            return name;
        }
    }

    /// <summary>Signed in on his phone, a player was nameless there, and his next battle renamed him on the leaderboard.</summary>
    [Fact]
    public void A_name_chosen_for_matches_is_on_the_leaderboard_and_on_the_players_other_device()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        PlayerName.Current = "Zelim";
        Assert.Equal("Zelim", home.Account.Boards.PlayerName);
        Game.StepUntil(async () => await home.Account.Community.SetNameAsync(home.Account.Boards.PlayerName));
        using Device phone = new(service);
        phone.Do(new SignInAccountCommand(Mail, Password));
        Assert.Equal(("Zelim", "Zelim"), (phone.Account.Boards.PlayerName, PlayerName.Current));
    }

    /// <summary>On a device that two players share, the second one played duels and got onto the boards under the name of the first.</summary>
    [Fact]
    public void A_player_who_signs_in_where_another_has_played_has_his_own_name()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        Game.StepUntil(async () => await home.Account.Community.SetNameAsync("Zelim"));
        home.Do(new SignOutAccountCommand());
        Game.StepUntil(async () => await home.Account.Boards.Commands.DispatchAsync(new SetLeaderboardNameCommand("Beka")));
        PlayerName.Current = "Beka the Bold";
        home.Do(new SignInAccountCommand(Mail, Password));
        Assert.Equal(("Zelim", "Zelim"), (home.Account.Boards.PlayerName, PlayerName.Current));
    }

    /// <summary>The pressed button is created anew with every answer, and the map with buttons of its own lies behind the panel.</summary>
    [Fact]
    public void Keys_alone_serve_a_panel_and_nothing_behind_it()
    {
        using Device home = new(service);
        Open(CampaignScenes.Map);
        Press("RANKING");
        Press("PvP");
        foreach (var way in (ReadOnlySpan<Key>)[Key.Right, Key.Down, Key.Left, Key.Down, Key.Left])
        {
            Tap(way);
            Assert.True(Focus.Selected!.IsUsable);
        }
        Tap(Key.Escape);
        Assert.Equal((CampaignScenes.Map, false), (Game.Scene.Name, Find.First<RankedCommunityPanel>()!.IsOpen));
        LeaveCampaign();

        static void Press(string name)
        {
            Device.Await(static () => !NewPage.IsUnseen);
            Focus.Selected = Button.All.First(button => button.Name == name);
            Tap(Key.Return);
            Device.Await(static () => Button.All.Any(static button => button.Name == "PvP" && button.IsUsable));
            Assert.True(name == "RANKING" || Focus.Selected.OrNull()?.Name == name);
        }
    }

    /// <summary>The owner of a clan saw who had asked to join only after he had closed the page.</summary>
    [Fact]
    public void A_list_of_requests_is_asked_for_when_it_is_chosen()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        OpenTayps();
        Await("Requests");
        Assert.DoesNotContain("tayp_state", service.Requests[^1].Path);
        Press("Requests");
        Device.Await(() => service.Requests[^1].Path.EndsWith("tayp_state") && !service.IsBusy);
        LeaveCampaign();
    }

    /// <summary>A player whose session had expired was told to sign in on a page that took him for signed in.</summary>
    [Theory]
    [InlineData(true, "ACCOUNT")]
    [InlineData(false, "SIGN IN")]
    public void A_session_that_expires_is_renewed_or_else_the_player_can_sign_in(bool canBeRenewed, string offered)
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        Open(CampaignScenes.Map);
        InFrame(static () => Find.First<RankedCommunityPanel>()!.Open());
        Await("Tayps");
        var isKnown = false;
        service.Fault = request =>
        {
            if (request.Path.StartsWith("/auth")) isKnown = canBeRenewed;
            return Task.FromResult<ServiceAnswer?>(isKnown ? null : new(request.Path.StartsWith("/auth") ? 400 : 401));
        };
        Press("Tayps");
        Await("Tayps");
        Assert.Equal(offered, Button.All.First(static button => button.Name == "Ranked Account").Owner.GetInChildren<Label>()!.Text);
        Assert.Equal(canBeRenewed, Find.All<Label>().Any(static label => label.Text == "You have no Tayp yet."));
        service.Fault = null;
        LeaveCampaign();
    }

    /// <summary>A player who had got a clan meanwhile read that he had none, and below it that he was in one.</summary>
    [Fact]
    public void A_refused_player_sees_the_clan_that_he_is_in_meanwhile()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        Game.StepUntil(async () => await home.Account.Community.SetNameAsync("Zelim"));
        OpenTayps();
        Await("Create");
        Game.StepUntil(async () => await home.Account.Community.ActAsync(TaypAction.Create, "", "", "Bielto", closed: true));
        Find.All<TextField>().First(static field => field.Name == "Tayp name").Enter();
        Input.Type("Terloy");
        Game.Step();
        Press("Create");
        Await("Leave");
        Assert.Contains(Find.All<Label>(), static label => label.Text == "You are in a Tayp already.");
        LeaveCampaign();
    }

    /// <summary>The row stayed, and each press on it was refused again.</summary>
    [Fact]
    public void An_invitation_that_is_no_longer_open_vanishes_when_the_player_accepts_it()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        Game.StepUntil(async () => await home.Account.Community.SetNameAsync("Zelim"));
        home.Account.TryGetSession(out var invited);
        SupabaseRankedCommunityBackend clans = new(service.Url, StandInService.Key);
        AccountSession host = null!;
        Game.StepUntil(async () =>
        {
            host = (await new SupabaseAccountBackend(service.Url, StandInService.Key).SignUpAsync("beka@aul.example", Password, default)).Session!;
            await clans.SetNameAsync("Beka", host, default);
            await clans.ActAsync(TaypAction.Create, "", "", "Bielto", false, host, default);
            await clans.ActAsync(TaypAction.Invite, "", invited!.Subject.ToString(), "", false, host, default);
        });
        OpenTayps();
        Await("Invitations");
        Press("Invitations");
        Await("Row");
        Press("Row");
        // The clan ends with its last member.
        Game.StepUntil(async () => await clans.ActAsync(TaypAction.Leave, "", "", "", false, host, default));
        Press("Accept");
        Await("Invitations");
        Assert.Contains(Find.All<Label>(), static label => label.Text == "There is no such Tayp.");
        Assert.DoesNotContain(Button.All, static button => button.Name == "Row");
        LeaveCampaign();
    }

    [Fact]
    public void A_clan_is_left_only_at_the_second_press()
    {
        using Device home = new(service);
        FoundBielto(home);
        OpenTayps();
        Await("Leave");
        var before = service.Requests.Count;
        Press("Leave");
        Game.Step();
        Assert.Equal(before, service.Requests.Count);
        Press("Leave");
        Await("Create");
        LeaveCampaign();
    }

    /// <summary>One tap gave a clan away, and only its new owner could give it back.</summary>
    [Theory]
    [InlineData("Transfer owner")]
    [InlineData("Remove member")]
    public void An_owner_gives_away_a_clan_or_a_member_only_at_the_second_press(string action)
    {
        using Device home = new(service);
        FoundBielto(home);
        JoinBielto();
        OpenTayps();
        Await("Members");
        Press("Members");
        Await("Row");
        InFrame(static () => Button.All.Last(static button => button.Name == "Row").Click());
        Press(action);
        Assert.Contains(Find.All<Label>(), static label => label.Text.StartsWith("Press again"));
        Press(action);
        Await("Leave");
        Assert.Contains(Find.All<Label>(), static label => label.Text == "Tayp updated.");
        LeaveCampaign();
    }

    /// <summary>The second of two quick presses closed a clan again that the first one had just opened.</summary>
    [Fact]
    public void A_second_press_does_not_undo_what_the_first_has_changed()
    {
        using Device home = new(service);
        FoundBielto(home);
        OpenTayps();
        Await("Require approval");
        Device.Await(static () => !NewPage.IsUnseen);
        Clock.FixedFrameSeconds = .001f;
        Press("Require approval");
        Await("Make open");
        Focus.Selected = Named("Make open");
        Tap(Key.Return);
        Assert.True(Named("Make open").IsUsable);
        Device.Await(static () => !NewPage.IsUnseen);
        Tap(Key.Return);
        Await("Require approval");
        Clock.FixedFrameSeconds = 0;
        LeaveCampaign();
    }

    /// <summary>
    /// Further Returns closed the panel while the player waited. Opened again, the panel let him send the same request once more, and a press
    /// that came with the answer sent it as well.
    /// </summary>
    /// <param name="focused">The button that had the focus; none for a player with a mouse.</param>
    [Theory]
    [InlineData("Close"), InlineData("")]
    public void A_request_for_the_account_is_not_sent_twice(string focused)
    {
        using Device home = new(service);
        Open(CampaignScenes.Map);
        InFrame(static () => Find.First<AccountPanel>()!.Open());
        Device.Await(static () => !NewPage.IsUnseen);
        TaskCompletionSource<ServiceAnswer?> heldRequests = new();
        service.Fault = _ => heldRequests.Task;
        Focus.Selected = Button.All.FirstOrDefault(button => button.Name == focused);
        WriteAccount();
        Find.All<TextField>().First(static field => field.Name == "Password").Enter();
        for (var i = 0; i < 3; i++) Tap(Key.Return);
        Assert.True(Find.First<AccountPanel>()!.IsOpen);
        Press("Close");
        InFrame(static () => Find.First<AccountPanel>()!.Open());
        for (var i = 0; i < 10; i++) Game.Step();
        Assert.False(Named("Create account").IsUsable);
        Clock.FixedFrameSeconds = .001f;
        Device.Await(static () => !NewPage.IsUnseen);
        heldRequests.SetResult(null);
        Device.Await(static () => !Find.First<AccountPanel>()!.AwaitsAnswer);
        WriteAccount();
        Focus.Selected = Named("Create account");
        Tap(Key.Return);
        Assert.False(Find.First<AccountPanel>()!.AwaitsAnswer);
        Clock.FixedFrameSeconds = 0;
        service.Fault = null;
        LeaveCampaign();
    }

    /// <summary>The letters moved the focus, and the next Return created an account or closed the panel.</summary>
    [Fact]
    public void A_player_who_has_mistyped_his_password_writes_it_again_at_once()
    {
        using Device home = new(service);
        ReturnToSignIn(home);
        var password = Find.All<TextField>().First(static field => field.Name == "Password");
        password.Text += "d";
        password.Enter();
        Submit();
        Tap(Key.Backspace);
        Submit();
        Assert.True(home.Read().SignedIn);
        LeaveCampaign();

        static void Submit()
        {
            Device.Await(static () => !NewPage.IsUnseen);
            Tap(Key.Return);
            Device.Await(static () => !Find.First<AccountPanel>()!.AwaitsAnswer);
        }
    }

    /// <summary>A board that the player had left while it loaded took the place of the one that he looked at.</summary>
    [Fact]
    public void A_late_answer_does_not_replace_the_board_on_show()
    {
        using Device home = new(service);
        Open(CampaignScenes.MainMenu);
        InFrame(static () => Find.First<LeaderboardPanel>()!.Open());
        Await("Other board");
        TaskCompletionSource<ServiceAnswer?> heldRequests = new();
        service.Fault = request => request.Query.Contains("pvp") ? heldRequests.Task : Task.FromResult<ServiceAnswer?>(null);
        Press("Other board");
        Press("Close");
        InFrame(static () => Find.First<LeaderboardPanel>()!.Open());
        Await("Other board");
        heldRequests.SetResult(null);
        Game.StepUntil(async () =>
        {
            while (!(await home.Account.Boards.Queries.QueryAsync(new GetLeaderboardQuery(LeaderboardMode.Pvp))).Available) await Task.Delay(20);
            await Task.Delay(100);
        });
        Assert.Contains(Find.All<Label>(), static label => label.Name == "Title" && label.Text == "PvE Leaderboard");
        service.Fault = null;
        LeaveCampaign();
    }

    [Fact]
    public void A_search_for_players_asks_for_players()
    {
        using Device home = new(service);
        Open(CampaignScenes.Map);
        foreach (var (name, players) in new[] { ("RANKING", ""), ("Tayps", ""), ("Search", "false"), ("Players", "true"), ("Search", "true") })
        {
            var before = service.Requests.Count;
            Press(name);
            if (players.Length > 0) Device.Await(() => service.Requests.Count > before);
            Device.Await(() => !service.IsBusy && Button.All.Any(static button => button.Name == "Tayps" && button.IsUsable));
            if (players.Length > 0) Assert.Equal($$"""{"p_search":"","p_players":{{players}}}""", service.Requests[^1].Body);
        }
        LeaveCampaign();
    }

    [Theory]
    [InlineData(503, false)]
    [InlineData(503, true)]
    [InlineData(403, false)]
    public void A_battle_that_ends_without_a_connection_arrives_once_with_the_next(int status, bool arrivesUnanswered)
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        var battle = Game.Scene.Add("Camps").Add<BattleWaves>();
        battle.Add<LocalPveRankingReporter>();
        Game.Step();
        Device.Await(() => service.Requests[^1].Path.EndsWith("ranked_begin_pve") && !service.IsBusy);

        service.Fault = request =>
        {
            if (arrivesUnanswered) service.Answer(request);
            return Task.FromResult<ServiceAnswer?>(new(status));
        };
        var failed = false;
        void Hear(LogLine line) => failed |= line.Message.Contains("retained for retry");
        Log.Written += Hear;
        // After an await, EndGame continues on this thread only if a frame has called it.
        Game.Post(() => battle.EndGame(true));
        Device.Await(() => failed);
        Log.Written -= Hear;
        // A service that is down isn't asked again in every frame.
        var (tries, later) = (CountTries(), Clock.RealNow + .3);
        Device.Await(() => Clock.RealNow > later);
        Assert.Equal(tries, CountTries());
        battle.Owner.DestroyNow();
        service.Fault = null;
        home.Start();
        Device.Await(() => !Preferences.GetString("ranked.pending-pve.v1").Contains("run\":"));
        // Even if only the answer was lost, the plain leaderboard has yet to get the result.
        Device.Await(() => service.Requests[^1].Path.EndsWith("leaderboard-result") && !service.IsBusy);
        home.Start();
        RankedBoard board = null!;
        Game.StepUntil(async () => board = await home.Account.Community.BoardAsync("pve", RankingPeriod.All, RankingSubject.Players));
        Assert.Equal((1, 1), (board.own_entry!.matches, board.own_entry.wins));

        int CountTries() => service.Requests.Count(static request => request.Path.EndsWith("ranked_finish_pve"));
    }

    [Fact]
    public void A_battle_that_the_service_does_not_know_is_not_ranked()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        service.Fault = static _ => Task.FromResult<ServiceAnswer?>(new(503));
        var battle = Game.Scene.Add("Camps").Add<BattleWaves>();
        battle.Add<LocalPveRankingReporter>();
        Game.Step();
        var told = false;
        void Hear(LogLine line) => told |= line.Message == "PvE run was not ranked because registration failed.";
        Log.Written += Hear;
        battle.EndGame(true);
        Device.Await(() => told);
        Log.Written -= Hear;
        Assert.Equal("", Preferences.GetString("ranked.pending-pve.v1"));
        battle.Owner.DestroyNow();
    }

    /// <summary>A player whose network was down at that moment would play on for 25 minutes with an expired session.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_session_that_could_not_be_renewed_in_time_is_renewed_soon_after(bool isProgramStarting)
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        home.Account.TryGetSession(out var old);
        var asked = 0;
        service.Fault = request =>
            Task.FromResult<ServiceAnswer?>(request.Path.StartsWith("/auth") && Interlocked.Increment(ref asked) == 1 ? new(503) : null);
        if (isProgramStarting) home.Start();
        var now = old;
        (Clock.Scale, Clock.FixedFrameSeconds) = (0, isProgramStarting ? .05f : 1600);
        for (var i = 0; i < 2000 && now!.AccessToken == old!.AccessToken; i++)
        {
            Game.Step();
            Clock.FixedFrameSeconds = .05f;
            Thread.Sleep(5);
            home.Account.TryGetSession(out now);
        }
        (Clock.Scale, Clock.FixedFrameSeconds) = (1, 0);
        Assert.NotEqual(old!.AccessToken, now!.AccessToken);
        Assert.Equal(2, asked);
    }

    /// <summary>The account services are created when they are first needed, and must then find out who was signed in.</summary>
    [Fact]
    public void A_match_started_at_launch_counts_for_the_signed_in_account()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        home.Account.Owner.DestroyNow();
        var ticket = "";
        new RankedEntry(MatchSessionId.New(), PlayerId.Parse("murat")).Enter(given => ticket = given);
        // The first frame of an arena takes a while.
        Thread.Sleep(600);
        Device.Await(() => ticket.Length > 0);
    }

    /// <summary>A duel didn't count, and nothing said so, although the same player's clan page renewed his session by itself.</summary>
    [Fact]
    public void A_duel_counts_after_the_session_has_expired()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        var (isRenewed, ticket) = (false, "");
        service.Fault = request =>
        {
            isRenewed |= request.Path.StartsWith("/auth");
            return Task.FromResult<ServiceAnswer?>(isRenewed ? null : new(401));
        };
        new RankedEntry(MatchSessionId.New(), PlayerId.Parse("murat")).Enter(given => ticket = given);
        Device.Await(() => ticket.Length > 0);
    }

    /// <summary>Players who had never opened the rankings were all called "Player" there, also after a duel under their names.</summary>
    [Fact]
    public void A_duel_brings_the_players_name_to_the_rankings()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        PlayerName.Current = "Zelim";
        new RankedEntry(MatchSessionId.New(), PlayerId.Parse("murat")).Enter(static _ => { });
        Device.Await(() => service.Requests[^1].Path.EndsWith("ranked_set_name") && !service.IsBusy);
        Assert.Contains("Zelim", service.Requests[^1].Body);
    }

    [Fact]
    public void A_result_that_is_refused_for_good_makes_way_for_the_next()
    {
        using Device home = new(service);
        home.Do(new SignUpAccountCommand(Mail, Password));
        // Rows that can never be sent.
        Preferences.SetString(
            "ranked.pending-pve.v1", """{"items":[null,{"run":"none","player":"PLAYER"}]}""".Replace("PLAYER", $"{home.Read().Subject}"));
        Preferences.Save();
        home.Start();
        home.Account.TryGetSession(out var session);
        var (unknown, known) = (Guid.NewGuid().ToString(), Guid.NewGuid().ToString());
        Game.StepUntil(() => new SupabaseLocalPveBackend(service.Url, StandInService.Key).BeginAsync(known, session));
        home.Account.Outbox.Enqueue(Guid.NewGuid().ToString(), "somebody else", 3, true);
        home.Account.Outbox.Enqueue(unknown, session!.Subject.ToString(), 3, true);
        home.Account.Outbox.Enqueue(known, session.Subject.ToString(), 4, false);
        Device.Await(() => !Preferences.GetString("ranked.pending-pve.v1").Contains(known));
        Assert.Contains("somebody else", Preferences.GetString("ranked.pending-pve.v1"));
        Assert.Equal(
            $$"""{"p_run_id":"{{known}}","p_waves":4,"p_won":false}""",
            service.Requests.Last(static request => request.Path.EndsWith("ranked_finish_pve")).Body);
        // A result that was accepted must appear on the plain leaderboard as well.
        Device.Await(() => service.Requests[^1].Path.EndsWith("leaderboard-result"));
    }

    private static void Open(string screen)
    {
        CampaignScenes.Register();
        Game.Load(screen);
        Game.Step();
        Game.Step();
    }

    private static void FoundBielto(Device home)
    {
        home.Do(new SignUpAccountCommand(Mail, Password));
        Game.StepUntil(async () => await home.Account.Community.SetNameAsync("Zelim"));
        Game.StepUntil(async () => await home.Account.Community.ActAsync(TaypAction.Create, "", "", "Bielto", closed: false));
    }

    private static void OpenTayps()
    {
        Open(CampaignScenes.Map);
        InFrame(static () => Find.First<RankedCommunityPanel>()!.Open());
        Await("Tayps");
        Press("Tayps");
    }

    /// <summary>Has another player join the clan Bielto.</summary>
    private void JoinBielto() => Game.StepUntil(async () =>
    {
        var other = (await new SupabaseAccountBackend(service.Url, StandInService.Key).SignUpAsync("beka@aul.example", Password, default)).Session!;
        SupabaseRankedCommunityBackend clans = new(service.Url, StandInService.Key);
        await clans.SetNameAsync("Beka", other, default);
        await clans.ActAsync(TaypAction.Join, (await clans.SearchAsync("Bielto", false, other, default)).items[0].id, "", "", false, other, default);
    });

    private static void Await(string button) => Device.Await(() => Button.All.Any(shown => shown.Name == button && shown.IsUsable));

    /// <summary>Opens the account panel for a player who has signed out before, and writes his address and password there.</summary>
    private static void ReturnToSignIn(Device home)
    {
        home.Do(new SignUpAccountCommand(Mail, Password));
        home.Do(new SignOutAccountCommand());
        Open(CampaignScenes.Map);
        InFrame(static () => Find.First<AccountPanel>()!.Open());
        WriteAccount();
    }

    private static void WriteAccount()
    {
        foreach (var (field, text) in (ReadOnlySpan<(string, string)>)[("Email", Mail), ("Password", Password)])
            Find.All<TextField>().First(shown => shown.Name == field).Text = text;
    }

    private static Button Named(string name) => Button.All.First(button => button.Name == name);

    private static void Press(string name) => InFrame(() => Named(name).Click());

    private static void Tap(Key key)
    {
        Input.Press(key, true);
        Game.Step();
        Input.Press(key, false);
        Game.Step();
    }

    /// <summary>Does something as a player would, so that the code that awaits an answer continues in a later frame, not on another thread.</summary>
    private static void InFrame(Action action)
    {
        Game.Post(action);
        Game.Step();
    }

    private static void ResizeBriefly()
    {
        var (width, height) = (Screen.Width, Screen.Height);
        Screen.Resize(height, width);
        for (var i = 0; i < 10; i++) Game.Step();
        Screen.Resize(width, height);
        for (var i = 0; i < 10; i++) Game.Step();
    }

    /// <summary>Opens an empty scene, so that no screen of the campaign is left for the next test.</summary>
    private static void LeaveCampaign()
    {
        Game.Register("Nothing", static _ => { });
        Game.Load("Nothing");
        Game.Step();
    }
}
