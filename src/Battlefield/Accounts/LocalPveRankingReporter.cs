using Application.Accounts;
using Battlefield.Battles;
using Battlefield.Match.Waves;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>Reports a battle of the campaign to the rankings, for the player who was signed in when it began.</summary>
public sealed class LocalPveRankingReporter : Component
{
    private readonly string battleId = Guid.NewGuid().ToString("D");
    // Reporters are only added where the service is configured, so there is an account.
    private readonly AccountRuntimeBootstrap accounts = AccountRuntimeBootstrap.GetOrCreate()!;
    private BattleWaves waves = null!;
    private Task<AccountSession?> registration = null!;

    /// <summary>Adds a reporter to every battle of the campaign that is opened from now on.</summary>
    public static void Install() => Game.SceneLoaded += static scene =>
    {
        if (BattleTable.PlaceInCampaign(scene.Name) < 0 || !SupabaseConfig.IsConfigured) return;
        foreach (var waves in Find.All<BattleWaves>())
            if (waves.Owner.Scene == scene) waves.Add<LocalPveRankingReporter>();
    };

    protected override void OnStart()
    {
        waves = Get<BattleWaves>()!;
        waves.OnGameCompleted += Complete;
        registration = RegisterAsync();
    }

    protected override void OnDestroy()
    {
        if (waves != null) waves.OnGameCompleted -= Complete;
    }

    /// <summary>Registers the battle and returns the session that it counts for, or null if nobody is signed in.</summary>
    private async Task<AccountSession?> RegisterAsync()
    {
        try
        {
            // The player may still be signed in from the last time, which the service can take a while to confirm.
            await accounts.Ready;
            if (!accounts.TryGetSession(out var session)) return null;
            await new SupabaseLocalPveBackend(SupabaseConfig.Url, SupabaseConfig.AnonKey).BeginAsync(battleId, session);
            return session;
        }
        catch (Exception)
        {
            Log.Warning("Ranked PvE unavailable: this run could not be registered.");
            throw;
        }
    }

    private async void Complete(bool won, int metaPoints)
    {
        waves.OnGameCompleted -= Complete;
        // The scene may be gone when the service answers, so the waves are counted first.
        var completedWaves = waves.CompletedWaves;
        try
        {
            if (await registration is { } session) accounts.Outbox.Enqueue(battleId, session.Subject.ToString(), completedWaves, won);
        }
        catch (Exception)
        {
            Log.Warning("PvE run was not ranked because registration failed.");
        }
    }
}
