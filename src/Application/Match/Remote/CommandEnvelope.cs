using Application.Commands;

namespace Application.Match.Remote;

/// <summary>
/// A command on its way to the machine that simulates the match. It comes from outside and may hold anything at all, until
/// <see cref="CommandIngress"/> has checked it.
/// </summary>
/// <param name="Number">Counts the commands of one connection, from 1.</param>
/// <param name="Kind">Names the command, as <see cref="CommandCodecs"/> lists them.</param>
/// <param name="Fingerprint">Hash of all the rest.</param>
public sealed record CommandEnvelope(
    string Session, string Correlation, long Number, string Kind, string Fingerprint, ReadOnlyMemory<byte> Payload);

/// <summary>The result of a command, on its way back to the player. The first three values are those of the command's envelope.</summary>
public sealed record CommandAnswer(string Session, string Correlation, long Number, CommandResultCode Code, string Message);
