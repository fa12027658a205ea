using Application;
using Application.Commands;
using Application.Game.Lobby;
using Battlefield.Match;
using Battlefield.Scenes;
using Domain.Match.Challenge;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>
/// Brings players on several machines together: finds their challenges, and opens an arena for each match, in which this program is the
/// host or a guest. The state of the match is read from them.
/// </summary>
[OnlyOne]
[Requires(typeof(ChallengeDiscovery))]
public sealed partial class MatchLobby : Component, INetworkSessionPort, IChallengeHostIdentityPort, IChallengeHostCapacityPort,
    IReconnectNetworkSessionPort, INetworkSessionWithdrawPort
{
    private const string Busy = "A network session is already active.";

    private static MatchLobby? instance;

    /// <summary>Seconds that servers have to make room, before this machine hosts the match itself.</summary>
    private const float LongestWait = 15;

    private readonly OpenChallenges challenges = new();
    private double? waitsForServerSince;
    private ChallengeDiscovery discovery = null!;

    /// <summary>The only lobby of this process, created when it is first needed.</summary>
    public static MatchLobby Instance => instance.OrNull() ?? (instance = Game.Lasting.Add("Lobby").Add<MatchLobby>());

    /// <summary>Port for the matches that the player opens on this machine. If another program uses it, a free one is taken.</summary>
    public static ushort HostPort { get; set; } = DefaultPorts.Game;

    public bool IsActive => Standing is JoinState.Asking or JoinState.Playing;

    private static MatchHost? Host => Game.Scene.First<MatchHost>();

    private static MatchGuest? Guest => Game.Scene.First<MatchGuest>();

    /// <summary>How far the player has come with his match, or with the last one.</summary>
    public static JoinState Standing => MatchRole.Current is null ? JoinState.Free
        : Host.OrNull() is { } host ? host.Standing
        : Guest.OrNull() is { } guest ? guest.Standing : JoinState.Asking;

    /// <summary>Whether this program simulates a match for other players, which would end without it.</summary>
    public static bool IsNeeded => Host.OrNull() is { Standing: JoinState.Playing }
        && Game.Scene.First<ArenaMatch>() is { IsRunning: true } match
        && match.Participants.Skip(1).Any(static one => one.Presence is Presence.Here or Presence.Lost);

    /// <summary>The arena in which the player is. Elsewhere he searches for duels.</summary>
    private static string Arena => BattleScenes.Arenas.Contains(Game.Scene.Name) ? Game.Scene.Name : PvPArenaCatalog.Duel;

    public CommandResult Issue(string title, GameChallengeFormat format) => Issue(title, "", format);

    /// <summary>Opens a challenge on a server that has room, or otherwise in a match that this program hosts.</summary>
    public CommandResult Issue(string title, string hostName, GameChallengeFormat format)
    {
        if (IsActive) return Refuse(CommandResultCode.Conflict, Busy);
        ChallengeFormat? places = format == GameChallengeFormat.AuthoredSlots ? ChallengeFormat.AuthoredSlots : null;
        // Practice for a duel needs no other machine.
        return (format == GameChallengeFormat.OneVsOne || PvPArenaCatalog.IsFourSlot(Arena)) && challenges.FindRoom(Arena) is { } room
            ? Enter(room.Arena, room.Role with { Opens = true, Title = title, HostName = hostName, Format = places })
            : EnterOwn(title, hostName, places);
    }

    public CommandResult Refresh(string directAddress) => Search(directAddress, wantsToHost: false);

    public CommandResult RequestHostCapacity(string directAddress) => Search(directAddress, wantsToHost: true);

    public CommandResult Join(long challengeId) =>
        IsActive ? Refuse(CommandResultCode.Conflict, Busy)
        : challenges.Find(challengeId) is { } route ? Enter(route.Arena, route.Role)
        : Refuse(CommandResultCode.NotFound, "Challenge was not found.");

    public CommandResult JoinDirect(string address)
    {
        if (IsActive) return Refuse(CommandResultCode.Conflict, Busy);
        address = address.Trim();
        if (challenges.Find(address) is { } route) return Enter(route.Arena, route.Role);
        return MatchRole.At(address) is { } role ? Enter(Arena, role) : Refuse(CommandResultCode.Invalid, "A direct address is required.");
    }

    /// <summary>Leads the player back to the match that he lost last.</summary>
    public CommandResult Reconnect(string address)
    {
        if (IsActive) return Refuse(CommandResultCode.Conflict, Busy);
        if (ReconnectInfo.Read() is not { } savedMatch)
        {
            // The lobby would go on offering a way back that has run out.
            ReconnectInfo.Forget();
            return Refuse(CommandResultCode.NotFound, "No persisted match session is available to reconnect.");
        }
        if (address.Trim() is not "" and var wanted && wanted != savedMatch.Address && wanted != $"{savedMatch.Address}:{savedMatch.Port}")
            return Refuse(CommandResultCode.Invalid, "Reconnect address does not match the persisted worker.");
        return Enter(savedMatch.Arena, savedMatch.Role);
    }

    public CommandResult Withdraw()
    {
        Host.OrNull()?.Withdraw();
        Guest.OrNull()?.Withdraw();
        return CommandResult.Success();
    }

    /// <summary>Ends the session. The arena stays as it is until another one is opened.</summary>
    public CommandResult Leave()
    {
        ReconnectInfo.Forget();
        End();
        challenges.Clear();
        return CommandResult.Success();
    }

    protected override void OnCreate()
    {
        discovery = Get<ChallengeDiscovery>()!;
        discovery.Found += (match, at) =>
        {
            if (match.Match.Challenge.Value != LonelyChallenge) challenges.TakeReport(match, at.Address, Clock.RealNow);
        };
        Game.SceneLoaded += OnSceneLoaded;
    }

    protected override void OnDestroy() => Game.SceneLoaded -= OnSceneLoaded;

    private static CommandResult Refuse(CommandResultCode code, string words) => CommandResult.Failure(code, words);

    /// <summary>Called when a scene is loaded. A player who has gone elsewhere has left his match, but can still return to it.</summary>
    private static void OnSceneLoaded(Scene scene)
    {
        if (!BattleScenes.Arenas.Contains(scene.Name)) MatchRole.Current = null;
    }

    /// <summary>Ends the current session, since an arena can't have two matches.</summary>
    private static void End()
    {
        MatchRole.Current = null;
        if (Game.Scene.First<NetworkManager>().OrNull() is not { } session) return;
        SceneSimulation.Find(session).OrNull()?.SetScale(0);
        // While it is destroyed, its state would otherwise be taken for that of the next session.
        session.Owner.HideAndDestroy();
    }

    /// <summary>Whether the player can open a challenge, on a server or in this program. He can't while he is in a match.</summary>
    private bool HasRoom => !IsActive && (challenges.FindRoom(Arena) is not null || MayHost);

    /// <summary>Whether this program may host a match. With a broker it may not, since rivals on other networks couldn't reach it.</summary>
    private bool MayHost =>
        ChallengeDiscovery.Broker.Length == 0 && (!challenges.HasServer || Clock.RealNow - waitsForServerSince > LongestWait);

    /// <summary>Opens a challenge in a match that this program hosts.</summary>
    private CommandResult EnterOwn(string title, string hostName, ChallengeFormat? format) =>
        Enter(Arena, new(null, HostPort) { Title = title, HostName = hostName, Format = format });

    private CommandResult Enter(string arena, MatchRole role)
    {
        End();
        if (!role.IsReturning) ReconnectInfo.Forget();
        StopSearching();
        MatchRole.Current = role;
        Game.Load(arena);
        return CommandResult.Success();
    }

    private void StopSearching()
    {
        discovery.Stop();
        (discovery.WantsToHost, waitsForServerSince) = (false, null);
    }

    private CommandResult Search(string directAddress, bool wantsToHost)
    {
        if (IsActive)
            return Refuse(CommandResultCode.Conflict, wantsToHost
                ? "Worker capacity discovery is unavailable during a network session."
                : "Challenge discovery is unavailable during a network session.");
        // A player who waits for room asks again and again, while the answer may still be on its way.
        if (wantsToHost && waitsForServerSince is not null && discovery.IsSearching) return CommandResult.Success();
        waitsForServerSince = wantsToHost ? Clock.RealNow : null;
        challenges.Clear();
        (discovery.WantsToHost, discovery.Arena, discovery.Address) = (wantsToHost, Arena, directAddress.Trim());
        discovery.Search();
        return CommandResult.Success();
    }
}
