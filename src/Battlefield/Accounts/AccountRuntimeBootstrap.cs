using Application.Accounts.Ports;
using Application.Accounts.Progress;
using Application.Community;
using Battlefield.Economy;
using Battlefield.Match.Shell;
using Battlefield.Match.Waves;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>The player's account in the strategy game, which takes his progress from one device to another.</summary>
[OnlyOne]
public sealed class AccountRuntimeBootstrap : AccountRuntime, IRankedCommunityScope
{
    private static AccountRuntimeBootstrap? shared;

    private readonly MetaProgressionCloudProgressPort progression = new(PlayerRecord.Instance);

    /// <summary>Whether a battle's scene is open.</summary>
    public override bool HasActiveMatch => Find.First<BattleWaves>() != null;

    /// <summary>The plain leaderboards, which need no account.</summary>
    public LeaderboardRuntimeBootstrap Boards { get; private set; } = null!;

    /// <summary>Ranked boards and tayps, the players' clans.</summary>
    public RankedCommunityService Community { get; private set; } = null!;

    /// <summary>Results of battles that the service hasn't received yet.</summary>
    public LocalPveRankingOutbox Outbox { get; private set; } = null!;

    /// <summary>Number of times that progress from the account has replaced the progress on this device.</summary>
    public int ProgressReplacedCount { get; private set; }

    protected override string Actor => "local.account-ui";

    protected override ICloudProgressPort Progression => progression;

    /// <summary>Returns the account of this process, or null where no service is configured.</summary>
    public static AccountRuntimeBootstrap? GetOrCreate()
    {
        if (shared != null) return shared;
        if (!SupabaseConfig.IsConfigured) return null;
        SceneObject services = new("Account Services");
        Game.KeepAcrossScenes(services);
        return shared = services.Add<AccountRuntimeBootstrap>();
    }

    protected override IPostSignInAdoptionHook MakeAdoption() => Boards = new(this);

    protected override void OnCreate()
    {
        base.OnCreate();
        Community = new(new SupabaseRankedCommunityBackend(SupabaseConfig.Url, SupabaseConfig.AnonKey), this);
        progression.Applied += () => ProgressReplacedCount++;
        Outbox = Add<LocalPveRankingOutbox>();
        PlayerRecord.Instance.InstallCloudProgressSaveScheduler(ProgressSaves);
        MapProgressionStore.Changed += Save;
        Game.SceneLoaded += SyncAfterBattle;
    }

    protected override void OnDestroy()
    {
        PlayerRecord.Instance.InstallCloudProgressSaveScheduler(null);
        MapProgressionStore.Changed -= Save;
        Game.SceneLoaded -= SyncAfterBattle;
        base.OnDestroy();
    }

    private void Save() => ProgressSaves!.Schedule();

    /// <summary>Repeats what could not be saved or loaded during a battle, once its scene is left.</summary>
    private void SyncAfterBattle(Scene scene)
    {
        if (!HasActiveMatch) ProgressSaves!.RetryUnsaved();
    }
}
