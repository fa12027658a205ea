using Application.Match.Remote;
using Application.Match.Worker;
using Application.Tests.Match.Remote;
using Domain.Match.Challenge;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Tests.Match.Worker;

/// <summary>Matches in two arenas of one process, which share their admission and their clock.</summary>
public class MatchLifeTests
{
    private readonly RemoteWorld host = new();
    private readonly Arena valley, crossroads;

    public MatchLifeTests()
    {
        valley = new(host, 1, ChallengeFormat.OneVsOne, "A", "B");
        crossroads = new(host, 2, ChallengeFormat.AuthoredSlots, "A", "B", "C", "D");
    }

    [Fact]
    public void Two_matches_live_side_by_side()
    {
        // A duel in the valley.
        var murat = valley.Comes("murat");
        valley.Life.Announce(murat, " Come on ", "", ChallengeFormat.OneVsOne);
        valley.Life.Admit(murat);
        valley.Told("way back", "murat at 0", "OpenChallenge 1/2");
        Assert.Equal(("Come on", "Challenger"), (valley.Life.Report.Title, valley.Life.Report.HostName));
        var zaur = valley.Comes("zaur");
        valley.Life.Admit(zaur);
        valley.Told("way back", "zaur at 1", "begin", "pace 1", "MatchInProgress 2/2");
        valley.Turned("late", "Someone else took that challenge. Pick another.");

        // A host with two bots waits at the crossroads for a fourth player.
        var adam = crossroads.Comes("adam");
        crossroads.Life.Announce(adam, "Melee", "Adam", ChallengeFormat.AuthoredSlots);
        crossroads.Life.Admit(adam);
        crossroads.Life.SetBot(adam, 1, true);
        crossroads.Life.SetBot(adam, 2, true);
        var lema = crossroads.Comes("lema");
        crossroads.Life.SetBot(lema, 3, true);
        crossroads.Life.Admit(lema);
        crossroads.Life.Start(lema);
        crossroads.Life.Start(adam);
        crossroads.Told(
            "way back", "adam at 0", "OpenChallenge 1/4", "OpenChallenge 2/4", "OpenChallenge 3/4",
            "way back", "lema at 3", "OpenChallenge 4/4", "begin", "pace 1", "MatchInProgress 4/4");

        // Zaur loses his connection. Only his match waits, and he returns before his old connection is known to be dead.
        Pass(59);
        valley.Life.HandleDisconnect(zaur);
        valley.Life.HandleDisconnect(zaur);
        valley.Told("pace 0", "MatchInProgress 1/2");
        Assert.False(valley.Life.Authorize(PlayerId.Parse("murat")).IsSuccess);
        Assert.True(crossroads.Life.Authorize(PlayerId.Parse("adam")).IsSuccess);
        crossroads.Told();
        zaur = valley.Comes("zaur", returns: true);
        valley.Life.Admit(zaur);
        valley.Told("way back", "zaur at 1", "pace 1", "MatchInProgress 2/2");
        var again = valley.Comes("zaur", returns: true);
        valley.Life.Admit(again);
        valley.Told(
            "pace 0", "MatchInProgress 1/2", $"close {zaur} You are now playing on another device.",
            "way back", "zaur at 1", "pace 1", "MatchInProgress 2/2");

        // Lema gives up. The others don't wait for him, and his orders are refused.
        crossroads.Life.Withdraw(lema);
        crossroads.Told("village 3 falls", "MatchInProgress 4/4");
        Assert.Equal("The player has no assigned village.", crossroads.Life.Authorize(PlayerId.Parse("lema")).Message);
        crossroads.Life.HandleDisconnect(lema);
        crossroads.Told("MatchInProgress 3/4");

        // Both players leave the valley. Five minutes later their match is given up, and eight seconds after that the arena is loaded
        // anew.
        valley.Life.HandleDisconnect(murat);
        valley.Life.HandleDisconnect(again);
        valley.Told("pace 0", "MatchInProgress 1/2", "pace 0", "MatchInProgress 0/2");
        Pass(299);
        valley.Told();
        Pass(1);
        valley.Told("pace 0", "Resetting 0/2");
        crossroads.Told("way back");
        valley.Turned("zaur", "Match ended or expired.", returns: true);
        Pass(8);
        valley.Told("reload");
        Assert.Null(valley.Life.MakeOffer());
        valley.Life.OpenArena();
        valley.Told("pace 0", "Idle 0/2");

        // Adam wins.
        crossroads.Life.Fell(1);
        crossroads.Life.Fell(2);
        crossroads.Life.End(0);
        crossroads.Life.End(-1);
        Assert.Equal((0, MatchSessionPhase.Ended), (crossroads.Life.Report.Winner, crossroads.Life.Report.Phase));
        crossroads.Told("MatchInProgress 3/4", "MatchInProgress 3/4", "pace 0", "Resetting 3/4");
        Pass(8);
        crossroads.Told($"close {adam} ", "reload");
    }

