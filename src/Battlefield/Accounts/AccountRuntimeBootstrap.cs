using Application.Accounts.Ports;
using Application.Accounts.Progress;
using Application.Community;
using Battlefield.Economy;
using Battlefield.Match.Shell;
using Battlefield.Match.Waves;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>The strategy game's account. Its progress goes with it from one device to the next.</summary>
[OnlyOne]
public sealed class AccountRuntimeBootstrap : AccountRuntime, IRankedCommunityScope
{
    private static AccountRuntimeBootstrap? shared;

    private readonly MetaProgressionCloudProgressPort progression = new(PlayerRecord.Instance);

    /// <summary>A battle lasts until its scene is left.</summary>
    public override bool HasActiveMatch => Find.First<BattleWaves>() != null;

    /// <summary>The plain leaderboards.</summary>
    public LeaderboardRuntimeBootstrap Boards { get; private set; } = null!;

    /// <summary>Ranked boards and clans.</summary>
    public RankedCommunityService Community { get; private set; } = null!;

    /// <summary>What must still be told to the service of battles that are over.</summary>
    public LocalPveRankingOutbox Outbox { get; private set; } = null!;

    /// <summary>How often the account's progress has replaced what was on this device.</summary>
    public int ProgressTaken { get; private set; }

    protected override string Actor => "local.account-ui";

    protected override ICloudProgressPort Progression => progression;

    /// <summary>The one of this process; none where there is no service.</summary>
    public static AccountRuntimeBootstrap? GetOrCreate()
    {
        if (shared != null) return shared;
        if (!SupabaseConfig.IsConfigured) return null;
        SceneObject services = new("Account Services");
        Game.Keep(services);
        return shared = services.Add<AccountRuntimeBootstrap>();
    }

    protected override IPostSignInAdoptionHook MakeAdoption() => Boards = new(this);

    protected override void OnCreate()
    {
        base.OnCreate();
        Community = new(new SupabaseRankedCommunityBackend(SupabaseConfig.Url, SupabaseConfig.AnonKey), this);
        progression.Applied += () => ProgressTaken++;
        Outbox = Add<LocalPveRankingOutbox>();
        PlayerRecord.Instance.InstallCloudProgressSaveScheduler(ProgressSaves);
        MapProgressionStore.Changed += Save;
        Game.SceneLoaded += CatchUp;
    }

    protected override void OnDestroy()
    {
        PlayerRecord.Instance.InstallCloudProgressSaveScheduler(null);
        MapProgressionStore.Changed -= Save;
        Game.SceneLoaded -= CatchUp;
        base.OnDestroy();
    }

    private void Save() => ProgressSaves!.Schedule();

    /// <summary>What a battle forbade can be done once it is left.</summary>
    private void CatchUp(Scene scene)
    {
        if (!HasActiveMatch) ProgressSaves!.CatchUp();
    }
}
