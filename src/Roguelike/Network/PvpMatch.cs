namespace Roguelike.Network;

/// <summary>
/// A match in which each hero fights for himself. It begins before its session does, and ends with the scene. The host seats the
/// fighters, counts their kills and revives them. A guest knows only the phase, the clock and the winner.
/// </summary>
public sealed partial class PvpMatch : Component
{
    /// <summary>Seconds for which the result is shown.</summary>
    private const float ResultSeconds = 3;

    /// <summary>Seconds that a guest's clock runs on after the host's last word. A host who is silent for longer has paused.</summary>
    private const float HostSilenceSeconds = 1.5f;

    /// <summary>Seconds by which the host's time may lag without turning a guest's clock back, since its seconds would flicker.</summary>
    private const float ClockTolerance = .25f;

    private readonly List<Fighter> fighters = [];
    private RoguelikeGameController game = null!;
    // Settings of the session for shared runs, which this match replaces.
    private (ushort Port, int Most, long Handshake) sessionBefore;
    // Scene times at which the fight began, at which the run ends after it, and at which guests hear of its state again.
    private double liveSince, overAt, nextRelay;
    // On a guest's machine: the seconds that were left when the host last told them, and the real time of that.
    private float hostSecondsLeft;
    private double hostTimeReceivedAt;

    /// <summary>Waiting for enough fighters, fighting, or showing the result. The numbers are sent to guests.</summary>
    public enum Phase : byte
    {
        Waiting, Live, Over,
    }

    public static PvpMatch? Current { get; private set; }

    public static bool Active => Current != null;

    /// <summary>The hero of this machine's player while there is a match, otherwise null.</summary>
    public static PlayerController? Viewer => Current != null ? Current.game.Hero : null;

    public static float HealScale => Active ? PvpRules.HealScale : 1;

    public static int KillTarget => (int)MathF.Round(WaveManager.Tuned(BalanceNumbers.PvpKills, PvpRules.KillTarget));

    public static float MatchSeconds => WaveManager.Tuned(BalanceNumbers.PvpSeconds, PvpRules.MatchSeconds);

    public Phase Stage { get; private set; }

    /// <summary>Seat of the winner; -1 before the end, and after a draw.</summary>
    public int WinnerSeat { get; private set; } = -1;

    /// <summary>Seconds until the match ends, or 0 unless heroes fight. A guest counts on from what the host said last.</summary>
    public float SecondsLeft
    {
        get
        {
            if (Stage != Phase.Live) return 0;
            var left = RoguelikeNetworkManager.IsRemoteClient
                ? hostSecondsLeft - MathF.Min((float)(Clock.RealNow - hostTimeReceivedAt), HostSilenceSeconds)
                : MatchSeconds - (float)(Clock.SceneNow - liveSince);
            return MathF.Max(0, left);
        }
    }

    /// <summary>
    /// Prepares a match and its arena, and keeps its session apart from shared runs. Returns the present match if there is one.
    /// </summary>
    public static PvpMatch? Open(RoguelikeGameController? game)
    {
        if (Current != null || game == null) return Current;
        return game.Add<PvpMatch>();
    }

    /// <summary>Ends a match whose session has never begun.</summary>
    public static void Close()
    {
        if (Current == null || RoguelikeNetworkManager.IsNetworkActive) return;
        var match = Current;
        match.DestroyNow();
        match.RestoreSession();
        Rebuild();
        Log.Info("[PvP] session closed before it began");
    }

    /// <summary>Returns the name of a seat, such as P1.</summary>
    public static string Mark(int seat) => $"P{seat + 1}";

    /// <summary>Gives a hero his seat, his side and the boons that he has chosen.</summary>
    public void Enlist(PlayerController? hero, int seat, IReadOnlyDictionary<string, int> picks)
    {
        if (hero == null || Of(hero) is not null) return;
        Fighter fighter = new(hero, seat);
        fighters.Add(fighter);
        if (hero.Targetable != null) hero.Targetable.SetTeam(TeamOf(seat));
        if (hero.Health != null) hero.Health.OnDeath += () => HandleFall(fighter);
        Equip(fighter, picks);
        if (Stage == Phase.Live) Revive(fighter, "joined");
        Relay();
    }

    /// <summary>Sends the state of the match to the guests.</summary>
    public void Relay()
    {
        nextRelay = Clock.SceneNow + 1;
        CoopFx.Send(CoopFx.Kind.Pvp, default, Stage == Phase.Over ? WinnerSeat : SecondsLeft, (byte)Stage, reliable: true);
    }