    [Fact]
    public void A_player_who_cannot_be_admitted_leaves_no_trace_in_the_match()
    {
        var murat = valley.Comes("murat");
        valley.Life.Announce(murat, "Duel", "Murat", ChallengeFormat.OneVsOne);
        valley.Turned("zaur", "Someone else took that challenge. Pick another.", announces: true);
        valley.IsBroken = true;
        Assert.Throws<IOException>(() => valley.Life.Admit(murat));
        valley.Told("way back", $"close {murat} Match ended or expired.", "Idle 0/2");
        valley.IsBroken = false;
        valley.Turned("zaur", "Someone else took that challenge. Pick another.");

        // The next challenger finds the arena free. When two players were given the same id, only the first is admitted.
        var zaur = valley.Comes("zaur");
        valley.Life.Announce(zaur, "Duel", "Zaur", ChallengeFormat.OneVsOne);
        valley.Life.Admit(zaur);
        valley.Told("way back", "zaur at 0", "OpenChallenge 1/2");
        valley.Turned("zaur", "Someone else took that challenge. Pick another.");
        valley.Life.Withdraw(zaur);
        valley.Told("pace 0", "Resetting 0/2");
        Pass(8);
        valley.Told($"close {zaur} ", "reload");
    }

    [Fact]
    public void A_player_who_leaves_an_open_challenge_is_disconnected()
    {
        var (_, lema) = Melee();
        crossroads.Forget();
        crossroads.Life.Withdraw(lema);
        crossroads.Told("OpenChallenge 1/4", $"close {lema} Match left.");
    }

    [Fact]
    public void A_match_waits_only_a_limited_time_for_a_disconnected_player()
    {
        var (murat, zaur) = Duel();
        valley.Life.HandleDisconnect(zaur);
        valley.Told("pace 0", "MatchInProgress 1/2");
        Pass(0);
        Pass(59);
        Assert.Equal((1, 0), (valley.Life.SecondsLeft(PlayerId.Parse("zaur")), valley.Life.SecondsLeft(PlayerId.Parse("murat"))));

        // While no rival waits for Zaur, his time doesn't run out. When Murat returns, Zaur has all of it again.
        valley.Life.HandleDisconnect(murat);
        Pass(100);
        murat = valley.Comes("murat", returns: true);
        valley.Life.Admit(murat);
        Pass(0);
        Pass(59);
        valley.Told("pace 0", "MatchInProgress 0/2", "way back", "murat at 0", "MatchInProgress 1/2");
        Pass(1);
        valley.Told("village 1 is abandoned", "pace 1", "MatchInProgress 1/2", "way back");
        valley.Life.End(0);
        valley.Turned("zaur", "Match ended or expired.", returns: true, earlier: ["pace 0", "Resetting 1/2"]);
    }

    /// <summary>Such a match once stood still for five minutes, and was then given up.</summary>
    [Fact]
    public void A_match_in_which_a_player_only_watches_waits_no_longer_for_a_disconnected_one()
    {
        var (adam, lema) = Melee();
        crossroads.Life.SetBot(adam, 2, true);
        crossroads.Life.SetBot(adam, 3, true);
        crossroads.Life.Start(adam);
        crossroads.Life.Withdraw(adam);
        crossroads.Life.HandleDisconnect(lema);
        Pass(0);
        crossroads.Forget();
        Pass(60);
        crossroads.Told("village 1 is abandoned", "pace 1", "MatchInProgress 3/4", "way back");
    }

