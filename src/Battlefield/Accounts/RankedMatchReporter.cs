using Domain.Match.Session;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>
/// Reports one match between players to the rankings: tickets tell it whose accounts play, and it tells the service who has won. An
/// error here costs the ranking, never the match.
/// </summary>
public sealed class RankedMatchReporter(SupabaseRankedMatchBackend backend, PvPMatchSession session)
{
    public const string KeyVariable = "ZEVRIN_SUPABASE_SERVICE_ROLE_KEY";

    private const int MaxAttempts = 3;

    private static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(1);

    private readonly HashSet<PlayerId> known = [];
    private readonly Dictionary<PlayerId, string> accounts = [];
    private string[] participants = [];
    private Task? registration;
    private bool isReported;

    /// <summary>Winner of a match that was over before all accounts were known.</summary>
    private int? earlyWinner;

    /// <summary>Takes the service's key from the environment, since only a trusted server may report. The key is never stored.</summary>
    public RankedMatchReporter(PvPMatchSession session)
        : this(new(SupabaseConfig.Url, SupabaseConfig.AnonKey, Platform.Current.GetVariable(KeyVariable)), session)
    {
    }

    /// <summary>Redeems a player's ticket, which proves whose account he plays for. Only his first ticket counts.</summary>
    public async void Enrol(PlayerId player, string ticket)
    {
        if (!backend.CanReport || ticket.Length == 0 || !known.Add(player)) return;
        try
        {
            accounts[player] = await backend.RedeemAsync(ticket, session.SessionId, player);
            Begin();
        }
        catch (Exception)
        {
            Log.Warning("PvP enrollment unavailable; this participant will not be ranked.");
        }
    }

    /// <summary>
    /// Registers the match as soon as it runs and all accounts are known. A match in which one account has several places isn't
    /// registered.
    /// </summary>
    public void Begin()
    {
        if (registration is not null
            || session is not { Phase: not MatchSessionPhase.WaitingForPlayers, Classification: PvPMatchClassification.Ranked }) return;
        string?[] seated = [.. Enumerable.Range(0, session.Roster.Capacity)
            .Select(place => session.Roster.TryGetPlayerAt(place, out var player) ? accounts.GetValueOrDefault(player) : null)];
        if (seated.Contains(null) || seated.Distinct().Count() < seated.Length) return;
        participants = seated!;
        registration = RegisterAsync();
        if (earlyWinner is { } winner) Complete(winner);
    }

    /// <param name="winner">The winner's place in the match. If it is negative, nothing is reported.</param>
    public async void Complete(int winner)
    {
        if (isReported || winner < 0) return;
        if (registration is not { } registered)
        {
            earlyWinner ??= winner;
            return;
        }
        isReported = true;
        await registered;
        if (participants.Length == 0) return;
        for (var attempts = MaxAttempts; attempts > 0; attempts--)
        {
            try
            {
                await backend.FinishAsync(session.SessionId, participants[winner]);
                Log.Info("Ranked PvP result uploaded.");
                return;
            }
            catch (Exception)
            {
                if (attempts > 1) await Task.Delay(RetryDelay);
            }
        }
        Log.Warning("Ranked PvP result upload failed after retries.");
    }

    private async Task RegisterAsync()
    {
        try
        {
            await backend.BeginAsync(session.SessionId, participants);
            Log.Info("Ranked PvP match registered.");
        }
        catch (Exception)
        {
            participants = [];
            Log.Warning("Ranked PvP match registration failed.");
        }
    }
}
