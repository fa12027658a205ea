using System.Net;
using System.Net.Sockets;
using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Engine.Networking;
using Roguelike.Accounts;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Tests.Network;
using Roguelike.World;
using Varrow.Accounts;
using Varrow.Interface;

namespace Roguelike.Tests.Run;

public sealed class TitleTests
{
    /// <summary>A player who switches to another window or chooses a hero doesn't want to begin yet.</summary>
    [Theory]
    [InlineData(Key.LeftAlt, false)]
    [InlineData(Key.LeftShift, false)]
    [InlineData(Key.Escape, false)]
    [InlineData(Key.Down, false)]
    [InlineData(Key.Space, true)]
    [InlineData(Key.MouseLeft, true)]
    public void Only_some_keys_start_a_run_on_the_title(Key key, bool starts)
    {
        using Valley valley = new();
        Valley.Pass(40);
        Valley.Tap(key);
        Assert.Equal(starts ? RunState.Playing : RunState.Title, Valley.Run.State);
    }

    /// <summary>A player who just misses an arrow is still choosing his hero.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_press_beside_an_arrow_starts_no_run(bool isBeside, bool starts)
    {
        using Valley valley = new();
        var (low, high) = Button.All.First(static button => button.Name == "Next").Get<Box>()!.OnScreen();
        Input.MoveMouse(new(isBeside ? low.X - (high.X - low.X) / 8 : Screen.Width / 2f, (low.Y + high.Y) / 2), default);
        Valley.Pass(40);
        Valley.Tap(Key.MouseLeft);
        Assert.Equal(starts ? RunState.Playing : RunState.Title, Valley.Run.State);
    }

    [Fact]
    public void Enter_presses_the_control_that_arrows_have_chosen()
    {
        using Valley valley = new();
        Valley.Pass(40);
        Valley.Tap(Key.Down);
        Valley.Tap(Key.Return);
        Assert.Equal(RunState.Home, Valley.Run.State);
    }

    /// <summary>A host who appears later would pull the player out of his run.</summary>
    [Fact]
    public void A_run_alone_ends_the_search_for_a_host()
    {
        using Valley valley = new();
        Valley.Run.Join();
        var search = RoguelikeNetworkManager.Ready.Discovery;
        Assert.True(search.IsSearching);
        Valley.Run.StartRun();
        Assert.False(search.IsSearching);
    }

    /// <summary>A host whose friends aren't there fights alone as well, but a pause would hide the address that he tells them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Switching_to_another_window_pauses_the_fight(bool isHost)
    {
        using Valley valley = new();
        if (isHost) Valley.Host();
        else Valley.Run.StartRun();
        Valley.Until(static () => Valley.Run.State == RunState.Playing);
        Screen.HasFocus = false;
        Game.Step();
        Assert.Equal(isHost, Valley.Run.State == RunState.Playing);
        if (isHost) Valley.Pass(310);
        Screen.HasFocus = true;
        Game.Step();
        Assert.Equal((RunState.Paused, 0), (Valley.Run.State, Clock.Scale));
        Valley.Run.Resume();
        Game.Step();
        Assert.Equal(RunState.Playing, Valley.Run.State);
    }

    /// <summary>They would stand still until he comes back.</summary>
    [Fact]
    public void A_host_who_switches_to_another_window_doesnt_pause_his_guests()
    {
        using Valley valley = new();
        Valley.Host();
        using FarMachine guest = new();
        guest.Pass(310);
        Screen.HasFocus = false;
        guest.Pass(2);
        Screen.HasFocus = true;
        Assert.Equal(RunState.Playing, Valley.Run.State);
    }

