using Application.Accounts;
using Battlefield.Battles;
using Battlefield.Match.Waves;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>Reports a battle of the campaign to the rankings, for the player who was signed in when it began.</summary>
public sealed class LocalPveRankingReporter : Component
{
    private readonly string run = Guid.NewGuid().ToString("D");
    private readonly AccountRuntimeBootstrap accounts = AccountRuntimeBootstrap.GetOrCreate()!;
    private BattleWaves source = null!;
    private Task<AccountSession?> registration = null!;

    /// <summary>Adds a reporter to every battle of the campaign that is opened from now on.</summary>
    public static void Install() => Game.SceneLoaded += static scene =>
    {
        if (BattleTable.PlaceInCampaign(scene.Name) < 0 || !SupabaseConfig.IsConfigured) return;
        foreach (var spawns in Find.All<BattleWaves>())
            if (spawns.Owner.Scene == scene) spawns.Add<LocalPveRankingReporter>();
    };

    protected override void OnStart()
    {
        source = Get<BattleWaves>()!;
        source.OnGameCompleted += Complete;
        registration = RegisterAsync();
    }

    protected override void OnDestroy()
    {
        if (source != null) source.OnGameCompleted -= Complete;
    }

    /// <summary>Registers the battle and returns the session that it counts for, or null if it doesn't count.</summary>
    private async Task<AccountSession?> RegisterAsync()
    {
        try
        {
            // The player may still be signed in from the last time, which the service can take a while to confirm.
            await accounts.Ready;
            if (!accounts.TryGetSession(out var session)) return null;
            await new SupabaseLocalPveBackend(SupabaseConfig.Url, SupabaseConfig.AnonKey).BeginAsync(run, session);
            return session;
        }
        catch (Exception)
        {
            Log.Warning("Ranked PvE unavailable: this run could not be registered.");
            return null;
        }
    }

    private async void Complete(bool won, int metaPoints)
    {
        source.OnGameCompleted -= Complete;
        var waves = source.CompletedWaves;
        if (await registration is { } session) accounts.Outbox.Enqueue(run, session.Subject.ToString(), waves, won);
    }
}
