using Application.Commands;

namespace Application.Match.Remote;

/// <summary>
/// An order on its way to the machine that simulates the match. It comes from outside and may hold anything at all: only the
/// <see cref="CommandIngress"/> knows what to make of it.
/// </summary>
/// <param name="Number">Counts the orders of one connection, from 1.</param>
/// <param name="Kind">Names the command, as <see cref="CommandCodecs"/> lists them.</param>
/// <param name="Fingerprint">Of all the rest.</param>
public sealed record CommandEnvelope(
    string Session, string Correlation, long Number, string Kind, string Fingerprint, ReadOnlyMemory<byte> Payload);

/// <summary>What came of an order, on its way back. It names the order as the order named itself.</summary>
public sealed record CommandAnswer(string Session, string Correlation, long Number, CommandResultCode Code, string Message);
