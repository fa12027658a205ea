using System.Diagnostics.CodeAnalysis;
using Application.Accounts;
using Application.Community;
using Application.Tests.Accounts;

namespace Application.Tests.Community;

public class RankedCommunityTests : IRankedCommunityBackend, IAccountSessionAccessor
{
    private readonly List<string> calls = [];
    private AccountSession? session;

    [Fact]
    public async Task Rankings_are_public_but_managing_tayps_needs_a_signed_in_player()
    {
        var community = new RankedCommunityService(this, this);
        await community.BoardAsync("pve", RankingPeriod.Today, RankingSubject.Tayps);
        await community.SearchAsync(null, players: true);
        await community.SearchAsync("ts", players: false);
        foreach (var act in new Action[]
        {
            () => community.StateAsync(),
            () => community.SetNameAsync("Aslan"),
            () => community.ActAsync(TaypAction.Leave, "", "", "", false),
        })
        {
            var error = Assert.Throws<InvalidOperationException>(act);
            Assert.Equal("Sign in to manage Tayps and see your placement.", error.Message);
        }
        session = AccountWorld.Session("token");
        await community.ActAsync(TaypAction.Leave, "", "", "", false);
        await community.BoardAsync("pvp", RankingPeriod.All, RankingSubject.Players);

        Assert.Equal(["board pve Today Tayps ", "search players '' ", "search tayps 'ts' ", "Leave aslan", "board pvp All Players aslan"], calls);
    }

    [Fact]
    public void Unknown_boards_and_actions_are_named()
    {
        session = AccountWorld.Session("token");
        var community = new RankedCommunityService(this, this);
        Assert.Throws<ArgumentOutOfRangeException>("mode", () => { _ = community.BoardAsync("PvE", (RankingPeriod)9, default); });
        Assert.Throws<ArgumentOutOfRangeException>(
            "period", () => { _ = community.BoardAsync("pve", (RankingPeriod)9, default); });
        Assert.Throws<ArgumentOutOfRangeException>(
            "action", () => { _ = community.ActAsync((TaypAction)12, "", "", "", false); });
        Assert.Empty(calls);
    }

    [Theory]
    [InlineData("", "aslan", false, false)]
    [InlineData("t1", "murat", true, false)]
    [InlineData("t1", "aslan", true, true)]
    public void A_tayp_has_an_owner(string id, string owner, bool has, bool owns)
    {
        var state = new TaypState { player_id = "aslan", tayp = new() { id = id, owner_id = owner } };
        Assert.Equal((has, owns), (state.HasTayp, state.IsOwner));
        Assert.False(new TaypState().HasTayp);
    }

    public bool TryGetSession([NotNullWhen(true)] out AccountSession? current) => (current = session) is not null;

    public ValueTask<RankedBoard> BoardAsync(
        string mode, RankingPeriod period, RankingSubject subject, AccountSession? who, CancellationToken token)
    {
        calls.Add($"board {mode} {period} {subject} {who?.Subject}");
        return new(new RankedBoard());
    }

    public ValueTask<CommunitySearch> SearchAsync(string search, bool players, AccountSession? who, CancellationToken token)
    {
        calls.Add($"search {(players ? "players" : "tayps")} '{search}' {who?.Subject}");
        return new(new CommunitySearch());
    }

    public ValueTask<TaypState> StateAsync(AccountSession who, CancellationToken token) => new(new TaypState());

    public ValueTask SetNameAsync(string name, AccountSession who, CancellationToken token) => default;

    public ValueTask ActAsync(
        TaypAction action, string taypId, string playerId, string name, bool closed, AccountSession who, CancellationToken token)
    {
        calls.Add($"{action} {who.Subject}");
        return default;
    }
}
