using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;
using Application.Match.Rewards;

namespace Harness.Match;

/// <summary>Lets a bot play a match frame by frame, counts the orders that were carried out, and reports once when the match is over.</summary>
public sealed class MatchHarnessRunner
{
    /// <summary>Game seconds between two decisions.</summary>
    public const double BotTickIntervalSeconds = .5;

    private readonly MatchHarnessConfig config;
    private readonly ICommandBus commands;
    private readonly IHarnessBotPolicy bot;
    private readonly IHarnessReportPort reports;
    private readonly HarnessActionCounts actions = new();
    private double botIsDue = BotTickIntervalSeconds;
    private int issued;

    public MatchHarnessRunner(MatchHarnessConfig config, ICommandBus commands, IHarnessBotPolicy bot, IHarnessReportPort reports)
    {
        if (MatchHarnessConfigPolicy.Validate(config, false) is { IsValid: false } fault)
            throw new ArgumentException(fault.Message, nameof(config));
        ArgumentNullException.ThrowIfNull(commands);
        ArgumentNullException.ThrowIfNull(bot);
        ArgumentNullException.ThrowIfNull(reports);
        (this.config, this.commands, this.bot, this.reports) = (config, commands, bot, reports);
    }

    public bool IsFinished { get; private set; }

    /// <summary>Plays one frame, and returns the report if the run ends with it. Each call must finish before another begins.</summary>
    /// <param name="look">Returns the state of the match for the bot. Called only when the bot decides.</param>
    public async ValueTask<MatchHarnessReport?> TickAsync(
        HarnessFrame frame, Func<HarnessBotSnapshot> look, CancellationToken cancellation = default)
    {
        if (IsFinished) return null;
        if (HarnessTerminationPolicy.Evaluate(config, frame) is { Finished: true } verdict) return Finish(verdict, frame);
        if (frame.SimSeconds < botIsDue) return null;
        botIsDue = frame.SimSeconds + BotTickIntervalSeconds;
        foreach (var command in bot.Decide(look()))
        {
            if (!(await DispatchAsync(command, cancellation)).IsSuccess) continue;
            issued++;
            actions.Count(command);
        }
        return null;
    }

    /// <summary>Ends the run and reports it. The run counts as finished even if that fails, so no report is written twice.</summary>
    private MatchHarnessReport Finish(HarnessTerminationDecision verdict, HarnessFrame frame)
    {
        IsFinished = true;
        MatchHarnessReport report = new(verdict.Outcome, verdict.Reason, config)
        {
            RealSeconds = frame.RealSeconds, SimSeconds = frame.SimSeconds, IssuedActions = issued,
            Telemetry = frame.Telemetry.Copy(), Actions = actions.Copy(),
            Notes = config.HasLimit ? [] : ["unbounded run explicitly enabled"],
        };
        reports.Write(report);
        return report;
    }

    /// <summary>Sends an order by its own type, since the bus finds its handler by that.</summary>
    private ValueTask<CommandResult> DispatchAsync(ICommand command, CancellationToken cancellation) => command switch
    {
        ApplyHarnessProgressionCommand one => commands.DispatchAsync(one, cancellation),
        ApplyPlayerProgressionCommand one => commands.DispatchAsync(one, cancellation),
        SelectDeploymentDestinationCommand one => commands.DispatchAsync(one, cancellation),
        SpawnWarriorsCommand one => commands.DispatchAsync(one, cancellation),
        ActivateBuffCommand one => commands.DispatchAsync(one, cancellation),
        ActivateAbilityCommand one => commands.DispatchAsync(one, cancellation),
        RecallWarriorsCommand one => commands.DispatchAsync(one, cancellation),
        RequestRewardOfferCommand one => commands.DispatchAsync(one, cancellation),
        SelectRewardCommand one => commands.DispatchAsync(one, cancellation),
        _ => new(CommandResult.Failure(CommandResultCode.Invalid, "Harness bot returned an unsupported command.")),
    };
}
