using System.Globalization;
using Application.Match.Remote;
using Varrow.Accounts;

namespace Battlefield.Network;

/// <summary>How a player finds back into a match that runs on another machine, be it after his line broke or after his game was closed.</summary>
public sealed record WayBack(string Arena, string Address, ushort Port, ChallengeOffer Offer)
{
    private const string Key = "match.wayBack";

    /// <summary>Seconds after which nobody waits for him any more, not even a server that all have left.</summary>
    private const long LongestWait = 360;

    /// <summary>Whether there may be one. Only <see cref="Read"/> knows for sure.</summary>
    public static bool IsKept => Preferences.Has(Key);

    private static long Now => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    /// <summary>The one that was kept last; null when there is none, or it leads nowhere by now.</summary>
    public static WayBack? Read() =>
        SessionTokenStore.TryRead(Key, out var kept) && kept.Split(' ') is [var arena, var address, var port, var token, var time]
        && ushort.TryParse(port, out var number) && ChallengeOffer.TryParse(token, out var offer)
        && long.TryParse(time, CultureInfo.InvariantCulture, out var since) && Now - since <= LongestWait
            ? new(arena, address, number, offer)
            : null;

    public static void Forget()
    {
        if (!IsKept) return;
        Preferences.Delete(Key);
        Preferences.Save();
    }

    public void Keep()
    {
        SessionTokenStore.Write(Key, string.Create(CultureInfo.InvariantCulture, $"{Arena} {Address} {Port} {Offer.ToToken()} {Now}"));
        Preferences.Save();
    }
}
