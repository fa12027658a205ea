using Application;
using Application.Commands;
using Application.Game.Lobby;
using Battlefield.Match.Shell;

namespace Harness.Match;

/// <summary>
/// Finds a match with the commands that a player gives in the lobby, and logs what the lobby says. "-challenge TITLE" opens a
/// challenge. "-accept" returns to the match that was lost last, or accepts the first challenge that is found. Programs with the same
/// "-discoveryPort NUMBER" find only each other.
/// </summary>
public sealed class Challenger : Component
{
    /// <summary>Real seconds between two looks at the lobby, and until all servers nearby have answered.</summary>
    private const float Interval = .5f, AnswerSeconds = 2;

    private LocalGameRuntime game = null!;
    private string? title, lastText;
    private float searchSeconds;
    private double nextLookAt;
    private bool isWaiting, isSearching, hasTried;

    public static void TryLaunch()
    {
        LaunchOptions told = new(Platform.Current.Arguments);
        var title = told.After("-challenge");
        if (title is null && !told.Has("-accept")) return;
        Game.Lasting.Add("Challenger").Add<Challenger>().title = title;
    }

    protected override void OnStart() => game = LocalGameComposition.CreateLobby();

    protected override void OnUpdate()
    {
        // No server can answer in the long frame that loads the title, so a frame counts only up to a limit.
        if (isSearching) searchSeconds += MathF.Min(Clock.RealDelta, Interval);
        if (isWaiting || Clock.RealNow < nextLookAt) return;
        nextLookAt = Clock.RealNow + Interval;
        Look();
    }

    protected override void OnDestroy() => game.Dispose();

    private async void Look()
    {
        isWaiting = true;
        try
        {
            var lobby = await game.Queries.QueryAsync(new GetChallengeBrowserQuery());
            Say(lobby.Status);
            if (hasTried || lobby.SessionActive) return;
            if (title is null && lobby.CanReconnect)
                hasTried = await Give(new JoinDirectChallengeCommand(lobby.ReconnectAddress, NetworkJoinIntent.Reconnect));
            else if (!isSearching) isSearching = await Give(new RefreshChallengesCommand(""));
            else if (title is not null) await Open(lobby, title);
            else if (lobby.Challenges is [var first, ..]) hasTried = await Give(new JoinChallengeCommand(first.Id));
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
        finally
        {
            isWaiting = false;
        }
    }

    /// <summary>Opens a challenge on a server that has room, or asks for one that can make room.</summary>
    private async Task Open(ChallengeBrowserReadModel lobby, string challengeTitle)
    {
        if (searchSeconds < AnswerSeconds) return;
        if (lobby.WorkerAvailable) hasTried = await Give(new IssueChallengeCommand(challengeTitle, GameChallengeFormat.OneVsOne));
        else await Give(new RequestChallengeCapacityCommand(""));
    }

    private async Task<bool> Give<TCommand>(TCommand command)
        where TCommand : ICommand
    {
        var result = await game.Commands.DispatchAsync(command);
        Say(result.IsSuccess ? command.GetType().Name : result.Message);
        return result.IsSuccess;
    }

    private void Say(string text)
    {
        if (text != lastText && text.Length > 0) Log.Info($"[Lobby] {text}");
        lastText = text;
    }
}