    /// <summary>Called on a guest's machine with the state of the match.</summary>
    /// <param name="value">Seat of the winner once the match is over, before that the seconds that are left.</param>
    public void OnRelay(float value, byte phase)
    {
        var next = (Phase)Math.Min(phase, (byte)Phase.Over);
        if (next != Stage)
            Log.Info($"[PvP] client: match {next}{(next == Phase.Over ? $", winner {(value >= 0 ? Mark((int)value) : "draw")}" : "")}");
        Stage = next;
        if (next == Phase.Over) WinnerSeat = (int)value;
        if (next != Phase.Live) return;
        // If the host's time lags only a little, this machine's clock goes on undisturbed.
        var lag = value - SecondsLeft;
        hostSecondsLeft = lag is > 0 and < ClockTolerance ? SecondsLeft : value;
        hostTimeReceivedAt = Clock.RealNow;
    }

    /// <summary>Returns the place whose nearest rival is farthest away.</summary>
    public Vector3 SpawnPoint(PlayerController? hero)
    {
        List<Vector3> places = [], rivals = [];
        var arenas = Find.First<ArenaMapDirector>();
        if (arenas != null)
            foreach (var region in arenas.ActiveRegions())
                if (arenas.TryGetRegionSpawn(region, out var place)) places.Add(place);
        if (places.Count == 0)
            foreach (var yaw in (ReadOnlySpan<float>)[45, 135, 225, 315])
                places.Add(Vector3.Transform(new(0, 0, 12), Rotations.About(Vector3.UnitY, yaw)));
        foreach (var other in Find.All<PlayerController>())
            if (other != hero && other.Health != null && !other.Health.IsDead) rivals.Add(other.Transform.Position);
        return places[Math.Max(PvpRules.FarthestSpawn(places, rivals), 0)];
    }

    protected override void OnCreate()
    {
        (Current, game) = (this, Get<RoguelikeGameController>()!);
        var session = RoguelikeNetworkManager.Ready;
        sessionBefore = (session.Port, session.MostConnections, session.Discovery.Handshake);
        session.MostConnections = PvpRules.MaxPlayers;
        session.Port += PvpRules.PortOffset;
        session.Discovery.Handshake ^= PvpRules.HandshakeSalt;
        ArenaMapDirector.ArenaOverride = PvpRules.MapName;
        Rebuild();
        Log.Info($"[PvP] session opened: port {session.Port}, up to {PvpRules.MaxPlayers} heroes, arena {PvpRules.MapName}");
    }

    protected override void OnUpdate()
    {
        if (RoguelikeNetworkManager.Host is null) return;
        fighters.RemoveAll(static fighter => fighter.Hero == null);
        foreach (var fighter in fighters) Tick(fighter);
        switch (Stage)
        {
            case Phase.Waiting:
                if (fighters.Count >= PvpRules.MinPlayers) Begin();
                break;
            case Phase.Live:
                var mostKills = fighters.Max(static fighter => fighter.Stats.OrNull()?.Kills) ?? 0;
                if (PvpRules.Over(mostKills, (float)(Clock.SceneNow - liveSince), KillTarget, MatchSeconds))
                    End(mostKills < KillTarget ? "time" : "kill target");
                else if (Clock.SceneNow >= nextRelay) Relay();
                break;
            case Phase.Over:
                if (Clock.SceneNow >= overAt) game.TriggerGameOver();
                break;
        }
    }

    protected override void OnDestroy()
    {
        if (!ReferenceEquals(Current, this)) return;
        Current = null;
        ArenaMapDirector.ArenaOverride = null;
    }

    /// <summary>Returns the team of a seat. Each fighter has one of his own.</summary>
    internal static CombatTeam TeamOf(int seat) => seat switch
    {
        <= 0 => CombatTeam.Team1, 1 => CombatTeam.Team2, 2 => CombatTeam.Team3, _ => CombatTeam.Team4,
    };

    /// <summary>Builds the arena of the first wave anew.</summary>
    private static void Rebuild()
    {
        var arenas = Find.First<ArenaMapDirector>();
        if (arenas != null) arenas.BuildForWave(1, force: true);
    }

    private void RestoreSession()
    {
        var session = RoguelikeNetworkManager.Ready;
        (session.Port, session.MostConnections, session.Discovery.Handshake) = sessionBefore;
    }

    private void Tick(Fighter fighter)
    {
        var now = Clock.SceneNow;
        if (fighter.IsWarded && now >= fighter.WardUntil) Unward(fighter);
        if (fighter.SlowUntil >= 0 && now >= fighter.SlowUntil) SetSlow(fighter, 1);
        if (fighter.RespawnAt >= 0 && now >= fighter.RespawnAt && Stage != Phase.Over) Revive(fighter, "respawn");
    }

