using Application.Commands;
using Application.Game;
using Application.Game.Lobby;
using Application.Game.Scenes;
using Application.Scopes;
using Application.Transactions;
using Battlefield.Match.Shell;
using SharedKernel.Identifiers;

namespace Harness.Lobby;

/// <summary>Simulates other players' challenges, so that the lobby can be tried out alone.</summary>
public sealed class StandInSession
    : INetworkSessionPort, IChallengeHostCapacityPort, INetworkSessionWithdrawPort, IReconnectNetworkSessionPort, IBotLobbyPort,
        IChallengeBrowserReadModelUpdates
{
    private const int Seats = 2;

    private readonly List<Action<ChallengeBrowserReadModel>> observers = [];
    private readonly bool[] bots = new bool[Seats];
    private string status = "";
    private bool practises;

    /// <summary>All requests so far, in order.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>Results to return in place of carrying a request out, by its text in <see cref="Requests"/>.</summary>
    public Dictionary<string, CommandResult> Refusals { get; } = [];

    public List<ChallengeReadModel> Challenges { get; } =
        [new(1, "Face me if you dare", "192.0.2.14"), new(2, "Three towers before dusk", "192.0.2.31"), new(3, "", "192.0.2.8")];

    public bool HasRoom { get; set; } = true;

    public bool IsActive { get; private set; }

    public string LostMatch { get; set; } = "";

    /// <summary>Opens a game that knows only this session.</summary>
    /// <param name="navigation">Where the game changes its scenes; null for the scenes of this program.</param>
    public GameScope Open(ISceneNavigationPort? navigation = null) => new(new NetworkGameScopeDependencies(
        this,
        new ScopeCommandContextFactory(PlayerId.Parse("local-player"), CommandScope.Game, CommandAuthority.Player, new NewCorrelationIdSource()),
        new CompatibilityCommandUnitOfWork(),
        navigation ?? new EngineSceneNavigationPort(null, null, null)));

    public CommandResult Issue(string title, GameChallengeFormat format) =>
        Do($"issue {title}", () => (IsActive, practises, status) = (true, format == GameChallengeFormat.AuthoredSlots, "Connected."));

    public CommandResult Refresh(string directAddress) => Do("refresh", static () => { });

    public CommandResult RequestHostCapacity(string directAddress) => Do("make room", static () => { });

    public CommandResult Join(long challengeId) => Do($"join {challengeId}", Enter);

    public CommandResult JoinDirect(string address) => Do($"join {address}", Enter);

    public CommandResult Reconnect(string address) => Do($"return to {address}", Enter);

    public CommandResult Withdraw() => Do("give up", static () => { });

    public CommandResult Leave() => Do("leave", () =>
    {
        (IsActive, practises, status, LostMatch) = (false, false, "", "");
        Array.Clear(bots);
    });

    public CommandResult ReserveBotSlot(int slotIndex) => Do($"seat {slotIndex}", () => bots[slotIndex] = true);

    public CommandResult ReleaseBotSlot(int slotIndex) => Do($"free {slotIndex}", () => bots[slotIndex] = false);

    public CommandResult StartBotMatch() => Do("start", () => practises = false);

    public ChallengeBrowserReadModel Read() => new(
        IsActive, status, Challenges, !IsActive && LostMatch.Length > 0, LostMatch, HasRoom,
        practises ? new(true, true, bots[1], Enumerable.Range(0, Seats).Select(Seat)) : null);

    public IDisposable Subscribe(Action<ChallengeBrowserReadModel> observer)
    {
        observers.Add(observer);
        return new Subscription(() => observers.Remove(observer));
    }

    /// <summary>Sends the current state to all observers.</summary>
    public void Publish()
    {
        foreach (var observer in observers.ToArray()) observer(Read());
    }

    private void Enter() => (IsActive, status) = (true, "Connected.");

    private BotLobbySlotReadModel Seat(int index) =>
        new(index, $"seat {index}", index == 0 ? "local-player" : bots[index] ? "bot" : "", bots[index], index == 0 || bots[index]);

    private CommandResult Do(string request, Action action)
    {
        Requests.Add(request);
        if (Refusals.TryGetValue(request, out var refusal)) return refusal;
        action();
        return CommandResult.Success();
    }

    private sealed class Subscription(Action end) : IDisposable
    {
        public void Dispose() => end();
    }
}
