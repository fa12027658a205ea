using System.Net;
using System.Net.Sockets;

namespace Roguelike.Run;

/// <summary>Brings a party together: one player hosts, the others join at his address or find him on the network.</summary>
public sealed partial class RoguelikeGameController
{
    internal const string OwnMachine = "127.0.0.1";

    private const float NewsSeconds = 20, SearchSeconds = 10;

    /// <summary>Seconds after the first answer to a search in which a player who has lost his connection is led to no other host.</summary>
    private const float ReturnSeconds = 1;

    /// <summary>Why the last session ended. The title tells it after the scene has been loaded anew.</summary>
    private static string newsOnLoad = "";

    /// <summary>The address of the host who still keeps this player's seat, since the connection to him broke; null if there is none.</summary>
    private static string? lostHost;

    private RoguelikeLanDiscovery? lanDiscovery;
    private bool discovering;

    /// <summary>When a host first answered the present search.</summary>
    private double answeredAt;

    private Routine? suggestion;

    /// <summary>The address that was typed last. It outlasts the scene, since a player who has lost his host wants to get back to him.</summary>
    private static string? typedAddress;

    /// <summary>The address that the player has typed, or else the one given to the program.</summary>
    public string JoinAddress
    {
        get => typedAddress ?? Platform.Current.GetVariable("ROGUELIKE_JOIN_ADDRESS") ?? "";
        set
        {
            typedAddress = value;
            // A host who answers while the player types would be sought at half an address.
            if (discovering) StopDiscovery();
        }
    }

    /// <summary>How the search for a host is going, as a line of English text.</summary>
    public string CoopStatus { get; set; } = "";

    /// <summary>Seconds for which a host reads his address. In a run it makes room when the first foes come.</summary>
    internal static float AddressSeconds => PvpMatch.Active ? 10 : 5;

    /// <summary>Hosts a run, or joins the one at an address.</summary>
    public void StartCoop(bool host, string address = OwnMachine)
    {
        var session = RoguelikeNetworkManager.Ready;
        if (session.IsOnline) return;
        if (discovering) StopDiscovery();
        if (ushort.TryParse(GameSwitches.Port.Text, out var port))
        {
            session.Port = port;
            Log.Info($"[Roguelike] coop port {port}");
        }
        try
        {
            if (host) Host(session);
            // Many keyboards have a comma where the number pad's dot is.
            else Join(session, string.IsNullOrWhiteSpace(JoinAddress) ? address : JoinAddress.Trim().Replace(',', '.'));
        }
        catch (SocketException error)
        {
            Log.Warning($"[Roguelike] coop session failed ({error.Message})");
            CoopStatus = error.SocketErrorCode == SocketError.AddressAlreadyInUse
                ? "This machine is already hosting a game"
                : "The network isn't available now";
        }
    }

    /// <summary>Joins the host at the typed address, or else the first one that answers on the local network.</summary>
    public void Join()
    {
        if (string.IsNullOrWhiteSpace(JoinAddress)) JoinByDiscovery();
        else StartCoop(host: false);
    }

    /// <summary>Searches for a host on the local network, or ends the search if there is one already.</summary>
    public void JoinByDiscovery()
    {
        var session = RoguelikeNetworkManager.Ready;
        var discovery = session.Discovery;
        if (session.IsOnline) return;
        if (discovering)
        {
            StopDiscovery();
            return;
        }
        if (lanDiscovery != discovery) discovery.ServerFound += HandleHostFound;
        lanDiscovery = discovery;
        try
        {
            discovery.Search();
            (discovering, answeredAt) = (true, double.MaxValue);
            CoopStatus = "Looking for a host on this Wi-Fi...";
            // From now on the same button ends the search.
            NewPage.Open(isKnown: true);
            suggestion = Run(SuggestAddress());
            Log.Info("[Roguelike] coop discovery started");
        }
        catch (SocketException error)
        {
            Log.Warning($"[Roguelike] coop discovery failed ({error.Message})");
            CoopStatus = "No LAN discovery on this device";
        }
    }

    /// <summary>Opens a match between heroes, and hosts it or searches for its host.</summary>
    public void StartPvp(bool host)
    {
        if (State != RunState.Title || RoguelikeNetworkManager.IsNetworkActive) return;
        PvpMatch.SavePicks(HeroClasses.Selected);
        PvpMatch.Open(this);
        if (host || !string.IsNullOrWhiteSpace(JoinAddress)) StartCoop(host);
        else
        {
            var searched = discovering;
            JoinByDiscovery();
            if (searched) PvpMatch.Close();
        }
    }

