namespace Roguelike.Network;

/// <summary>Takes players in: a guest's machine asks for its hero's place, and the host decides.</summary>
public sealed partial class HeroNetwork
{
    private const float JoinTimeoutSeconds = 10;

    private const int LongestId = 64;

    private readonly RemoteCall<Joining> applyMeta, applyLoadout;
    private bool joined;

    /// <summary>Identifies this player on this machine, the same in every session.</summary>
    public static string LocalPlayerId
    {
        get
        {
            if (GameSwitches.PlayerId.IsSet) return GameSwitches.PlayerId.Text;
            var known = Preferences.GetString(PlayerIdKey);
            if (known.Length > 0) return known;
            known = Guid.NewGuid().ToString("N");
            Preferences.SetString(PlayerIdKey, known);
            Preferences.Save();
            return known;
        }
    }

    /// <summary>On the host: identifies the player of this hero, once he has joined.</summary>
    public string? PlayerId { get; set; }

    /// <summary>Asks to join a run, with this player's village as it is saved, his id and the class that he has chosen.</summary>
    public void CmdApplyMeta(string save, string playerId, int chosen) => applyMeta.Invoke(new(save, playerId, chosen));

    /// <summary>Asks to join a match, with the boons that this player has picked, his id and the class that he has chosen.</summary>
    public void CmdApplyLoadout(string picks, string playerId, int chosen) => applyLoadout.Invoke(new(picks, playerId, chosen));

    protected override void OnServerStart()
    {
        if (Identity.OwnerConnection is not { IsLocal: false }) return;
        arriving.Value = true;
        ShowArrival();
        remoteSource = new();
        controller.CommandSource = remoteSource;
        controller.ViewOwnedRemotely = true;
        if (controller.Health != null) controller.Health.OnDeath += remoteSource.Clear;
        Run(AwaitJoining());
    }

    protected override void OnClientStart()
    {
        if (IsReplica) controller.Enabled = false;
        ShowColour();
        ShowArrival();
    }

    protected override void OnLocalPlayerStart()
    {
        game = Find.First<RoguelikeGameController>();
        if (game != null)
        {
            game.BindHero(controller);
            // He may have opened his village while he waited.
            game.CloseHome();
            game.StartRun();
        }
        if (!IsReplica) return;
        if (PvpMatch.Active) CmdApplyLoadout(BossTrial.Describe(PvpMatch.Picks), LocalPlayerId, (int)HeroClasses.Selected);
        else CmdApplyMeta(MetaSave.Current.ToJson(), LocalPlayerId, (int)HeroClasses.Selected);
    }

    /// <summary>Takes a player into the run, with the upgrades of his own village.</summary>
    private void JoinRun(Joining joiner)
    {
        if (!Admit(joiner, !PvpMatch.Active, "a co-op player reached a PvP session")) return;
        MetaProgress.ApplyToHero(controller, MetaSave.FromJson(joiner.Brought), "joined player's");
        CoopSeats.Seat(this);
        var waves = Find.First<WaveManager>();
        if (waves != null) waves.CatchUpDrills(controller);
    }

    private void JoinMatch(Joining joiner)
    {
        if (!Admit(joiner, PvpMatch.Active, "a PvP player reached a co-op session")) return;
        CoopSeats.Seat(this);
        PvpMatch.Current!.Enlist(controller, Colour, BossTrial.Parse(joiner.Brought));
    }

    /// <summary>Disconnects a machine that doesn't say in time who plays on it.</summary>
    private IEnumerator<Wait> AwaitJoining()
    {
        yield return Wait.RealSeconds(JoinTimeoutSeconds);
        if (Colour == 0) Identity.OwnerConnection?.Disconnect();
    }

    /// <summary>Whether a player may join. He can ask only once, and must have come to the right kind of session.</summary>
    private bool Admit(Joining joiner, bool welcome, string mistake)
    {
        if (joined) return false;
        joined = true;
        if (!welcome)
        {
            Log.Warning($"[Roguelike] {mistake}: refused");
            Identity.OwnerConnection?.Disconnect();
            return false;
        }
        controller.SetClass(HeroClasses.Clamp(joiner.Chosen));
        PlayerId = joiner.PlayerId.Length is > 0 and <= LongestId ? joiner.PlayerId : null;
        return true;
    }

    /// <param name="Brought">The saved village for a run, or the picked boons for a match.</param>
    /// <param name="Chosen">Number of the <see cref="HeroClass"/>.</param>
    private readonly record struct Joining(string Brought, string PlayerId, int Chosen);
}
