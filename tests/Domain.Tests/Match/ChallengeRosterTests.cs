using Domain.Match.Challenge;
using SharedKernel.Identifiers;
using static Domain.Tests.Match.Arena;

namespace Domain.Tests.Match;

public class ChallengeRosterTests
{
    private readonly ChallengeRoster roster = new(ChallengeFormat.AuthoredSlots, Slots("A", "A", "B"));

    [Fact]
    public void The_first_place_is_kept_for_the_host()
    {
        Assert.Equal(new(Guest, 1, Slots("A", "A")[1]), roster.ClaimNext(Guest).Assignment);
        Assert.True(roster.ClaimNext(PlayerId.Parse("third")).Accepted);

        Assert.Equal(RosterClaimCode.Full, roster.ClaimNext(Host).Code);
        Assert.False(roster.TryGetPlayerAt(0, out _));
        Assert.Equal(RosterClaimCode.DuplicatePlayer, roster.ClaimCreator(Guest).Code);
        Assert.Equal(RosterClaimCode.InvalidPlayer, roster.ClaimCreator(default).Code);
        Assert.True(roster.ClaimCreator(Host).Accepted);
        Assert.Equal(RosterClaimCode.ReservedHostSlotUnavailable, roster.ClaimCreator(Bot).Code);
        Assert.True(roster.IsFull);
    }

    [Fact]
    public void Bots_take_free_places_and_give_them_back()
    {
        Assert.Equal(
            [false, false, false, true, false, false],
            [
                roster.ReserveBot(0, Bot), roster.ReserveBot(3, Bot), roster.ReserveBot(1, default),
                roster.ReserveBot(1, Bot), roster.ReserveBot(1, Guest), roster.ReserveBot(2, Bot),
            ]);
        Assert.Equal((true, true, 1, 0), (roster.HasBots, roster.IsBot(Bot), roster.ConnectedCount, roster.ConnectedHumanCount));
        Assert.Equal(2, roster.ClaimNext(Guest).Assignment.SlotIndex);
        Assert.False(roster.AreHumanSlotsConnected);
        roster.ClaimCreator(Host);
        Assert.True(roster.AreHumanSlotsConnected);

        Assert.Equal([false, true, false], [roster.ReleaseBot(0), roster.ReleaseBot(1), roster.ReleaseBot(1)]);
        Assert.Equal(1, roster.ClaimNext(PlayerId.Parse("late")).Assignment.SlotIndex);
    }

    [Fact]
    public void A_disconnected_player_keeps_his_place_in_the_challenge()
    {
        roster.ClaimCreator(Host);

        Assert.Equal([true, false], [roster.Detach(Host), roster.Detach(Host)]);
        Assert.Equal((1, 0), (roster.Count, roster.ConnectedCount));
        Assert.Equal([true, false, false], [roster.Reconnect(Host), roster.Reconnect(Host), roster.Reconnect(default)]);
        Assert.Equal(1, roster.ConnectedCount);
        Assert.Equal([true, false], [roster.Release(Host), roster.Release(Host)]);
        Assert.Equal((0, -1), (roster.Count, roster.IndexOf(Host)));
    }

    [Fact]
    public void A_challenge_needs_places_that_differ_and_sides_that_fight()
    {
        static object Made(params ChallengeRosterSlot[] slots) => new ChallengeRoster(ChallengeFormat.OneVsOne, slots);
        static CatalogId Id(string text) => CatalogId.Parse(text);
        var first = Slots("A")[0];

        Refused.For("format", () => new ChallengeRoster(0, null!));
        Refused.For("villageSlots", () => new ChallengeRoster(ChallengeFormat.OneVsOne, null!));
        Refused.For("villageSlots", "A challenge roster requires at least two", () => Made(first));
        Refused.For("slots", "Authored roster slots cannot be empty.", () => Made(first, default));
        Refused.For("slots", "Authored roster slot IDs must be unique.", () => Made(first, first));
        Refused.For(
            "slots", "Authored roster village IDs must be unique.",
            () => Made(first, new(Id("other"), first.VillageId, Id("B"))));
        Refused.For("slots", "A challenge requires at least two opposing teams.", () => Made(Slots("A", "A")));
        Refused.For("value", "A challenge ID must be positive.", () => new ChallengeId(0));
        Refused.For("teamId", "A roster slot requires a team ID.", () => new ChallengeRosterSlot(Id("v"), default));
        Refused.For("code", () => RosterClaim.Reject(RosterClaimCode.Accepted, Host));
        Refused.For("assignment", () => RosterClaim.Accept(default));
    }
}