    [Fact]
    public void A_challenge_is_closed_for_all_when_its_host_leaves()
    {
        var (adam, lema) = Melee();
        crossroads.Told("way back", "adam at 0", "OpenChallenge 1/4", "way back", "lema at 1", "OpenChallenge 2/4");
        crossroads.Life.HandleDisconnect(adam);
        crossroads.Told("pace 0", "Resetting 1/4", $"close {lema} The host has withdrawn the challenge.");
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(600, 600)]
    public void A_worker_that_nobody_uses_ends(int limit, int rest)
    {
        WorkerRetirement retirement = new(TimeSpan.FromSeconds(limit), host.Clock);
        var murat = valley.Comes("murat");
        valley.Life.Announce(murat, "", "", ChallengeFormat.OneVsOne);
        valley.Life.Admit(murat);
        Pass(1000);
        Assert.False(IsDue(0));
        valley.Life.Withdraw(murat);
        Pass(8);
        valley.Life.OpenArena();
        Assert.False(IsDue(1));
        Pass(rest);
        Assert.True(IsDue(0));
        Assert.False(new WorkerRetirement(null, host.Clock).IsDue([], 0));

        bool IsDue(int connections) => retirement.IsDue([valley.Life.Report, crossroads.Life.Report], connections);
    }

    private (int Murat, int Zaur) Duel()
    {
        var (murat, zaur) = (valley.Comes("murat"), valley.Comes("zaur"));
        valley.Life.Announce(murat, "Duel", "Murat", ChallengeFormat.OneVsOne);
        valley.Life.Admit(murat);
        valley.Life.Admit(zaur);
        valley.Forget();
        return (murat, zaur);
    }

    private (int Adam, int Lema) Melee()
    {
        var (adam, lema) = (crossroads.Comes("adam"), crossroads.Comes("lema"));
        crossroads.Life.Announce(adam, "Melee", "Adam", ChallengeFormat.AuthoredSlots);
        crossroads.Life.Admit(adam);
        crossroads.Life.Admit(lema);
        return (adam, lema);
    }

    private void Pass(double seconds)
    {
        host.Clock.Pass(seconds);
        valley.Life.Update();
        crossroads.Life.Update();
    }

    /// <summary>An arena that records what its match asks of it.</summary>
    private sealed class Arena : IMatchActions
    {
        private readonly List<string> deeds = [];
        private readonly RemoteWorld host;
        private readonly PvPMatchSession session;

        public Arena(RemoteWorld host, int challenge, ChallengeFormat format, params string[] teams)
        {
            this.host = host;
            session = new(
                MatchSessionId.New(), new(challenge), format,
                [.. teams.Select((team, i) => new ChallengeRosterSlot(CatalogId.Parse($"village.{i}"), CatalogId.Parse(team)))]);
            Life = new(session, this, host.Door, host.Tickets, host.Clock);
            Life.OpenArena();
            Told("pace 0", $"Idle 0/{teams.Length}");
        }

        public MatchRunner Life { get; }

        public bool IsBroken { get; set; }

        public int Comes(string player, bool returns = false) => host.Enter(player, session.SessionId, returns);

        /// <summary>Expects a player who asks to be admitted to be turned away with these words.</summary>
        public void Turned(string player, string words, bool returns = false, bool announces = false, params string[] earlier)
        {
            var connection = Comes(player, returns);
            if (announces) Life.Announce(connection, "Mine", player, session.Format);
            else Life.Admit(connection);
            Told([.. earlier, $"close {connection} {words}"]);
        }

        public void Forget() => deeds.Clear();

        /// <summary>Expects these calls since the last check, and no others.</summary>
        public void Told(params string[] expected)
        {
            Assert.Equal(expected, deeds);
            deeds.Clear();
        }

        public bool TrySeat(int connection, RosterAssignment place)
        {
            if (IsBroken) throw new IOException("There is no village.");
            deeds.Add($"{place.Player} at {place.SlotIndex}");
            return true;
        }

        public void Begin() => deeds.Add("begin");

        public void SetPace(float pace) => deeds.Add($"pace {pace}");

        public void Surrender(RosterAssignment place, bool isLost)
        {
            deeds.Add($"village {place.SlotIndex} {(isLost ? "is abandoned" : "falls")}");
            Life.Fell(place.SlotIndex);
        }

        public void Publish(MatchReport report) => deeds.Add($"{report.State} {report.ConnectedPlayers}/{report.Places}");

        public void Tell(int connection, ChallengeOffer wayBack)
        {
            Assert.True(host.Tickets.TryRead(wayBack.Ticket, out _, out _));
            deeds.Add("way back");
        }

        public void Close(int connection, string words) => deeds.Add($"close {connection} {words}");

        public void Reload() => deeds.Add("reload");
    }
}
