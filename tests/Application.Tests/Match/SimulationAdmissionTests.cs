using Application.Commands;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Status;
using Application.Tests.Support;
using SharedKernel.Identifiers;

namespace Application.Tests.Match;

public class SimulationAdmissionTests : IMatchCommandAdmissionPort
{
    private static readonly CommandResult Stopped =
        CommandResult.Failure(CommandResultCode.Unavailable, "The match simulation is not running.");

    private readonly List<PlayerId> asked = [];

    public static TheoryData<MatchAuthorityMode, ICommand, bool, string, int> Cases => new()
    {
        { MatchAuthorityMode.Offline, new RecallWarriorsCommand(), false, "passed", 0 },
        { MatchAuthorityMode.Host, new RecallWarriorsCommand(), false, "An assigned match player is required.", 0 },
        { MatchAuthorityMode.Host, new RecallWarriorsCommand(), true, "The match simulation is not running.", 1 },
        { MatchAuthorityMode.Host, new SelectDeploymentDestinationCommand(default), true, "passed", 0 },
        { MatchAuthorityMode.Host, new CompleteMatchCommand(true), false, "passed", 0 },
    };

    [Theory]
    [MemberData(nameof(Cases), DisableDiscoveryEnumeration = true)]
    public async Task A_host_admits_only_players_with_a_part_in_a_running_simulation(
        MatchAuthorityMode mode, ICommand command, bool played, string message, int questions)
    {
        var context = Contexts.Of(CommandScope.Match, played ? CommandAuthority.Player : CommandAuthority.System);

        var result = await new MatchSimulationAdmissionMiddleware(mode, this).InvokeAsync(
            command, context, (_, _, _) => new(CommandResult.Success("passed")), default);

        Assert.Equal(message, result.Message);
        Assert.Equal(questions, asked.Count);
    }

    [Theory]
    [InlineData(MatchAuthorityMode.PureClient)]
    [InlineData(default(MatchAuthorityMode))]
    public void Only_a_host_can_check_admission_to_its_simulation(MatchAuthorityMode mode) =>
        Assert.Throws<ArgumentOutOfRangeException>(
            "authorityMode", () => new MatchSimulationAdmissionMiddleware(mode, this));

    public CommandResult Authorize(PlayerId actor)
    {
        asked.Add(actor);
        return Stopped;
    }
}
