using Application.Accounts;
using Application.Community;
using Battlefield.Accounts;
using Domain.Match.Challenge;
using Domain.Match.Session;
using Harness.Accounts;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Harness.Tests.Accounts;

/// <summary>A duel, its host, which the service trusts, and the accounts of its players.</summary>
public sealed class RankedMatchTests : IDisposable
{
    private static readonly PlayerId Murat = PlayerId.Parse("murat"), Zaur = PlayerId.Parse("zaur");

    private readonly StandInService service = new();
    private readonly Dictionary<string, AccountSession> accounts = [];
    private readonly PvPMatchSession duel = new(
        MatchSessionId.New(), new(1), ChallengeFormat.OneVsOne,
        [.. new[] { "a", "b" }.Select(static side => new ChallengeRosterSlot(CatalogId.Parse($"village.{side}"), CatalogId.Parse(side)))]);
    private readonly RankedMatchReporter host;

    public RankedMatchTests() => host = new(new(service.Url, StandInService.Key, StandInService.ServerKey), duel);

    public void Dispose() => service.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_duel_of_two_accounts_counts_also_when_they_show_themselves_late(bool isOverAtOnce)
    {
        duel.OpenChallenge(Murat, "Duel");
        host.Enrol(Murat, await TicketAsync(Murat, "murat"));
        duel.Join(Zaur);
        host.Begin();
        if (isOverAtOnce) host.Complete(1);
        // A player's second ticket could come from another person's account, so it is ignored.
        host.Enrol(Murat, await TicketAsync(Murat, "other"));
        host.Enrol(Zaur, await TicketAsync(Zaur, "zaur"));
        await Until("ranked_begin_match");
        if (!isOverAtOnce) host.Complete(1);
        host.Complete(0);
        await Until("ranked_finish_match");
        SupabaseRankedCommunityBackend boards = new(service.Url, StandInService.Key);
        foreach (var (name, wins) in new[] { ("murat", 0), ("zaur", 1), ("other", -1) })
        {
            var board = await boards.BoardAsync("pvp", RankingPeriod.Today, RankingSubject.Players, accounts[name], default);
            Assert.Equal(wins, board.own_entry?.wins ?? -1);
        }
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public async Task Matches_against_oneself_or_a_bot_are_not_ranked(bool hasOneAccount, bool hasBot)
    {
        if (hasBot) duel.TryConfigureLobby(ChallengeFormat.AuthoredSlots);
        duel.OpenChallenge(Murat, "Duel");
        if (hasBot) duel.Roster.ReserveBot(1, PlayerId.Parse("bot"));
        else duel.Join(Zaur);
        duel.StartBotMatch(Murat);
        host.Enrol(Murat, await TicketAsync(Murat, "murat"));
        if (hasOneAccount) host.Enrol(Zaur, await TicketAsync(Zaur, "murat"));
        await Task.Delay(200);
        host.Begin();
        host.Complete(0);
        await Task.Delay(200);
        Assert.DoesNotContain(service.Requests, static request => request.Path.Contains("ranked_begin_match"));
    }

    private async Task<string> TicketAsync(PlayerId player, string account)
    {
        if (!accounts.TryGetValue(account, out var session))
            accounts[account] = session = (await new SupabaseAccountBackend(service.Url, StandInService.Key)
                .SignUpAsync($"{account}@aul.example", "tower-and-pass", default)).Session!;
        return await new SupabaseRankedMatchBackend(service.Url, StandInService.Key).IssueAsync(duel.SessionId, player, session);
    }

    private async Task Until(string asked)
    {
        for (var i = 0; i < 1500 && !service.Requests.Any(request => request.Path.EndsWith(asked)); i++) await Task.Delay(20);
        Assert.Contains(service.Requests, request => request.Path.EndsWith(asked));
    }
}
