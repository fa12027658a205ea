using System.Buffers.Text;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using Domain.Match.Challenge;
using SharedKernel.Identifiers;

namespace Application.Match.Remote;

/// <summary>Admits one player to one match: his id there, and the ticket that proves it.</summary>
public sealed record ChallengeOffer(ChallengeId Challenge, PlayerId Player, MatchSessionId Session, string Ticket)
{
    private const string Version = "v1";

    /// <summary>Returns one line of text with which the player can return to his match. Any machine that presents it is taken for him.</summary>
    public string ToToken() => string.Join('.', Version, Pack($"{Challenge}"), Pack($"{Player}"), Pack($"{Session}"), Pack(Ticket));

    /// <summary>Reads a text made by <see cref="ToToken"/>. Returns false for any other.</summary>
    public static bool TryParse(string token, [NotNullWhen(true)] out ChallengeOffer? offer)
    {
        offer = null;
        if (token.Split('.') is not [Version, .. { Length: 4 } packed] || !packed.All(static part => Base64Url.IsValid(part))) return false;
        string[] parts = [.. packed.Select(static part => Encoding.UTF8.GetString(Base64Url.DecodeFromChars(part)))];
        if (long.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out var challenge) && challenge > 0
            && PlayerId.TryParse(parts[1], out var player) && MatchSessionId.TryParse(parts[2], out var session) && parts[3].Length > 0)
            offer = new(new(challenge), player, session, parts[3]);
        return offer is not null;
    }

    private static string Pack(string text) => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(text));
}
