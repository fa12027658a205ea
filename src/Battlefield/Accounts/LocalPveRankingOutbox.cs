using System.Text.Json;
using Application.Leaderboards;
using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>
/// Keeps the results of battles until the service has taken them, also while the program is closed. They go out one at a time, in
/// their order; one that is turned down for good makes way for the next.
/// </summary>
public sealed class LocalPveRankingOutbox : Component
{
    private const string StorageKey = "ranked.pending-pve.v1";
    private const float Patience = 30;

    private readonly SupabaseLocalPveBackend backend = new(SupabaseConfig.Url, SupabaseConfig.AnonKey);
    private AccountRuntimeBootstrap accounts = null!;
    private Store store = new();
    private float retryAt;
    private bool busy;

    public void Enqueue(string run, string player, int waves, bool won)
    {
        if (store.items.Exists(pending => pending.run == run)) return;
        Change(() => store.items.Add(new() { run = run, player = player, waves = waves, won = won }));
        retryAt = 0;
    }

    protected override void OnCreate()
    {
        accounts = Get<AccountRuntimeBootstrap>()!;
        Read();
    }

    protected override void OnUpdate()
    {
        if (!busy && store.items.Count > 0 && Clock.RealNow >= retryAt) _ = UploadAsync();
    }

    private async Task UploadAsync()
    {
        // Results of other players wait until they sign in again.
        if (!accounts.TryGetSession(out var session) || store.items.Find(item => item.player == session.Subject.ToString()) is not { } next) return;
        busy = true;
        try
        {
            await backend.FinishAsync(next.run, next.waves, next.won, session);
            Remove(next);
            Log.Info("Ranked PvE result uploaded.");
            await ClaimAsync(next, session.Subject);
        }
        catch (RankedServiceException refusal) when (refusal.IsFinal)
        {
            Remove(next);
            Log.Warning($"Ranked PvE result refused: {refusal.Message}");
        }
        catch (Exception)
        {
            retryAt = Clock.RealNow + Patience;
            Log.Warning("Ranked PvE result retained for retry.");
        }
        finally
        {
            busy = false;
        }
    }

    /// <summary>What the service has taken counts on the plain leaderboard too, under the player's name there.</summary>
    private async Task ClaimAsync(Pending result, PlayerId player)
    {
        AuthoritativeMatchResult claim = new(
            MatchSessionId.Parse(Guid.Parse(result.run).ToString("N")), player, LeaderboardMode.Pve, result.won, result.waves,
            PvPMatchClassification.Ranked);
        var answer = await accounts.Boards.Commands.DispatchAsync(new SubmitLeaderboardResultCommand(claim));
        if (!answer.IsSuccess) Log.Warning("The result isn't on the leaderboard.");
    }

    private void Remove(Pending item) => Change(() => store.items.RemoveAll(other => other.run == item.run));

    private void Read()
    {
        try
        {
            store = Json.Read<Store>(Preferences.GetString(StorageKey, "{}")) ?? new();
            // One that nobody can send would hold up all others.
            store.items.RemoveAll(static item => !Guid.TryParse(item?.run, out _));
        }
        catch (JsonException)
        {
            Log.Warning("The ranked results that were to be sent can't be read.");
        }
    }

    /// <summary>Changes what lies there by now: another window of the game has results to send as well.</summary>
    private void Change(Action change)
    {
        Preferences.Refresh();
        Read();
        change();
        Preferences.SetString(StorageKey, Json.Write(store));
        Preferences.Save();
    }

    private sealed class Store
    {
        public List<Pending> items { get; set => field = value ?? []; } = [];
    }

    private sealed class Pending
    {
        public string run = "", player = "";
        public int waves;
        public bool won;
    }
}
