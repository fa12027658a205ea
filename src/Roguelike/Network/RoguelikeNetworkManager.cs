using Application;

namespace Roguelike.Network;

/// <summary>
/// Runs sessions over the local network. The host simulates everything, and every other player sees a copy of it. Until a session is
/// opened, this process plays alone.
/// </summary>
public sealed partial class RoguelikeNetworkManager : NetworkManager
{
    /// <summary>The version of the protocol. Only machines with the same one can join.</summary>
    private const string Protocol = "orvane-16";

    /// <summary>The number by which copies of this game recognise each other on a network.</summary>
    private const long DiscoveryHandshake = 0x4F72_7661_6E65_2031;

    /// <summary>Seconds of silence that are unusual for a host, who is heard all the time.</summary>
    private const float LongSilence = 2;

    /// <summary>Seconds for which a notice about it stays. It is renewed for as long as he is silent.</summary>
    private const float NoticeSeconds = .5f;

    /// <summary>Seconds by which a message may be late without counting as held up, since no line is quite even.</summary>
    private const float Punctual = .05f;

    private static RoguelikeNetworkManager? current;
    private static bool stopping;

    private double silentUntil;

    /// <summary>The places of the kinsmen who set out with a hero, and the degrees at which they attack.</summary>
    public static IReadOnlyList<(Vector3 Offset, float Flank)> Followers { get; } =
        [(new(-2.2f, 0, -2.2f), -70), (new(2.2f, 0, -2.2f), 0), (new(0, 0, -3.2f), 70)];

    /// <summary>Whether this is a guest's process and the host is somewhere else, so that nothing is decided here.</summary>
    public static bool IsRemoteClient { get; private set; }

    public static bool IsNetworkActive { get; private set; }

    /// <summary>Returns the scene's own manager, and creates it when first asked. A player alone never has one.</summary>
    public static RoguelikeNetworkManager Ready
    {
        get
        {
            if (current != null) return current;
            var made = new SceneObject("Network").Add<RoguelikeNetworkManager>();
            made.Discovery = made.Add<RoguelikeLanDiscovery>();
            made.Port = DefaultPorts.Game;
            (made.Discovery.Port, made.Discovery.Handshake) = (DefaultPorts.Discovery, DiscoveryHandshake);
            return made;
        }
    }

    public RoguelikeLanDiscovery Discovery { get; private set; } = null!;

    /// <summary>
    /// Whether a guest has heard nothing from the host for a while, not even a farewell. A phone that was put away for so long learns
    /// only afterwards that its connection is gone.
    /// </summary>
    public bool IsHostSilent => LostServer || Clock.RealNow < silentUntil;

    /// <summary>Whether players can still join, which ends with the game.</summary>
    protected override bool IsOpen => Engine.Find.First<RoguelikeGameController>() is not { IsGameOver: true };

    /// <summary>Keeps a guest in the run when his address changes, as from wireless to cable in the middle of a fight.</summary>
    protected override bool AllowsRoaming => true;

    /// <summary>The server that runs in this process, if one does.</summary>
    public static NetworkServer? Host { get; private set; }

    /// <summary>Whether this process is a host whom others have joined.</summary>
    public static bool HasGuests => Host is { Connections.Count: > 1 };

    /// <summary>
    /// On a guest's machine, the seconds that a message from the host and the answer to it take. Threats are shown that much sooner, so
    /// that a player who reacts to what he sees reacts in time.
    /// </summary>
    public static float RoundTripSeconds => current != null && current.Client is { } guest ? guest.RoundTrip : 0;

    /// <summary>
    /// Returns on a guest's machine the seconds by which a message was held up. On a bad line messages wait for lost ones, but the places of
    /// bodies don't.
    /// </summary>
    /// <param name="since">When the host sent it, on his clock; 0 if he didn't say.</param>
    public static float HeldUp(double since) =>
        since > 0 && current != null && current.Client is { } guest && (float)(guest.Heard - since) is > Punctual and var late ? late : 0;

    /// <summary>Returns on a guest's machine the seconds by which a threat that began at a time on the host's clock is shown sooner.</summary>
    public static float HeadStart(double since) => RoundTripSeconds + HeldUp(since);

    /// <summary>The middle of the row in which heroes arrive.</summary>
    public Vector3 SpawnCenter { get; set; } = new(0, 0, -4);

    /// <summary>Metres between two heroes in that row.</summary>
    public float SpawnSpread { get; set; } = 2.5f;

