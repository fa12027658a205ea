using Application.Commands;
using Application.Game.Lobby;
using Application.Game.Scenes;
using Application.Game.Settings;

namespace Application.Tests.Game;

public class GameHandlerTests
{
    private static readonly CommandResult Stuck = CommandResult.Failure(CommandResultCode.Conflict, "Stuck.");

    private readonly List<string> calls = [];

    [Theory]
    [InlineData(false, true, "go Upgrades")]
    [InlineData(true, true, "leave, go Upgrades")]
    [InlineData(true, false, "leave")]
    public void A_scene_changes_after_the_session_is_left(bool active, bool leaves, string expected)
    {
        var network = new FakeNetwork(calls) { IsActive = active, LeaveResult = leaves ? CommandResult.Success() : Stuck };
        var result = new NavigateSceneHandler(network, new Scenes(calls)).Handle(new(SceneRoute.Upgrades), default);

        Assert.Equal(expected, string.Join(", ", calls));
        Assert.Equal(leaves ? CommandResult.Success() : Stuck, result);
    }

    [Fact]
    public void A_challenge_carries_its_hosts_name_where_the_session_can()
    {
        var command = new IssueChallengeCommand("Duel", GameChallengeFormat.OneVsOne);
        new IssueChallengeHandler(new FakeNetwork(calls) { IsActive = true }).Handle(command, default);
        new IssueChallengeHandler(new AbleNetwork(calls)).Handle(command, default);
        new CreateBotLobbyHandler(new AbleNetwork(calls)).Handle(new("Bots", "Aslan"), default);

        Assert.Equal(
            ["leave", "issue Duel OneVsOne", "issue Duel OneVsOne by Challenger", "issue Bots AuthoredSlots by Aslan"], calls);
    }

    [Fact]
    public void Unsupported_session_commands_fail_with_a_message()
    {
        var plain = new FakeNetwork(calls) { IsActive = true };
        var back = new JoinDirectChallengeCommand("host", NetworkJoinIntent.Reconnect);

        AssertUnsupported("reconnect intent", new JoinDirectChallengeHandler(plain).Handle(back, default));
        Assert.Equal(["leave"], calls);
        AssertUnsupported("bot lobbies", new StartBotMatchHandler(plain).Handle(new(), default));
        AssertUnsupported("host capacity intent", new RequestChallengeCapacityHandler(plain).Handle(new(""), default));
        AssertUnsupported("withdrawal intent", new WithdrawNetworkSessionHandler(plain).Handle(new(), default));
        Assert.Equal(["leave"], calls);
        new JoinDirectChallengeHandler(new AbleNetwork(calls)).Handle(back, default);
        Assert.Equal(["leave", "reconnect host"], calls);

        static void AssertUnsupported(string ability, CommandResult result) => Assert.Equal(
            CommandResult.Failure(CommandResultCode.Unavailable, $"The network session does not support {ability}."), result);
    }

    [Theory]
    [InlineData(false, false, 0)]
    [InlineData(true, false, 1)]
    [InlineData(false, true, 1)]
    public void Only_an_active_or_recoverable_session_is_left(bool active, bool canReconnect, int left)
    {
        var network = new FakeNetwork(calls) { IsActive = active, CanReconnect = canReconnect };
        Assert.True(new LeaveNetworkSessionHandler(network).Handle(new(), default).IsSuccess);
        Assert.Equal(left, calls.Count);
    }

    [Fact]
    public void Setting_the_sound_to_its_current_state_changes_nothing()
    {
        var handler = new SetAudioStateHandler(new Silence(calls));
        handler.Handle(new(Enabled: false), default);
        Assert.Empty(calls);
        handler.Handle(new(Enabled: true), default);
        Assert.Equal(["sound True"], calls);
    }

    [Fact]
    public void A_command_handler_names_its_missing_dependency() =>
        Assert.Throws<ArgumentNullException>("network", () => new NavigateSceneHandler(null!, new Scenes(calls)));

    private sealed class AbleNetwork(List<string> calls)
        : FakeNetwork(calls), IChallengeHostIdentityPort, IReconnectNetworkSessionPort
    {
        public CommandResult Issue(string title, string hostName, GameChallengeFormat format) =>
            Note($"issue {title} {format} by {hostName}");

        public CommandResult Reconnect(string address) => Note($"reconnect {address}");
    }

    private sealed class Scenes(List<string> calls) : ISceneNavigationPort
    {
        public CommandResult Navigate(SceneRoute route)
        {
            calls.Add($"go {route}");
            return CommandResult.Success();
        }

        public CommandResult RestartCurrentScene() => CommandResult.Success();
    }

    private sealed class Silence(List<string> calls) : IAudioSettingsPort
    {
        public bool IsEnabled => false;

        public CommandResult SetEnabled(bool enabled)
        {
            calls.Add($"sound {enabled}");
            return CommandResult.Success();
        }
    }
}
