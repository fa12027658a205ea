using Application.Abilities;
using Application.Accounts;
using Application.Commands;
using Application.Game;
using Application.Game.Lobby;
using Application.Game.Progression;
using Application.Game.Scenes;
using Application.Match;
using Application.Match.Debugging;
using Application.Match.Forces;
using Application.Match.Rewards;
using Application.Match.Status;
using Application.Policies;
using Application.Tests.Support;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Application.Tests.Policies;

public class CommandPolicySetTests
{
    private static readonly string Longest = new('x', 255);
    private static readonly CatalogId Archer = CatalogId.Parse("unit.archer");

    public static TheoryData<ICommand, bool> GameCommands => new()
    {
        { new NavigateSceneCommand(SceneRoute.Upgrades), true },
        { new NavigateSceneCommand(default), false },
        { new PurchaseProgressionUpgradeCommand(default), false },
        { new IssueChallengeCommand(Longest, GameChallengeFormat.OneVsOne), true },
        { new IssueChallengeCommand(Longest + "x", GameChallengeFormat.OneVsOne), false },
        { new IssueChallengeCommand("", default), false },
        { new IssueChallengeCommand(null!, GameChallengeFormat.AuthoredSlots), true },
        { new ReserveBotSlotCommand(0), false },
        { new RefreshChallengesCommand(null!), true },
        { new JoinChallengeCommand(0), false },
        { new JoinDirectChallengeCommand("  ", NetworkJoinIntent.Ordinary), false },
        { new JoinDirectChallengeCommand("10.0.0.7", (NetworkJoinIntent)2), false },
        { new JoinDirectChallengeCommand("10.0.0.7", NetworkJoinIntent.Reconnect), true },
    };

    public static TheoryData<ICommand, bool> MatchCommands => new()
    {
        { new SpawnWarriorsCommand(Archer, 0, default), false },
        { new SpawnWarriorsCommand(Archer, 1, default), true },
        { new SpawnWarriorsCommand(Archer, 20, default), true },
        { new SpawnWarriorsCommand(Archer, 21, default), false },
        { new SpawnWarriorsCommand(default, 1, default), false },
        { new SelectDeploymentDestinationCommand(default), false },
        { new RequestRewardOfferCommand(default), false },
        { new SelectRewardCommand(new(3), -1), false },
        { new ActivateAbilityCommand(Archer, new GroundTargetPoint(0, double.NaN, 0)), false },
        { new ActivateAbilityCommand(Archer, default), true },
    };

    [Theory]
    [MemberData(nameof(GameCommands), DisableDiscoveryEnumeration = true)]
    public void Game_commands_with_invalid_values_are_refused(ICommand command, bool valid) =>
        AssertValidity(GameCommandPolicies.Create(), command, valid, "Command values are invalid.");

    [Theory]
    [MemberData(nameof(MatchCommands), DisableDiscoveryEnumeration = true)]
    public void Match_commands_with_invalid_values_are_refused(ICommand command, bool valid) =>
        AssertValidity(MatchCommandPolicies.Create(), command, valid, "Command values are invalid.");

    [Fact]
    public void Debug_and_account_commands_with_invalid_values_are_refused()
    {
        var debug = DebugMatchCommandPolicies.Create();
        AssertValidity(debug, new AddMatchResourcesDebugCommand(0), false, "Debug command values are invalid.");
        AssertValidity(debug, new AddMatchResourcesDebugCommand(1), true, "");
        var accounts = AccountCommandPolicies.Create();
        AssertValidity(accounts, new SignInAccountCommand("a@b", " "), false, "Email and password are required.");
        AssertValidity(accounts, new SignUpAccountCommand(null!, "secret"), false, "Email and password are required.");
        AssertValidity(accounts, new SignInAccountCommand("a@b", "secret"), true, "");
    }

    [Theory]
    [InlineData(CommandAuthority.Player, true, false, false)]
    [InlineData(CommandAuthority.System, false, true, false)]
    [InlineData(CommandAuthority.Debug, false, false, true)]
    public void Each_authority_gives_its_own_commands_and_no_others(
        CommandAuthority authority, bool recalls, bool completes, bool heals)
    {
        var context = Contexts.Of(CommandScope.Match, authority);
        var match = MatchCommandPolicies.Create();
        var refusal = CommandResult.Failure(CommandResultCode.Forbidden, "Command authority is not permitted.");

        Assert.Equal(recalls ? CommandResult.Success() : refusal, match.Authorize(new RecallWarriorsCommand(), context));
        Assert.Equal(completes ? CommandResult.Success() : refusal, match.Authorize(new CompleteMatchCommand(true), context));
        Assert.Equal(
            heals ? CommandResult.Success() : CommandResult.Failure(CommandResultCode.Forbidden, "Debug authority is required."),
            DebugMatchCommandPolicies.Create().Authorize(new HealVillageDebugCommand(), context));
        Assert.Equal(
            recalls ? CommandResult.Success() : CommandResult.Failure(CommandResultCode.Forbidden, ""),
            AccountCommandPolicies.Create().Authorize(new SignOutAccountCommand(), context));
    }

    private static void AssertValidity(CommandPolicyRegistry policies, ICommand command, bool valid, string refusal) =>
        Assert.Equal(
            valid ? CommandResult.Success() : CommandResult.Failure(CommandResultCode.Invalid, refusal),
            policies.Validate(command, Contexts.Of(CommandScope.Game)));
}
