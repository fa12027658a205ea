using System.Globalization;
using Application.Match.Remote;
using Varrow.Accounts;

namespace Battlefield.Network;

/// <summary>How a player finds back into a match that runs on another machine, be it after his line broke or after his game was closed.</summary>
public sealed record WayBack(string Arena, string Address, ushort Port, ChallengeOffer Offer)
{
    private const string Key = "match.wayBack";

    /// <summary>Whether there may be one. Only <see cref="Read"/> knows for sure.</summary>
    public static bool IsKept => Preferences.Has(Key);

    /// <summary>The one that was kept last; null when there is none.</summary>
    public static WayBack? Read() =>
        SessionTokenStore.TryRead(Key, out var kept) && kept.Split(' ') is [var arena, var address, var port, var token]
        && ushort.TryParse(port, out var number) && ChallengeOffer.TryParse(token, out var offer)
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
        SessionTokenStore.Write(Key, string.Create(CultureInfo.InvariantCulture, $"{Arena} {Address} {Port} {Offer.ToToken()}"));
        Preferences.Save();
    }
}
