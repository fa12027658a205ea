using System.Globalization;
using Application;
using Application.Match.Remote;
using Varrow.Accounts;

namespace Battlefield.Network;

/// <summary>How a player returns to a match that runs on another machine, after his connection broke or his game was closed.</summary>
public sealed record ReconnectInfo(string Arena, string Address, ushort Port, ChallengeOffer Offer)
{
    /// <summary>Preference with the way back. Test games that share their preferences each have a profile, and so a way back of their own.</summary>
    private static readonly string Key = "match.wayBack" + (Platform.Current.IsDevelopment
        ? new LaunchOptions(Platform.Current.Arguments).ValueAfter("--varrow-pvp-profile=") : "");

    /// <summary>Seconds after which no match waits for the player any more, not even on a server that all players have left.</summary>
    private const long LongestWait = 360;

    /// <summary>Whether a way back is stored. Only <see cref="Read"/> finds out whether it is still valid.</summary>
    public static bool IsSaved => Preferences.Has(Key);

    /// <summary>The role in which this program returns to the match.</summary>
    public MatchRole Role => new(Address, Port) { Ticket = Offer.Ticket, IsReturning = true };

    private static long Now => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    /// <summary>Returns the way back that was stored last, or null if there is none or it is too old.</summary>
    public static ReconnectInfo? Read() =>
        SessionTokenStore.TryRead(Key, out var kept) && kept.Split(' ') is [var arena, var address, var port, var token, var time]
        && ushort.TryParse(port, out var number) && ChallengeOffer.TryParse(token, out var offer)
        && long.TryParse(time, CultureInfo.InvariantCulture, out var since) && Now - since <= LongestWait
            ? new(arena, address, number, offer)
            : null;

    public static void Forget()
    {
        if (!IsSaved) return;
        Preferences.Delete(Key);
        Preferences.Save();
    }

    public void Save()
    {
        SessionTokenStore.Write(Key, string.Create(CultureInfo.InvariantCulture, $"{Arena} {Address} {Port} {Offer.ToToken()} {Now}"));
        Preferences.Save();
    }
}