    private void Begin()
    {
        Stage = Phase.Live;
        liveSince = Clock.SceneNow;
        hits.Clear();
        foreach (var fighter in fighters)
        {
            if (fighter.Stats.OrNull() is { } stats) (stats.Deaths, stats.Assists, stats.Kills, stats.Damage) = (0, 0, 0, 0);
            Revive(fighter, "the fight begins");
        }
        NewsFeed.TellAll($"The fight begins! First to {KillTarget} kills", 3);
        Log.Info($"[PvP] match live: {fighters.Count} heroes, first to {KillTarget} kills or {MatchSeconds:0} s");
        Relay();
    }

    private void End(string reason)
    {
        var seated = fighters.OrderBy(static fighter => fighter.Seat).ToArray();
        var winner = PvpRules.Winner(
            [.. seated.Select(static fighter => fighter.Stats.OrNull()?.Kills ?? 0)],
            [.. seated.Select(static fighter => fighter.Stats.OrNull()?.Deaths ?? 0)]);
        WinnerSeat = winner < 0 ? -1 : seated[winner].Seat;
        Stage = Phase.Over;
        overAt = Clock.SceneNow + ResultSeconds;
        foreach (var fighter in fighters)
            if (fighter.IsWarded) Unward(fighter);
        NewsFeed.TellAll(WinnerSeat < 0 ? "The fight ends in a draw" : $"{Mark(WinnerSeat)} wins the fight!", 3);
        Log.Info(
            $"[PvP] match over ({reason}) after {Clock.SceneNow - liveSince:0} s: "
            + $"winner {(WinnerSeat < 0 ? "draw" : Mark(WinnerSeat))}; score {Score()}");
        Relay();
    }

    /// <summary>
    /// Sets a fighter down far from the others with full health, where he and his player look into the arena, and protects him for a
    /// moment.
    /// </summary>
    private void Revive(Fighter fighter, string why)
    {
        var (hero, place) = (fighter.Hero, SpawnPoint(fighter.Hero));
        var inward = -Ground.Flat(place);
        ArenaMapDirector.MoveBody(hero, place, inward.LengthSquared() > .01f ? Rotations.Look(inward) : Quaternion.Identity);
        hero.SetCameraFacing(Ground.Yaw(inward));
        fighter.RespawnAt = -1;
        if (hero.Health != null)
        {
            hero.ReviveIfDowned(1, "pvp respawn");
            hero.Health.Heal(hero.Health.MaxHealth);
        }
        fighter.WardUntil = Clock.SceneNow + PvpRules.WardSeconds;
        SetWard(fighter, on: true);
        Log.Info($"[PvP] {Mark(fighter.Seat)} rises ({why}) at ({place.X:0.0},{place.Z:0.0}), warded {PvpRules.WardSeconds:0.#}s");
    }

    private void Unward(Fighter fighter)
    {
        fighter.WardUntil = -1;
        SetWard(fighter, on: false);
        Log.Info($"[PvP] {Mark(fighter.Seat)} ward ends");
    }

    private static void SetWard(Fighter fighter, bool on)
    {
        if (fighter.Hero.Targetable != null) fighter.Hero.Targetable.Receiver.SetDamageEnabled(!on);
        fighter.Hero.Get<HeroNetwork>()?.ServerWard(on);
    }

    private string Score() => string.Join(' ', fighters.Where(static fighter => fighter.Hero != null).OrderBy(static fighter => fighter.Seat).Select(
        static fighter => fighter.Stats.OrNull() is { } stats
            ? $"{Mark(fighter.Seat)} {stats.Kills}/{stats.Assists}/{stats.Deaths}" : Mark(fighter.Seat)));

    /// <summary>A hero in the match, and what the match remembers of him. A time below 0 means that there is none.</summary>
    private sealed class Fighter(PlayerController hero, int seat)
    {
        public PlayerController Hero => hero;

        public int Seat => seat;

        public CoopRunStats? Stats => hero != null ? hero.Get<CoopRunStats>() : null;

        public double RespawnAt { get; set; } = -1;

        public double WardUntil { get; set; } = -1;

        public double LastKnockback { get; set; } = double.NegativeInfinity;

        public float SlowScale { get; set; } = 1;

        public double SlowUntil { get; set; } = -1;

        public bool IsWarded => WardUntil >= 0;
    }
}
