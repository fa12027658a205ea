using System.Net;
using Battlefield.Network;
using Domain.Match.Session;

namespace Battlefield.Tests.Network;

public sealed class OpenChallengesTests
{
    [Fact]
    public void A_machine_that_reports_thousands_of_challenges_leaves_the_others_in_the_list()
    {
        OpenChallenges challenges = new();
        for (var id = 1; id <= 5000; id++) Report(id, "10.0.0.6");
        Report(5001, "10.0.0.7");
        var listed = challenges.List("PvPArena").ToArray();
        Assert.InRange(listed.Length, 2, 200);
        Assert.Equal(5001, listed[^1].Id);

        void Report(long id, string machine) => challenges.TakeReport(
            new(new(new(id), "Face me", "Ida", MatchWorkerState.OpenChallenge, MatchSessionPhase.WaitingForPlayers, 1, 1, 2, Winner: -1),
                "PvPArena", Offer: null, 7777, 47777, Generation: "", Slot: 0, Slots: 0, MatchWorkerState.OpenChallenge),
            IPAddress.Parse(machine), now: 0);
    }
}