    /// <summary>Ends the session, as host or as guest. The caller then loads the scene anew.</summary>
    public static void StopSession()
    {
        if (current == null || !IsNetworkActive) return;
        stopping = true;
        try
        {
            current.Stop();
        }
        finally
        {
            stopping = false;
        }
        Log.Info("[Roguelike] coop session stopped");
    }

    /// <summary>Returns the networked object with this number, on the host as well as on a guest's machine.</summary>
    public static NetworkIdentity? Find(uint id) =>
        current == null || id == 0 ? null : current.Server is { } server ? server.Find(id) : current.Client?.Find(id);

    /// <summary>Returns an object's number in the session, or 0.</summary>
    public static uint IdOf(Component? body) =>
        IsNetworkActive && body != null && body.Owner.GetInParents<NetworkIdentity>() is { } identity ? identity.NetId : 0;

    /// <summary>Shows the guests something that the host has just made from a template. Does nothing without a session.</summary>
    public static void Share(SceneObject? made, Template template)
    {
        if (Host is not null && made != null) Host.Spawn(made, SharedKinds.NumberOf(template));
    }

    /// <summary>Adds a kinsman for all machines. Returns null if this isn't the host, or if neither a place nor a leader is given.</summary>
    /// <param name="offset">His place in the formation, relative to the leader.</param>
    /// <param name="flankAngle">Degrees around a foe at which he attacks.</param>
    public static AllyFollower? SpawnAlly(
        PlayerController? leader, Vector3 offset, float flankAngle, string name, Vector3? at = null, Quaternion? facing = null)
    {
        if (Host is null || (at ?? (leader != null ? leader.Transform.Position + offset : null)) is not { } place) return null;
        var made = FighterTemplates.Kinsman.Spawn(place, facing ?? Quaternion.Identity);
        made.Name = name;
        var ally = made.Get<AllyFollower>()!;
        if (leader != null) ally.Initialize(leader, offset, flankAngle);
        Share(made, FighterTemplates.Kinsman);
        return ally;
    }

    public static void SpawnAllies(PlayerController? hero)
    {
        if (hero == null) return;
        for (var i = 0; i < Followers.Count; i++) SpawnAlly(hero, Followers[i].Offset, Followers[i].Flank, $"AllyNet_{i + 1}");
    }

    /// <summary>Returns where a hero arrives after this many others.</summary>
    public Vector3 ArrivalPlace(int heroesBefore)
    {
        // They stand right and left of the first one in turn.
        var side = heroesBefore % 2 == 1 ? 1 : -1;
        return SpawnCenter + new Vector3(side * SpawnSpread * ((heroesBefore + 1) / 2), 0, 0);
    }

