using System.Text.Json;
using Application.Accounts;
using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>
/// Stores the results of battles until the service has taken them, even while the program is closed. They are sent one at a time and in
/// order; a result that is refused for good is removed.
/// </summary>
public sealed class LocalPveRankingOutbox : Component
{
    private const string StorageKey = "ranked.pending-pve.v1";
    private const float RetrySeconds = 30;

    private readonly SupabaseLocalPveBackend backend = new(SupabaseConfig.Url, SupabaseConfig.AnonKey);
    private AccountRuntimeBootstrap accounts = null!;
    private Store store = new();
    private double retryAt;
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
            await FinishAsync(next, session);
            Remove(next);
            Log.Info("Ranked PvE result uploaded.");
            // A result that the service has taken also counts on the plain leaderboard, under the player's name there.
            await accounts.Boards.SubmitResultAsync(new(
                MatchSessionId.Parse(Guid.Parse(next.run).ToString("N")), session.Subject, LeaderboardMode.Pve, next.won, next.waves,
                PvPMatchClassification.Ranked));
        }
        catch (RankedServiceException refusal) when (refusal.IsFinal)
        {
            Remove(next);
            Log.Warning($"Ranked PvE result refused: {refusal.Message}");
        }
        catch (Exception)
        {
            retryAt = Clock.RealNow + RetrySeconds;
            Log.Warning("Ranked PvE result retained for retry.");
        }
        finally
        {
            busy = false;
        }
    }

    private async Task FinishAsync(Pending result, AccountSession session)
    {
        try
        {
            await backend.FinishAsync(result.run, result.waves, result.won, session);
        }
        catch (RankedServiceException refusal) when (refusal.IsRepeated)
        {
            // The service already had this result from an earlier try.
        }
    }

    private void Remove(Pending item) => Change(() => store.items.RemoveAll(other => other.run == item.run));

    private void Read()
    {
        try
        {
            store = Json.Read<Store>(Preferences.GetString(StorageKey, "{}")) ?? new();
            // A result without a valid id can never be sent, and would hold up all others.
            store.items.RemoveAll(static item => !Guid.TryParse(item?.run, out _));
        }
        catch (JsonException)
        {
            Log.Warning("The ranked results that were to be sent can't be read.");
        }
    }

    /// <summary>Reads the stored results again, changes them and stores them, since another window of the game may have added its own.</summary>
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
