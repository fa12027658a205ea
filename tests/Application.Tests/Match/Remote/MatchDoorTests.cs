using Application.Match.Remote;
using SharedKernel.Identifiers;

namespace Application.Tests.Match.Remote;

public class MatchDoorTests
{
    private static readonly PlayerId Murat = PlayerId.Parse("murat|.1");

    private readonly RemoteWorld host = new();
    private readonly MatchSessionId session = MatchSessionId.New();

    [Fact]
    public void Only_an_unchanged_and_unexpired_ticket_admits_a_player()
    {
        var ticket = host.Tickets.Issue(Murat, session, TimeSpan.FromMinutes(10));
        Assert.NotEqual(ticket, host.Tickets.Issue(Murat, session, TimeSpan.FromMinutes(10)));
        for (var i = 0; i < ticket.Length; i++)
        {
            foreach (var letter in "AZaz09-_.=|")
                if (letter != ticket[i]) Refused($"{ticket[..i]}{letter}{ticket[(i + 1)..]}");
            Refused(ticket.Remove(i, 1));
        }
        foreach (var forged in new[] { "", ".", $"{ticket}=", $"{ticket}.", $" {ticket}", new('A', 5000) }) Refused(forged);
        Refused(new SessionTickets(host.Clock).Issue(Murat, session, TimeSpan.FromMinutes(10)));

        host.Clock.Pass(600);
        Assert.True(host.Door.TryEnter(1, new(MatchAdmission.Version, ticket, true), out _));
        Assert.True(host.Door.TryGet(1, out var inside) && inside is { IsReturning: true } && inside.Player == Murat && inside.Session == session);
        host.Clock.Pass(.002);
        Refused(ticket);

        void Refused(string forged)
        {
            Assert.False(host.Door.TryEnter(2, new(MatchAdmission.Version, forged, false), out var words));
            Assert.Equal("Authentication ticket is invalid or expired.", words);
        }
    }

    [Fact]
    public void Another_version_and_a_second_ticket_are_refused_in_words()
    {
        var ticket = host.Tickets.Issue(Murat, session, TimeSpan.FromMinutes(10));
        Assert.False(host.Door.TryEnter(1, new(12, ticket, false), out var words));
        Assert.Equal("Incompatible game version. Client protocol 12; server requires 13.", words);
        Assert.True(host.Door.TryEnter(1, new(13, ticket, false), out _));
        Assert.False(host.Door.TryEnter(1, new(13, ticket, false), out words));
        Assert.Equal("Connection authentication state is invalid.", words);
    }

    [Fact]
    public void An_offer_can_be_kept_as_a_line_of_text()
    {
        ChallengeOffer offer = new(new(long.MaxValue), Murat, session, "v1.x|y");
        Assert.True(ChallengeOffer.TryParse(offer.ToToken(), out var kept));
        Assert.Equal(offer, kept);
        string[] others =
        [
            "", "v1", "v1....", offer.ToToken()[1..], $"{offer.ToToken()}.", offer.ToToken().Replace("v1.", "v2."), "v1.MA.eA.eA.eA",
            "v1.MQ.eA.IA.eA", "v1.MQ.eA.eA.e",
        ];
        Assert.All(others, token => Assert.False(ChallengeOffer.TryParse(token, out _)));
    }
}
