using Domain.Match.Challenge;
using Domain.Match.Elimination;
using SharedKernel.Identifiers;

namespace Domain.Tests.Match;

public class ParticipantEliminationTests
{
    [Theory]
    [InlineData("A B C", "B2 A1 C3", "- C3 draw")]
    [InlineData("A B C", "B2 B2 A1 A1", "- - C3 -")]
    [InlineData("A A B B", "B3 B4", "- A1")]
    [InlineData("A A B B", "A1 B3 B4 A2", "- - A2 draw")]
    public void The_last_side_that_stands_wins(string teams, string fallen, string decisions)
    {
        var tracker = ParticipantEliminationTracker.FromRoster(Arena.Slots(teams.Split(' ')));

        for (var match = 0; match < 2; match++)
        {
            Assert.Equal(decisions, string.Join(' ', fallen.Split(' ').Select(slot => Told(tracker.MarkDefeated(Id(slot))))));
            tracker.Reset();
        }
    }

    [Fact]
    public void Without_teams_each_participant_fights_alone()
    {
        var tracker = new ParticipantEliminationTracker([Id("A"), Id("B")]);

        Assert.Equal("B", Told(tracker.MarkDefeated(Id("A"))));
        Assert.False(tracker.Contains(Id("a")));
        Refused.For("slotId", "The defeated participant is not part of this match.", () => tracker.MarkDefeated(Id("a")));
    }

    [Fact]
    public void Participants_are_two_or_more_and_differ()
    {
        const string Slots = "participantSlotIds";
        Refused.For(Slots, "Elimination tracking requires at least two", () => new ParticipantEliminationTracker(null!));
        Refused.For(Slots, "Elimination tracking requires at least two", () => new ParticipantEliminationTracker([Id("A")]));
        Refused.For(Slots, "Participant slots require stable IDs.", () => new ParticipantEliminationTracker([Id("A"), default]));
        Refused.For(Slots, "Participant slot IDs must be unique.", () => new ParticipantEliminationTracker([Id("A"), Id("A")]));
        Refused.For(Slots, () => ParticipantEliminationTracker.FromRoster(new ChallengeRosterSlot[2]));
        Refused.For("slots", () => ParticipantEliminationTracker.FromRoster(null!));
        Refused.For("slotId", () => ParticipantEliminationDecision.Victory(default));
    }

    private static CatalogId Id(string text) => CatalogId.Parse(text);

    private static string Told(ParticipantEliminationDecision decision) =>
        !decision.WinnerSlotId.IsEmpty ? decision.WinnerSlotId.Value : decision.MatchEnded ? "draw" : "-";
}