    public void LeavePvp()
    {
        if (discovering) StopDiscovery();
        PvpMatch.Close();
    }

    /// <summary>Called when the host is gone, or was never there.</summary>
    public void HandleHostLost()
    {
        GameTime.Hold(CoopFx.HostPauseKey, held: false);
        // The winner of a match may leave before its result has been shown here.
        if (PvpMatch.Current.OrNull() is { Stage: PvpMatch.Phase.Over }) TriggerGameOver();
        // The results of the run stay open for as long as the player likes.
        if (IsGameOver)
        {
            // Without word from the host, the player brings no stones home.
            StonesKept = Math.Max(StonesKept, 0);
            return;
        }
        var session = RoguelikeNetworkManager.Ready;
        homeOnLoad = State == RunState.Home;
        lostHost = State != RunState.Title && !homeOnLoad && session.IsHostSilent ? session.Address : null;
        // A player whose own connection broke should know it, since the party plays on and keeps his seat.
        if (State != RunState.Title && !homeOnLoad) newsOnLoad = session.IsHostSilent ? "Lost connection to the host" : "The host has left the game";
        else newsOnLoad = session.Refusal switch
        {
            Refusal.Full => "That party is full",
            Refusal.Closed => "That game is over",
            Refusal.OtherKey => "The host has a different version",
            // A host who was found on the local network has answered, so there is one.
            _ => string.IsNullOrWhiteSpace(JoinAddress) ? "Couldn't reach the host" : "Nobody is hosting there",
        };
        // A host who gives up a run sends its haul before he goes.
        if (relayedHaul >= 0) BankStones();
        GameTime.Reset();
        Game.Load(Game.Scene.Name);
    }

    private IEnumerator<Wait> ShowNewsOnLoad()
    {
        var news = CoopStatus = newsOnLoad;
        newsOnLoad = "";
        // What he still presses for the fight mustn't begin a run before he has read that.
        NewPage.Open();
        yield return Wait.RealSeconds(NewsSeconds);
        if (CoopStatus == news) CoopStatus = "";
    }

    /// <summary>Suggests typing an address after a while, since some networks block the search. The search itself goes on.</summary>
    private IEnumerator<Wait> SuggestAddress()
    {
        yield return Wait.RealSeconds(SearchSeconds);
        // A touch screen has no field for an address, and the page of a match covers it.
        if (!PlayDevice.IsTouch && !PvpMatch.Active) CoopStatus = "No answer. Type the address";
    }

    private static void Host(RoguelikeNetworkManager session)
    {
        session.StartHost();
        try
        {
            session.Discovery.Advertise();
        }
        catch (SocketException error)
        {
            Log.Warning($"[Roguelike] LAN discovery off ({error.Message}); direct joins still work");
        }
        if (PlayDevice.IsTouch) NewsFeed.Tell("Hosting — a friend on this Wi-Fi can tap JOIN", 5);
        else if (RoguelikeLanDiscovery.OwnAddress() is { } ownAddress)
            NewsFeed.Tell($"Hosting — your friends can join at {ownAddress}", AddressSeconds);
    }

    private void Join(RoguelikeNetworkManager session, string address)
    {
        session.Address = address;
        Log.Info($"[Roguelike] joining {address}");
        CoopStatus = "Joining...";
        session.StartClient();
    }

    private void StopDiscovery()
    {
        if (lanDiscovery != null) lanDiscovery.Stop();
        suggestion?.Stop();
        discovering = false;
        CoopStatus = "";
    }

    private void HandleHostFound(IPEndPoint host)
    {
        if (!discovering) return;
        answeredAt = Math.Min(answeredAt, Clock.RealNow);
        // The player's seat and boons wait for him at his own host, but another one may answer sooner.
        if (lostHost is not null && lostHost != $"{host.Address}" && Clock.RealNow < answeredAt + ReturnSeconds) return;
        lostHost = null;
        StopDiscovery();
        Log.Info($"[Roguelike] coop host found at {host.Address}");
        StartCoop(host: false, host.Address.ToString());
    }
}
