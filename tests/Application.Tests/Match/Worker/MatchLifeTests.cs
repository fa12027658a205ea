using Application.Match.Remote;
using Application.Match.Worker;
using Application.Tests.Match.Remote;
using Domain.Match.Challenge;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Tests.Match.Worker;

/// <summary>Two arenas of one process, behind one door and under one clock.</summary>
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
        valley.Told("murat at 0", "OpenChallenge 1/2", "way back");
        Assert.Equal(("Come on", "Challenger"), (valley.Life.Report.Title, valley.Life.Report.HostName));
        var zaur = valley.Comes("zaur");
        valley.Life.Admit(zaur);
        valley.Told("zaur at 1", "begin", "pace 1", "MatchInProgress 2/2", "way back");
        valley.Turned("late", "Someone else took that challenge. Pick another.");

        // A host with two bots waits at the crossroads for a fourth.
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
            "adam at 0", "OpenChallenge 1/4", "way back", "OpenChallenge 2/4", "OpenChallenge 3/4",
            "lema at 3", "OpenChallenge 4/4", "way back", "begin", "pace 1", "MatchInProgress 4/4");

        // Zaur is lost. Only his match waits, and he gets back before his old connection is known to be dead.
        Pass(59);
        valley.Life.Lose(zaur);
        valley.Life.Lose(zaur);
        valley.Told("pace 0", "MatchInProgress 1/2");
        Assert.False(valley.Life.Authorize(PlayerId.Parse("murat")).IsSuccess);
        Assert.True(crossroads.Life.Authorize(PlayerId.Parse("adam")).IsSuccess);
        crossroads.Told();
        zaur = valley.Comes("zaur", returns: true);
        valley.Life.Admit(zaur);
        valley.Told("zaur at 1", "pace 1", "MatchInProgress 2/2", "way back");
        var again = valley.Comes("zaur", returns: true);
        valley.Life.Admit(again);
        valley.Told(
            "pace 0", "MatchInProgress 1/2", $"close {zaur} You play on from another place.",
            "zaur at 1", "pace 1", "MatchInProgress 2/2", "way back");

        // Lema gives up; nobody waits for him or hears him any more.
        crossroads.Life.Withdraw(lema);
        crossroads.Told("village 3 falls", "MatchInProgress 4/4");
        Assert.Equal("The player has no assigned village.", crossroads.Life.Authorize(PlayerId.Parse("lema")).Message);
        crossroads.Life.Lose(lema);
        crossroads.Told("MatchInProgress 3/4");

        // Everyone leaves the valley. Five minutes later it is given up, and eight seconds after that made anew.
        valley.Life.Lose(murat);
        valley.Life.Lose(again);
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
    public void Whoever_cant_be_seated_has_never_come()
    {
        var murat = valley.Comes("murat");
        valley.Life.Announce(murat, "Duel", "Murat", ChallengeFormat.OneVsOne);
        valley.Turned("zaur", "Someone else took that challenge. Pick another.", announces: true);
        valley.IsBroken = true;
        Assert.Throws<IOException>(() => valley.Life.Admit(murat));
        valley.Told($"close {murat} Match ended or expired.", "Idle 0/2");
        valley.IsBroken = false;
        valley.Turned("zaur", "Someone else took that challenge. Pick another.");

        // The next one finds the arena free. A name that two have been given serves only the first.
        var zaur = valley.Comes("zaur");
        valley.Life.Announce(zaur, "Duel", "Zaur", ChallengeFormat.OneVsOne);
        valley.Life.Admit(zaur);
        valley.Told("zaur at 0", "OpenChallenge 1/2", "way back");
        valley.Turned("zaur", "Someone else took that challenge. Pick another.");
        valley.Life.Withdraw(zaur);
        valley.Told("pace 0", "Resetting 0/2");
        Pass(8);
        valley.Told($"close {zaur} ", "reload");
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

    private void Pass(double seconds)
    {
        host.Clock.Pass(seconds);
        valley.Life.Update();
        crossroads.Life.Update();
    }

    /// <summary>Writes down what its match does with it.</summary>
    private sealed class Arena : IMatchDeeds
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

        public MatchLife Life { get; }

        public bool IsBroken { get; set; }

        public int Comes(string player, bool returns = false) => host.Enter(player, session.SessionId, returns);

        /// <summary>Expects somebody who asks to be let in to be turned away with these words.</summary>
        public void Turned(string player, string words, bool returns = false, bool announces = false)
        {
            var connection = Comes(player, returns);
            if (announces) Life.Announce(connection, "Mine", player, session.Format);
            else Life.Admit(connection);
            Told($"close {connection} {words}");
        }

        /// <summary>Expects these deeds since the last time, and no others.</summary>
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

        public void Surrender(RosterAssignment place)
        {
            deeds.Add($"village {place.SlotIndex} falls");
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