    protected override void OnCreate()
    {
        current = this;
        Key = Protocol;
        SharedKinds.List(Templates);
        // A player who closes the window leaves the session properly, so that the others needn't wait for him.
        Game.Quitting += StopSession;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Client?.Connection is not { Silence: > LongSilence } || silentUntil > Clock.RealNow + NoticeSeconds / 2) return;
        silentUntil = Clock.RealNow + NoticeSeconds;
        NewsFeed.Tell("No word from the host...", NoticeSeconds);
    }

    protected override void OnDestroy()
    {
        Game.Quitting -= StopSession;
        // The scene is going already, so the game must not react to the end of the session.
        stopping = true;
        base.OnDestroy();
        stopping = false;
    }

    protected override void OnServerStarted()
    {
        (IsNetworkActive, Host) = (true, Server);
        CoopBoons.RegisterServerHandlers(Server!.Handlers);
        CoopSeats.Clear();
        HideLocalHero(allies: true);
    }

    protected override void OnClientStarted()
    {
        (IsNetworkActive, IsRemoteClient) = (true, Server is null);
        if (Platform.Current.HasGraphics) Task.Run(BodyMeshes.PrepareGuests);
        CoopFx.RegisterClientHandlers(Client!.Handlers);
        CoopBoons.RegisterClientHandlers(Client.Handlers);
        HideLocalHero(allies: IsRemoteClient);
    }

    protected override void OnPlayerRequested(Connection connection)
    {
        var heroesBefore = Server!.Connections.Count(static other => other.Player != null);
        var match = PvpMatch.Current;
        var place = match != null ? match.SpawnPoint(null) : ToArenaPlace(ArrivalPlace(heroesBefore));
        var made = FighterTemplates.Hero.Spawn(place, Quaternion.Identity);
        made.Name = $"Hero [conn={connection.Id}]";
        Server.Spawn(made, SharedKinds.NumberOf(FighterTemplates.Hero), connection);
        CatchUp(connection);
        if (match != null) match.Relay();
        else if (heroesBefore == 0) SpawnAllies(made.Get<PlayerController>());
    }

    protected override void OnServerDisconnected(Connection connection)
    {
        CoopSeats.Depart(connection);
        // A player who has already reconnected no longer has his id on the old connection, so he hasn't left.
        if (connection.Player.OrNull()?.Get<HeroNetwork>() is { PlayerId: not null } hero)
            NewsFeed.TellAll($"{PvpMatch.Mark(hero.Colour)} has left the game", 3);
    }

    protected override void OnServerStopped() => (Host, IsNetworkActive) = (null, Client is not null);

    protected override void OnClientDisconnected()
    {
        (IsRemoteClient, IsNetworkActive) = (false, Server is not null);
        if (Server is not null || stopping) return;
        var game = Engine.Find.First<RoguelikeGameController>();
        if (game != null) game.HandleHostLost();
    }

    /// <summary>Hides the hero who would have played alone, and his kinsmen as well if needed.</summary>
    private static void HideLocalHero(bool allies)
    {
        var game = Engine.Find.First<RoguelikeGameController>();
        if (game != null && game.Hero != null && game.Hero.Get<NetworkIdentity>() == null) game.Hero.Owner.SetActive(false);
        if (!allies) return;
        foreach (var ally in Engine.Find.All<AllyFollower>()) ally.Owner.SetActive(false);
    }

    /// <summary>Converts a place to the arena where the party is now.</summary>
    private static Vector3 ToArenaPlace(Vector3 place)
    {
        var arenas = Engine.Find.First<ArenaMapDirector>();
        return arenas != null ? arenas.FromArena(place) : place;
    }

    /// <summary>Tells a player who has just joined how far the run has come.</summary>
    private static void CatchUp(Connection joiner)
    {
        var (arenas, waves) = (Engine.Find.First<ArenaMapDirector>(), Engine.Find.First<WaveManager>());
        if (arenas == null || waves == null || arenas.Standing is not { } arena) return;
        var taken = arenas.Taken.OrNull();
        // If the party is on its way to the next arena, he takes that step with it, by a message further down.
        byte[] trail = [.. RouteTrail.Visited.SkipLast(taken is null ? 0 : 1).Select(static node => (byte)node.Index)];
        joiner.Send(new CoopFx.RunMessage(waves.WaveNumber, RunDifficulty.Current, arena, trail));
        joiner.Send(new CoopFx.FxMessage(CoopFx.Kind.Reinforcements, default, waves.PendingCount, 0));
        foreach (var broken in Breakable.BrokenPlaces) TellProp(CoopProps.PropGone, broken, 0);
        foreach (var (fallen, yaw) in Brazier.Fallen()) TellProp(CoopProps.BrazierDown, fallen, yaw);
        foreach (var felled in FelledTree.FelledPlaces) TellProp(CoopProps.TreeGone, felled, 0);
        foreach (var fire in HazardPatch.Active)
            if (fire.Left is > 0 and < byte.MaxValue / 10f and var secondsLeft)
                joiner.Send(new CoopFx.FxMessage(CoopFx.Kind.Embers, fire.Transform.Position, fire.Radius, (byte)(10 * secondsLeft)));
        foreach (var wall in Engine.Find.All<FieldStoneWall>()) wall.ShowTo(joiner);
        foreach (var oath in Engine.Find.All<HearthChainAbility>()) oath.ShowTo(joiner);
        foreach (var thrall in Engine.Find.All<ThrallWarrior>())
            if (thrall.HasChangedSides) thrall.LetPass(joiner.Player!);
        if (Engine.Find.First<RoguelikeGameController>() is { State: RunState.Paused })
            joiner.Send(new CoopFx.FxMessage(CoopFx.Kind.HostPause, default, 1, 0));
        RouteNode[] open = [.. ExitGate.Live.Where(static gate => gate.IsOpen).Select(static gate => gate.Node)];
        if (open.Length == 0) return;
        var ahead = waves.WaveNumber + 1;
        joiner.Send(new CoopFx.FxMessage(CoopFx.Kind.ExitOpened, new(arena.Node.Tier, arena.Node.Index, 0), ahead, RouteMap.Pack(open)));
        if (taken is not null)
            joiner.Send(new CoopFx.FxMessage(
                CoopFx.Kind.MapTransition, new(taken.Target.Tier, taken.Target.Index, 0), ahead, (byte)taken.Node));

        void TellProp(byte id, Vector3 at, float yaw) =>
            joiner.Send(new CoopFx.FxMessage(CoopFx.Kind.PropRaised, at, id, CoopProps.PackYaw(yaw)));
    }
}
