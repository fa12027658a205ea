using Application.Commands;
using Application.Game.Lobby;
using Application.Game.Scenes;
using Application.Match.Status;
using Application.Queries;
using Battlefield.Campaign;
using Battlefield.Network;

namespace Battlefield.Lobby;

/// <summary>
/// Leads a player from a challenge into a match and out of it again. It does one thing at a time and ignores requests meanwhile. The
/// outcome of an action is shown until the session has something to say, or until the next action.
/// </summary>
/// <remarks>An error is shown to the player and then thrown, so that the caller can log it.</remarks>
public sealed partial class LobbyPresenter : IDisposable
{
    public const string Taunt = "Face me if you dare";

    /// <summary>
    /// The player's own machine is asked by this address, since it may have challenges but doesn't receive its own announcements.
    /// </summary>
    private const string LocalAddress = "127.0.0.1";

    /// <summary>Number of looks at whether a machine whose address the player typed has answered, and the time between two.</summary>
    private const int AnswerLooks = 10;

    private static readonly TimeSpan AnswerInterval = TimeSpan.FromSeconds(.1);

    private readonly ICommandBus commands;
    private readonly IQueryBus queries;
    private readonly ILobbyView view;
    private readonly Func<TimeSpan, CancellationToken, Task> delay;
    private readonly IDisposable updates;
    private readonly CancellationTokenSource lifetime = new();
    private LobbyState state;
    private IQueryBus? match;
    private CancellationToken matchLifetime;

    /// <param name="arena">The scene in which players meet.</param>
    /// <param name="delay">Waits for a time; if left out, real time passes.</param>
    public LobbyPresenter(
        ICommandBus commands, IQueryBus queries, IChallengeBrowserReadModelUpdates updates, ILobbyView view, string arena,
        Func<TimeSpan, CancellationToken, Task>? delay = null)
    {
        (this.commands, this.queries, this.view, this.delay) = (commands, queries, view, delay ?? Task.Delay);
        state = new(arena, new(false, "", null, false, "", false, null));
        this.updates = updates.Subscribe(Take);
    }

    /// <summary>The name that the player has chosen for himself.</summary>
    public string Name { get; set; } = "";

    private string HostName => string.IsNullOrWhiteSpace(Name) ? PlayerName.DefaultName : Name.Trim();

    private bool HasFourSeats => PvPArenaCatalog.IsFourSlot(state.Arena);

    /// <summary>Reads the state of the session and shows it.</summary>
    public Task SynchronizeAsync() => SynchronizeAsync(lifetime.Token);

    public Task RefreshAsync() => Do(
        "Refreshing challenges...", "Challenge list refreshed.", token => SendAsync(new RefreshChallengesCommand(LocalAddress), token));

    public Task AcceptAsync(long challenge) => Do("Joining challenge...", "", token => SendAsync(new JoinChallengeCommand(challenge), token));

    /// <summary>Accepts a challenge at an address, for players who know it but can't find it by a search.</summary>
    public Task AcceptAtAsync(string address) => Do(
        "Joining challenge...", "", async token =>
        {
            // Many keyboards have a comma where the number pad's dot is.
            address = address.Trim().Replace(',', '.');
            if (address.Length == 0) return CommandResult.Failure(CommandResultCode.Invalid, "A direct address is required.");
            // The machine at that address may also say that its player waits in another arena.
            await commands.DispatchAsync(new RefreshChallengesCommand(address), token);
            for (var looks = 0; looks < AnswerLooks; looks++)
            {
                await delay(AnswerInterval, token);
                var session = await queries.QueryAsync(new GetChallengeBrowserQuery(), token);
                if (session.Challenges.Any(challenge => $"{challenge.Address}:".StartsWith($"{address}:", StringComparison.Ordinal))) break;
            }
            return await SendAsync(new JoinDirectChallengeCommand(address, NetworkJoinIntent.Ordinary), token);
        });

    public Task ReconnectAsync() => Do(
        "Reconnecting...", "",
        token => SendAsync(new JoinDirectChallengeCommand(state.Session.ReconnectAddress, NetworkJoinIntent.Reconnect), token));

    public Task SeatBotAsync(int seat) => Do("Adding bot...", "Bot added.", token => SendAsync(new ReserveBotSlotCommand(seat), token));

