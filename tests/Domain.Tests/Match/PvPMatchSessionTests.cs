using Domain.Match.Challenge;
using Domain.Match.Session;
using SharedKernel.Identifiers;
using static Domain.Tests.Match.Arena;

namespace Domain.Tests.Match;

public class PvPMatchSessionTests
{
    /// <summary>Sequences of calls. Each line has the call, the session's answer, what it asks of the host, and its state after that.</summary>
    public static TheoryData<ChallengeFormat, string[]> Stories => new()
    {
        {
            // A duel.
            ChallengeFormat.OneVsOne,
            [
                "join guest: InvalidState, Idle WaitingForPlayers",
                "open host: Accepted host A1 publish, OpenChallenge WaitingForPlayers",
                "open guest: InvalidState, OpenChallenge WaitingForPlayers",
                "join host: DuplicatePlayer, OpenChallenge WaitingForPlayers",
                "join : InvalidPlayer, OpenChallenge WaitingForPlayers",
                "join guest: Accepted guest B2 start publish, MatchInProgress Running",
                "reconnect guest: InvalidState, MatchInProgress Running",
                "abandon: InvalidState, MatchInProgress Running",
                "leave guest: Accepted guest B2 publish pause, MatchInProgress Paused",
                "reconnect host: DuplicatePlayer, MatchInProgress Paused",
                "reconnect bot: PlayerNotFound, MatchInProgress Paused",
                "leave host: Accepted host A1 publish pause give-up-later, MatchInProgress Paused",
                "reconnect host: Accepted host A1 publish stay, MatchInProgress Paused",
                "abandon: InvalidState, MatchInProgress Paused",
                "reconnect guest: Accepted guest B2 publish resume stay, MatchInProgress Running",
                "complete: Accepted reset publish, Resetting Ended",
                "complete: NoChange, Resetting Ended",
                "leave host: InvalidState, Resetting Ended",
                "finish: Accepted publish, Idle WaitingForPlayers",
                "finish: InvalidState, Idle WaitingForPlayers",
                "complete: InvalidState, Idle WaitingForPlayers",
                "open guest: Accepted guest A1 publish, OpenChallenge WaitingForPlayers",
                "join host: Accepted host B2 start publish, MatchInProgress Running",
            ]
        },
        {
            // A match against a bot.
            ChallengeFormat.AuthoredSlots,
            [
                "open host: Accepted host A1 publish, OpenChallenge WaitingForPlayers",
                "start host: InvalidState, OpenChallenge WaitingForPlayers",
                "bot: OpenChallenge WaitingForPlayers",
                "join guest: RosterFull, OpenChallenge WaitingForPlayers",
                "start bot: InvalidState, OpenChallenge WaitingForPlayers",
                "start host: Accepted host A1 start publish, MatchInProgress Running",
                "leave host: Accepted host A1 publish pause give-up-later, MatchInProgress Paused",
                "abandon: Accepted reset publish, Resetting Ended",
            ]
        },
        {
            // Bots don't play on when the last player, whose village has fallen, stops watching.
            ChallengeFormat.AuthoredSlots,
            [
                "open host: Accepted host A1 publish, OpenChallenge WaitingForPlayers",
                "bot: OpenChallenge WaitingForPlayers",
                "start host: Accepted host A1 start publish, MatchInProgress Running",
                "beat host: Accepted host A1 publish, MatchInProgress Running",
                "leave host: Accepted host A1 publish pause give-up-later, MatchInProgress Paused",
            ]
        },
        {
            // A host who leaves ends his challenge.
            ChallengeFormat.AuthoredSlots,
            [
                "open host: Accepted host A1 publish, OpenChallenge WaitingForPlayers",
                "join guest: Accepted guest B2 publish, OpenChallenge WaitingForPlayers",
                "leave guest: Accepted guest B2 publish, OpenChallenge WaitingForPlayers",
                "leave guest: PlayerNotFound, OpenChallenge WaitingForPlayers",
                "leave : InvalidPlayer, OpenChallenge WaitingForPlayers",
                "leave host: Accepted host A1 reset publish, Resetting Ended",
            ]
        },
        {
            // Admitted players who couldn't be put into the arena.
            ChallengeFormat.OneVsOne,
            [
                "open host: Accepted host A1 publish, OpenChallenge WaitingForPlayers",
                "fail guest: PlayerNotFound, OpenChallenge WaitingForPlayers",
                "join guest: Accepted guest B2 start publish, MatchInProgress Running",
                "fail guest: SpawnFailed, OpenChallenge WaitingForPlayers",
                "join guest: Accepted guest B2 start publish, MatchInProgress Running",
                "leave guest: Accepted guest B2 publish pause, MatchInProgress Paused",
                "reconnect guest: Accepted guest B2 publish resume stay, MatchInProgress Running",
                "fail-again guest: SpawnFailed, MatchInProgress Paused",
                "fail host: SpawnFailed, Idle WaitingForPlayers",
            ]
        },
    };

    [Theory]
    [MemberData(nameof(Stories))]
    public void A_match_session_passes_through_the_right_states(ChallengeFormat format, string[] lines) => Follow(Session(format, "A", "B"), lines);

