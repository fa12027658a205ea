using Application.Commands;
using Application.Game.Lobby;
using Application.Game.Scenes;
using Application.Match.Bots;
using Application.Match.Status;
using Application.Queries;
using Battlefield.Campaign;
using Battlefield.Network;

namespace Battlefield.Lobby;

/// <summary>
/// Leads a player from a challenge into a match and out of it again. It does one thing at a time: what is asked for meanwhile is ignored.
/// What came of it is said until the session has news.
/// </summary>
/// <remarks>An error is shown to the player, and thrown for whoever keeps the log.</remarks>
public sealed partial class LobbyPresenter : IDisposable
{
    public const string Taunt = "Face me if you dare";

    /// <summary>Others may play on the same machine, which doesn't make itself known to itself.</summary>
    private const string ThisMachine = "127.0.0.1";

    private static readonly TimeSpan FarAnswer = TimeSpan.FromSeconds(1);

    private readonly ICommandBus commands;
    private readonly IQueryBus queries;
    private readonly ILobbyView view;
    private readonly Func<TimeSpan, CancellationToken, Task> rest;
    private readonly IDisposable updates;
    private readonly CancellationTokenSource lifetime = new();
    private LobbyState state;
    private IQueryBus? match;
    private CancellationToken matchLifetime;

    /// <param name="arena">The scene in which players meet.</param>
    /// <param name="rest">Lets time pass; left out, it is the real one.</param>
    public LobbyPresenter(
        ICommandBus commands, IQueryBus queries, IChallengeBrowserReadModelUpdates updates, ILobbyView view, string arena,
        Func<TimeSpan, CancellationToken, Task>? rest = null)
    {
        (this.commands, this.queries, this.view, this.rest) = (commands, queries, view, rest ?? Task.Delay);
        state = new(arena, new(false, "", null, false, "", false, null));
        this.updates = updates.Subscribe(Take);
    }

    /// <summary>What the player calls himself.</summary>
    public string Name { get; set; } = "";

    private string HostName => string.IsNullOrWhiteSpace(Name) ? PlayerName.Nameless : Name.Trim();

    private bool HasFourSeats => PvPArenaCatalog.IsFourSlot(state.Arena);

    /// <summary>Shows how the session stands.</summary>
    public Task SynchronizeAsync() => SynchronizeAsync(lifetime.Token);

    public Task RefreshAsync() => Do(
        "Refreshing challenges...", "Challenge list refreshed.", token => SendAsync(new RefreshChallengesCommand(ThisMachine), token));

    public Task AcceptAsync(long challenge) => Do("Joining challenge...", "", token => SendAsync(new JoinChallengeCommand(challenge), token));

    /// <summary>For whoever knows where somebody waits whom no search finds.</summary>
    public Task AcceptAtAsync(string address) => Do(
        "Joining challenge...", "", async token =>
        {
            // Who answers there may also say in which arena he waits.
            await commands.DispatchAsync(new RefreshChallengesCommand(address.Trim()), token);
            await rest(FarAnswer, token);
            return await SendAsync(new JoinDirectChallengeCommand(address.Trim(), NetworkJoinIntent.Ordinary), token);
        });

    public Task ReconnectAsync() => Do(
        "Reconnecting...", "",
        token => SendAsync(new JoinDirectChallengeCommand(state.Session.ReconnectAddress, NetworkJoinIntent.Reconnect), token));

    /// <summary>Gives a free seat to a bot, or another level to the one who has it.</summary>
    public Task SeatBotAsync(int seat, BotLevel level = BotLevel.Fair) => Do(
        "Adding bot...", "Bot added.", token => SendAsync(new ReserveBotSlotCommand(seat, level), token));

    public Task RemoveBotAsync(int seat) => Do("Removing bot...", "Bot removed.", token => SendAsync(new ReleaseBotSlotCommand(seat), token));

    public Task StartPracticeAsync() => Do(
        "Starting practice match...", "Practice match started.", token => SendAsync(new StartBotMatchCommand(), token));

    public Task GoToNextArenaAsync() => Do("Loading arena...", "", _ => GoAsync(PvPArenaCatalog.Next(state.Arena)));

    /// <summary>Goes whatever is under way, which ends with this screen. Where the way is barred, everything here works on.</summary>
    public async Task GoToMapAsync()
    {
        var gone = await GoAsync(CampaignScenes.Map);
        if (!gone.IsSuccess) Say(Reason(gone), failed: true);
    }

    /// <summary>Tells how a match stands, for as long as it lasts.</summary>
    public void Follow(IQueryBus match, CancellationToken lifetime)
    {
        (this.match, matchLifetime) = (match, lifetime);
        state = state with { Match = null };
    }

    /// <summary>Asks the match how it stands.</summary>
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

    private static string Worded(string taunt) => string.IsNullOrWhiteSpace(taunt) ? Taunt : taunt.Trim();

    private static string Reason(CommandResult failure) =>
        string.IsNullOrWhiteSpace(failure.Message) ? $"Operation failed ({failure.Code})." : failure.Message;

    private async Task Do(string pending, string done, Func<CancellationToken, Task<CommandResult>> work)
    {
        if (state.IsBusy || lifetime.IsCancellationRequested) return;
        Show(state with { IsBusy = true, HasFailed = false, Said = pending });
        var (said, failed) = ("", false);
        try
        {
            var result = await work(lifetime.Token);
            failed = !result.IsSuccess && result.Code != CommandResultCode.Cancelled;
            said = failed ? Reason(result) : result.IsSuccess ? done : "";
        }
        catch (OperationCanceledException)
        {
            // The player went on to something else.
        }
        catch (Exception error)
        {
            (said, failed) = (error.Message, true);
            throw;
        }
        finally
        {
            Show(state with { IsBusy = false, HasFailed = failed, Said = said });
        }
    }

    /// <summary>Gives a command and shows what it changed.</summary>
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
        // What the player waits for is told on, unless there is news.
        if (state.IsBusy && string.IsNullOrWhiteSpace(session.Status)) Show(next);
        else Show(next with { HasFailed = false, Said = session.Status });
    }

    private void Say(string words, bool failed = false) => Show(state with { Said = words, HasFailed = failed });

    private void Show(LobbyState next)
    {
        state = next;
        if (!lifetime.IsCancellationRequested) view.Show(next);
    }
}