    public Task RemoveBotAsync(int seat) => Do("Removing bot...", "Bot removed.", token => SendAsync(new ReleaseBotSlotCommand(seat), token));

    public Task StartPracticeAsync() => Do(
        "Starting practice match...", "Practice match started.", token => SendAsync(new StartBotMatchCommand(), token));

    public Task GoToNextArenaAsync() => Do("Loading arena...", "", _ => GoAsync(PvPArenaCatalog.Next(state.Arena)));

    /// <summary>
    /// Leads to the map, even while an action runs, which then ends with this screen. If the map can't be opened, the lobby still
    /// works.
    /// </summary>
    public async Task GoToMapAsync()
    {
        var gone = await GoAsync(CampaignScenes.Map);
        if (!gone.IsSuccess) ShowMessage(Reason(gone), failed: true);
    }

    /// <summary>Shows the state of a match for as long as it lasts.</summary>
    public void Follow(IQueryBus match, CancellationToken lifetime)
    {
        (this.match, matchLifetime) = (match, lifetime);
        state = state with { Match = null };
    }

    /// <summary>Reads the state of the match and shows it.</summary>
    public async Task RefreshMatchAsync()
    {
        if (match is not { } asked || matchLifetime.IsCancellationRequested) return;
        var status = await asked.QueryAsync(new GetMatchStatusPresentationQuery(), matchLifetime);
        if (asked == match && !matchLifetime.IsCancellationRequested) Show(state with { Match = status });
    }

    public void Dispose()
    {
        if (lifetime.IsCancellationRequested) return;
        lifetime.Cancel();
        updates.Dispose();
    }

    private static string TauntOrDefault(string taunt) => string.IsNullOrWhiteSpace(taunt) ? Taunt : taunt.Trim();

    private static string Reason(CommandResult failure) =>
        string.IsNullOrWhiteSpace(failure.Message) ? $"Operation failed ({failure.Code})." : failure.Message;

    private async Task Do(string pending, string done, Func<CancellationToken, Task<CommandResult>> work)
    {
        if (state.IsBusy || lifetime.IsCancellationRequested) return;
        Show(state with { IsBusy = true, HasFailed = false, Message = pending });
        var (message, failed) = ("", false);
        try
        {
            var result = await work(lifetime.Token);
            failed = !result.IsSuccess && result.Code != CommandResultCode.Cancelled;
            message = failed ? Reason(result) : result.IsSuccess ? done : "";
        }
        catch (OperationCanceledException)
        {
            // The player went on to something else.
        }
        catch (Exception error)
        {
            (message, failed) = (error.Message, true);
            throw;
        }
        finally
        {
            Show(state with { IsBusy = false, HasFailed = failed, Message = message });
        }
    }

    /// <summary>Sends a command and, if it succeeds, shows what it changed.</summary>
    private async Task<CommandResult> SendAsync<TCommand>(TCommand command, CancellationToken token)
        where TCommand : ICommand
    {
        var result = await commands.DispatchAsync(command, token);
        if (result.IsSuccess) await SynchronizeAsync(token);
        return result;
    }

    private async Task SynchronizeAsync(CancellationToken token) => Take(await queries.QueryAsync(new GetChallengeBrowserQuery(), token));

    private Task<CommandResult> GoAsync(string scene) => commands.DispatchAsync(new NavigateSceneCommand(SceneRoute.Named(scene))).AsTask();

    private void Take(ChallengeBrowserReadModel session)
    {
        if (session.SessionActive && !state.Session.SessionActive) hasGivenUp = false;
        var next = state with { Session = session, Match = matchLifetime.IsCancellationRequested ? null : state.Match };
        // Each action changes the session, which reports that a frame later. An outcome that ended with such a report couldn't be read.
        var isAboutAction = state.IsBusy || state.Message != state.Session.Status;
        if (isAboutAction && string.IsNullOrWhiteSpace(session.Status)) Show(next);
        else Show(next with { HasFailed = false, Message = session.Status });
    }

    private void ShowMessage(string words, bool failed = false) => Show(state with { Message = words, HasFailed = failed });

    private void Show(LobbyState next)
    {
        state = next;
        if (!lifetime.IsCancellationRequested) view.Show(next);
    }
}