    [Fact]
    public void A_match_does_not_wait_for_defeated_players() => Follow(
        Session(ChallengeFormat.AuthoredSlots, "A", "B", "C", "D"),
        [
            "open host: Accepted host A1 publish, OpenChallenge WaitingForPlayers",
            "join guest: Accepted guest B2 publish, OpenChallenge WaitingForPlayers",
            "join third: Accepted third C3 publish, OpenChallenge WaitingForPlayers",
            "beat third: InvalidState, OpenChallenge WaitingForPlayers",
            "join fourth: Accepted fourth D4 publish, OpenChallenge WaitingForPlayers",
            "start host: Accepted host A1 start publish, MatchInProgress Running",
            "beat fourth: Accepted fourth D4 publish, MatchInProgress Running",
            "beat fourth: NoChange, MatchInProgress Running",
            "leave fourth: Accepted fourth D4 publish, MatchInProgress Running",
            "leave fourth: NoChange, MatchInProgress Running",
            "reconnect fourth: Accepted fourth D4 publish, MatchInProgress Running",
            "fail-again fourth: SpawnFailed, MatchInProgress Running",
            "leave third: Accepted third C3 publish pause, MatchInProgress Paused",
            "reconnect fourth: Accepted fourth D4 publish stay, MatchInProgress Paused",
            // The third player's village falls at the moment when his connection is lost.
            "beat third: Accepted third C3 publish resume, MatchInProgress Running",
            // As long as a player watches, the match isn't given up.
            "leave host: Accepted host A1 publish pause, MatchInProgress Paused",
            "leave guest: Accepted guest B2 publish pause, MatchInProgress Paused",
            "abandon: InvalidState, MatchInProgress Paused",
            "leave fourth: Accepted fourth D4 publish pause give-up-later, MatchInProgress Paused",
            "abandon: Accepted reset publish, Resetting Ended",
        ]);

    [Fact]
    public void A_lost_connection_may_be_reported_twice()
    {
        var session = Session(ChallengeFormat.OneVsOne, "A", "B");
        session.OpenChallenge(Host, " duel ");
        session.Join(Guest);
        session.Disconnect(Guest);

        Assert.Equal(" duel ", session.Title);
        Assert.Equal(MatchTransitionCode.NoChange, session.Disconnect(Guest).Code);
        Assert.Throws<InvalidOperationException>(() => session.RejectAdmission(Guest, true));
        Refused.For("title", "A challenge title must contain text.", () => session.OpenChallenge(Host, " "));
        Assert.Equal((MatchWorkerState.MatchInProgress, MatchSessionPhase.Paused), (session.State, session.Phase));
    }

    [Fact]
    public void Only_an_empty_lobby_changes_its_format()
    {
        var duel = Session(ChallengeFormat.AuthoredSlots, "A", "B");

        Assert.True(duel.TryConfigureLobby(ChallengeFormat.OneVsOne));
        Assert.False(duel.TryConfigureLobby(0));
        Assert.Equal((ChallengeFormat.OneVsOne, PvPMatchClassification.Ranked), (duel.Format, duel.Classification));
        duel.Roster.ReserveBot(1, Bot);
        Assert.Equal(PvPMatchClassification.UnrankedPractice, duel.Classification);
        Assert.False(duel.TryConfigureLobby(ChallengeFormat.AuthoredSlots));

        var melee = Session(ChallengeFormat.AuthoredSlots, "A", "B", "C");
        Assert.False(melee.TryConfigureLobby(ChallengeFormat.OneVsOne));
        Assert.Equal(PvPMatchClassification.UnrankedPractice, melee.Classification);
    }

    private static void Follow(PvPMatchSession session, string[] lines)
    {
        foreach (var line in lines)
        {
            var call = line[..line.IndexOf(':')];
            var before = session.State;
            var answer = Call(session, call);
            var told = answer is { } given ? $"{Told(given)}, " : "";
            Assert.Equal(line, $"{call}: {told}{session.State} {session.Phase}");
            if (answer is { Accepted: true } accepted)
                Assert.Equal((before, session.State), (accepted.PreviousState, accepted.CurrentState));
            Assert.Equal(session.State == MatchWorkerState.Idle, session.Title == "");
        }
    }

    private static PvPMatchSession Session(ChallengeFormat format, params string[] teams) =>
        new(MatchSessionId.New(), new(1), format, Slots(teams));

    private static MatchTransition? Call(PvPMatchSession session, string call)
    {
        var words = call.Split(' ');
        PlayerId.TryParse(words.ElementAtOrDefault(1), out var player);
        switch (words[0])
        {
            case "bot":
                session.Roster.ReserveBot(1, Bot);
                return null;
            case "open": return session.OpenChallenge(player, "Duel");
            case "join": return session.Join(player);
            case "start": return session.StartBotMatch(player);
            case "beat": return session.MarkDefeated(player);
            case "leave": return session.Disconnect(player);
            case "reconnect": return session.Reconnect(player);
            case "fail": return session.RejectAdmission(player, false);
            case "fail-again": return session.RejectAdmission(player, true);
            case "abandon": return session.Abandon();
            case "complete": return session.Complete();
            default: return session.FinishReset();
        }
    }

    private static string Told(MatchTransition answer)
    {
        if (answer.Code != MatchTransitionCode.Accepted) return $"{answer.Code}";
        (bool Asked, string Word)[] requests =
        [
            (!answer.AffectedPlayer.IsEmpty, $"{answer.AffectedPlayer} {answer.AssignedVillage}"),
            (answer.StartMatch, "start"), (answer.ScheduleReset, "reset"), (answer.PublishStatus, "publish"),
            (answer.PauseMatch, "pause"), (answer.ResumeMatch, "resume"),
            (answer.ScheduleAbandonment, "give-up-later"), (answer.CancelAbandonment, "stay"),
        ];
        return string.Join(' ', requests.Where(request => request.Asked).Select(request => request.Word).Prepend("Accepted"));
    }
}
