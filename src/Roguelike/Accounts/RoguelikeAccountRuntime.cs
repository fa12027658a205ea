using Varrow.Accounts;

namespace Roguelike.Accounts;

/// <summary>
/// The roguelike's way to the account that both games share. Its own progress stays on the device. It outlives a run's scene: a
/// renewed session whose answer came too late for the old scene would be lost.
/// </summary>
[OnlyOne]
public sealed class RoguelikeAccountRuntime : AccountRuntime
{
    /// <summary>Shorter absences, in seconds, are no reason to renew the session.</summary>
    private const float Absence = 60;

    private static RoguelikeAccountRuntime? shared;

    private double lastHere;

    /// <summary>While others play along, nothing may end the account under them.</summary>
    public override bool HasActiveMatch => RoguelikeNetworkManager.IsNetworkActive;

    protected override string Actor => "local.ulmar-account-ui";

    /// <summary>The one of this process; none where there is no service.</summary>
    public static RoguelikeAccountRuntime? GetOrCreate()
    {
        if (shared != null) return shared;
        if (!SupabaseConfig.IsConfigured) return null;
        SceneObject services = new("Account Services");
        Game.Keep(services);
        return shared = services.Add<RoguelikeAccountRuntime>();
    }

    protected override void OnUpdate()
    {
        if (!Screen.HasFocus) return;
        var away = (float)(Clock.RealNow - lastHere);
        lastHere = Clock.RealNow;
        if (away > Absence) _ = RefreshAsync();
    }
}