    [Fact]
    public void Closing_the_window_takes_the_stones_home()
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        Assert.Equal(-1, Valley.Run.StonesKept);
        Game.Quit();
        Assert.Equal(0, Valley.Run.StonesKept);
    }

    [Fact]
    public void Preparing_for_a_match_stops_the_search_for_a_party()
    {
        using Valley valley = new();
        Valley.Run.JoinByDiscovery();
        Find.First<RoguelikeHUD>()!.Trials.OpenPvp();
        Assert.Equal("", Valley.Run.CoopStatus);
    }

    [Fact]
    public void A_player_joins_the_host_who_answers_his_search()
    {
        using Valley valley = new();
        var search = RoguelikeNetworkManager.Ready.Discovery;
        search.Port = FreePort.Next();
        var host = new SceneObject("Host").Add<NetworkManager>().Add<RoguelikeLanDiscovery>();
        (host.Port, host.Handshake) = (search.Port, search.Handshake);
        host.Advertise();
        Valley.Run.Join();
        for (var i = 0; i < 500 && search.IsSearching; i++)
        {
            Thread.Sleep(1);
            Game.Step();
        }
        Assert.Equal("Joining...", Valley.Run.CoopStatus);
    }

    /// <summary>Another host answered sooner, and the player came to that party, without his boons.</summary>
    [Theory]
    [InlineData("127.0.0.1", false)]
    [InlineData("192.0.2.1", true)]
    public void A_player_who_has_lost_his_connection_is_led_to_another_host_only_if_his_own_is_silent(string lostHost, bool isOther)
    {
        using Valley valley = new();
        Valley.Run.StartRun();
        (RoguelikeNetworkManager.Ready.Address, RoguelikeNetworkManager.Ready.LostServer) = (lostHost, true);
        Valley.Run.HandleHostLost();
        Valley.Pass(2);
        var search = RoguelikeNetworkManager.Ready.Discovery;
        search.Port = FreePort.Next();
        using UdpClient host = new(search.Port);
        Valley.Run.Join();
        // His network comes back only after he has begun to search.
        Valley.Pass(2 * 60);
        IPEndPoint? player = null;
        host.Receive(ref player);
        Assert.Equal(isOther, IsSearchingAfterAnswer());
        Valley.Pass(2 * 60);
        Assert.False(IsSearchingAfterAnswer());

        bool IsSearchingAfterAnswer()
        {
            host.Send([.. BitConverter.GetBytes(search.Handshake), 1, 1], new IPEndPoint(IPAddress.Loopback, player.Port));
            Game.Step();
            return search.IsSearching;
        }
    }

    /// <summary>Some networks block the search.</summary>
    [Fact]
    public void A_search_without_a_host_for_ten_seconds_asks_for_the_address()
    {
        using Valley valley = new();
        RoguelikeNetworkManager.Ready.Discovery.Port = FreePort.Next();
        Valley.Run.JoinByDiscovery();
        Valley.Pass(8 * 60);
        // The player stops the search and starts another one.
        Valley.Run.JoinByDiscovery();
        Valley.Run.JoinByDiscovery();
        Valley.Pass(8 * 60);
        Assert.Equal("Looking for a host on this Wi-Fi...", Valley.Run.CoopStatus);
        Valley.Pass(4 * 60);
        Assert.Equal("No answer. Type the address", Valley.Run.CoopStatus);
    }

    /// <summary>A friend who opened his game just then was sought at the half of his address that was typed already.</summary>
    [Fact]
    public void Typing_an_address_ends_the_search_for_a_host()
    {
        using Valley valley = new();
        Valley.Run.JoinByDiscovery();
        Valley.Run.JoinAddress = "192.";
        Assert.Equal((false, ""), (RoguelikeNetworkManager.Ready.Discovery.IsSearching, Valley.Run.CoopStatus));
        Valley.Run.JoinAddress = "";
    }

    [Fact]
    public void A_party_calls_its_hero_out_of_the_village()
    {
        using Valley valley = new();
        RoguelikeNetworkManager.Ready.Port = FreePort.Next();
        Valley.Run.OpenHome();
        Valley.Run.StartCoop(host: true);
        Valley.Pass(2);
        Assert.Equal(RunState.Playing, Valley.Run.State);
    }

    [Fact]
    public void A_player_who_waits_at_home_stays_there_when_no_host_answers()
    {
        using Valley valley = new();
        Valley.Run.OpenHome();
        Valley.Run.HandleHostLost();
        Valley.Pass(2);
        Assert.Equal((RunState.Home, "Couldn't reach the host"), (Valley.Run.State, Valley.Run.CoopStatus));
    }

    [Theory]
    [InlineData("kinzhal_edge", "Each pick makes it stronger.")]
    [InlineData("whirlwind", "Each upgrade: +1 stack: the turning cut comes round sooner; shorter cooldown.")]
    public void The_trial_page_explains_what_further_copies_of_a_boon_do(string boon, string told)
    {
        using Valley valley = new();
        var trials = Find.First<RoguelikeHUD>()!.Trials;
        trials.OpenTrials(true);
        trials.Inspect(boon);
        Assert.Contains(trials.Root.Owner.GetAllInChildren<Label>(), label => label.Text.Contains(told, StringComparison.Ordinal));
    }

    /// <summary>With only a keyboard or only a gamepad, a player must get into each menu, to each of its controls, and out again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Keys_alone_and_a_pad_alone_serve_the_menus(bool pad)
    {
        using AccountService service = new();
        using Valley valley = new();
        var (press, leave) = pad ? (GamepadMap.A, GamepadMap.B) : (Key.Return, Key.Escape);
        var hud = Find.First<RoguelikeHUD>()!;
        hud.Trials.OpenPvp();
        Valley.Pass(40);
        Step(Vector2.UnitY);
        Assert.True(RoguelikeHUD.SelectionActive);
        Assert.NotEqual("Back", Focus.Selected!.Name);
        Valley.Tap(leave);
        Assert.Equal((RunState.Title, false), (Valley.Run.State, TrialPanel.IsOpen));

        Valley.Run.StartRun();
        Valley.Run.Pause();
        Valley.Pass(40);
        Step(-Vector2.UnitY);
        Valley.Tap(press);
        Assert.Equal(RunState.Playing, Valley.Run.State);
        Valley.Run.Pause();
        Valley.Pass(40);
        var before = GraphicsSetting.Choice;
        // The first step selects the first row.
        for (var i = 0; i < 3; i++) Step(-Vector2.UnitY);
        Valley.Tap(press);
        Assert.Equal(RunState.Paused, Valley.Run.State);
        Assert.NotEqual(before, GraphicsSetting.Choice);
        GraphicsSetting.Choice = before;
        Valley.Tap(leave);
        Assert.Equal(RunState.Playing, Valley.Run.State);
        Valley.Run.Pause();
        Valley.Pass(2);
        for (var i = 0; i < 2; i++) Step(-Vector2.UnitY);
        // A press right after the pause still belongs to the fight.
        Valley.Tap(press);
        Valley.Tap(Key.Q);
        Assert.Equal(RunState.Paused, Valley.Run.State);
        Valley.Pass(30);
        Valley.Tap(press);
        Valley.Pass(2);
        Assert.Equal(RunState.Title, Valley.Run.State);

        // The account dialog covers the title, whose buttons are still there.
        Valley.Pass(40);
        Focus.Selected = Button.All.First(static button => button.Name == "AccountEntry");
        Valley.Tap(press);
        Valley.Pass(5);
        for (var i = 0; i < 5; i++)
        {
            Step(Vector2.UnitY);
            Assert.True(MenuFocus.IsIn(Find.First<RoguelikeAccountDialog>()!.Get<Box>()!));
        }
        // Escape closes the dialog at once, even while the player writes.
        if (!pad) Valley.Tap(Key.Tab);
        Valley.Tap(leave);
        Assert.Equal((RunState.Title, false), (Valley.Run.State, RoguelikeAccountDialog.AnyOpen));

        void Step(Vector2 way)
        {
            if (!pad) Valley.Tap(way.Y > 0 ? Key.Up : Key.Down);
            else
            {
                Input.SetAxis("Ulmar DPad Y", way.Y);
                Game.Step();
                Input.SetAxis("Ulmar DPad Y", 0);
            }
            Game.Step();
        }
    }

    /// <summary>An account service that never answers. It makes the title show the button for accounts.</summary>
    private sealed class AccountService : IDisposable
    {
        public AccountService() => Name("http://127.0.0.1:1", "key");

        public void Dispose()
        {
            Name(null, null);
            foreach (var accounts in Find.All<RoguelikeAccountRuntime>()) accounts.Owner.DestroyNow();
        }

        private static void Name(string? url, string? key)
        {
            Platform.Current.SetVariable(SupabaseConfig.UrlVariable, url);
            Platform.Current.SetVariable(SupabaseConfig.KeyVariable, key);
        }
    }
}
