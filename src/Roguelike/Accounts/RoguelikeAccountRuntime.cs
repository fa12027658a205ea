using Varrow.Accounts;

namespace Roguelike.Accounts;

/// <summary>
/// The roguelike's access to the account that both games share; its own progress stays on the device. This object outlives the scene of
/// a run, since an answer that renews the session might arrive after that scene has ended, and would be lost.
/// </summary>
[OnlyOne]
public sealed class RoguelikeAccountRuntime : AccountRuntime
{
    /// <summary>Seconds without focus after which the session is renewed.</summary>
    private const float RenewAfterSeconds = 60;

    private static RoguelikeAccountRuntime? shared;

    private double lastFocusedAt;

    /// <summary>Whether the hero is in a shared run, during which the account can't be deleted.</summary>
    public override bool HasActiveMatch => RoguelikeNetworkManager.IsNetworkActive;

    protected override string Actor => "local.ulmar-account-ui";

    /// <summary>Returns the only instance of this process, or null if no account service is configured.</summary>
    public static RoguelikeAccountRuntime? GetOrCreate()
    {
        if (shared != null) return shared;
        if (!SupabaseConfig.IsConfigured) return null;
        SceneObject services = new("Account Services");
        Game.KeepAcrossScenes(services);
        shared = services.Add<RoguelikeAccountRuntime>();
        return shared;
    }

    protected override void OnUpdate()
    {
        if (!Screen.HasFocus) return;
        var secondsAway = (float)(Clock.RealNow - lastFocusedAt);
        lastFocusedAt = Clock.RealNow;
        if (secondsAway > RenewAfterSeconds) _ = RefreshAsync();
    }
}
