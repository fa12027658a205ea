using System.Buffers.Text;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Application.Match.Remote;

/// <summary>
/// Issues the tickets that admit players to matches, and checks them. They are signed with a key of this object, so no other process
/// can make one, and none outlives it.
/// </summary>
/// <param name="clock">Runs on while matches stand still.</param>
public sealed class SessionTickets(IClock clock)
{
    private const int LongestTicket = 4096;

    private readonly byte[] key = RandomNumberGenerator.GetBytes(HMACSHA256.HashSizeInBytes);

    public string Issue(PlayerId player, MatchSessionId session, TimeSpan lifetime)
    {
        if (player.IsEmpty) throw new ArgumentException("A player ID is required.", nameof(player));
        if (session.IsEmpty) throw new ArgumentException("A match session ID is required.", nameof(session));
        ArgumentOutOfRangeException.ThrowIfLessThanOrEqual(lifetime, TimeSpan.Zero);
        var expiresAtMilliseconds = checked((long)Math.Floor((clock.NowSeconds + lifetime.TotalSeconds) * 1000));
        // The random last part makes two tickets for the same player differ.
        var payload = Encoding.UTF8.GetBytes(
            string.Create(CultureInfo.InvariantCulture, $"{Pack($"{player}")}|{Pack($"{session}")}|{expiresAtMilliseconds}|{Guid.NewGuid():N}"));
        return $"{Base64Url.EncodeToString(payload)}.{Base64Url.EncodeToString(Sign(payload))}";
    }

    /// <summary>Reads a ticket. Returns false if it isn't from this process or has expired; the sender doesn't learn which.</summary>
    public bool TryRead(string? ticket, out PlayerId player, out MatchSessionId session)
    {
        (player, session) = (default, default);
        if (ticket is not { Length: <= LongestTicket } || ticket.Split('.') is not [var payload, var signature]) return false;
        if (!TryUnpack(payload, out var payloadBytes) || !TryUnpack(signature, out var signatureBytes)) return false;
        if (!CryptographicOperations.FixedTimeEquals(signatureBytes, Sign(payloadBytes))) return false;

        // The signature was right, so the payload is as this process wrote it.
        var parts = Encoding.UTF8.GetString(payloadBytes).Split('|');
        if (clock.NowSeconds * 1000 > long.Parse(parts[2], CultureInfo.InvariantCulture)) return false;
        (player, session) = (PlayerId.Parse(Unpack(parts[0])), MatchSessionId.Parse(Unpack(parts[1])));
        return true;
    }

    private static string Pack(string text) => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(text));

    private static string Unpack(string packed) => Encoding.UTF8.GetString(Base64Url.DecodeFromChars(packed));

    /// <summary>Decodes a text, but only if it is the one text that these bytes are written as.</summary>
    private static bool TryUnpack(string packed, out byte[] bytes)
    {
        bytes = Base64Url.IsValid(packed) ? Base64Url.DecodeFromChars(packed) : [];
        return Base64Url.EncodeToString(bytes) == packed;
    }

    private byte[] Sign(byte[] payload) => HMACSHA256.HashData(key, payload);
}
