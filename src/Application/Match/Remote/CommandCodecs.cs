using System.Collections.Frozen;
using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;
using Application.Match.Rewards;
using SharedKernel.Identifiers;

namespace Application.Match.Remote;

/// <summary>Which commands may travel between machines, and how each is encoded.</summary>
public static class CommandCodecs
{
    public const int LongestPayload = 65_536;

    private static readonly Codec[] All =
    [
        Of<SelectDeploymentDestinationCommand>(
            "match.select-deployment-destination.v1",
            static (writer, command) => writer.Text($"{command.DestinationId}"),
            static reader => new(SceneEntityId.Parse(reader.Text()))),
        Of<SpawnWarriorsCommand>(
            "match.spawn-warriors.v2",
            static (writer, command) =>
            {
                writer.Text($"{command.UnitId}");
                writer.Int(command.Count);
                writer.Text($"{command.DestinationId}");
            },
            // An empty destination stands for the place that the player chose last.
            static reader => new(
                CatalogId.Parse(reader.Text()), reader.Int(), reader.Text() is { Length: > 0 } place ? SceneEntityId.Parse(place) : default)),
        Of<RecallWarriorsCommand>("match.recall-warriors.v1", static (_, _) => { }, static _ => new()),
        Of<ActivateBuffCommand>(
            "match.activate-buff.v1",
            static (writer, command) => writer.Text($"{command.BuffId}"),
            static reader => new(CatalogId.Parse(reader.Text()))),
        Of<RequestRewardOfferCommand>(
            "match.request-reward-offer.v1",
            static (writer, command) => writer.Number(command.LootId.Value),
            static reader => new(new(reader.Number()))),
        Of<SelectRewardCommand>(
            "match.select-reward.v1",
            static (writer, command) =>
            {
                writer.Number(command.LootId.Value);
                writer.Int(command.OptionIndex);
            },
            static reader => new(new(reader.Number()), reader.Int())),
        Of<ApplyPlayerProgressionCommand>("match.apply-player-progression.v1", static (_, _) => { }, static _ => new()),
        Of<ActivateAbilityCommand>(
            "match.activate-ability.v1",
            static (writer, command) =>
            {
                writer.Text($"{command.AbilityId}");
                writer.Real(command.Target.X);
                writer.Real(command.Target.Y);
                writer.Real(command.Target.Z);
            },
            static reader => new(CatalogId.Parse(reader.Text()), new(reader.Real(), reader.Real(), reader.Real()))),
    ];

    private static readonly FrozenDictionary<Type, Codec> ByType = All.ToFrozenDictionary(static codec => codec.Type);
    private static readonly FrozenDictionary<string, Codec> ByKind = All.ToFrozenDictionary(static codec => codec.Kind);

    /// <summary>Encodes a command. Returns false if it may not travel.</summary>
    public static bool TryWrite(
        ICommand command, MatchSessionId session, CorrelationId correlation, long number, [NotNullWhen(true)] out CommandEnvelope? envelope)
    {
        envelope = null;
        if (!ByType.TryGetValue(command.GetType(), out var codec)) return false;
        PayloadWriter payload = new();
        codec.Write(payload, command);
        envelope = new($"{session}", $"{correlation}", number, codec.Kind, "", payload.Written);
        envelope = envelope with { Fingerprint = FingerprintOf(envelope) };
        return true;
    }

    /// <summary>Decodes the command in an envelope, or says what is wrong with the envelope.</summary>
    public static bool TryRead(CommandEnvelope envelope, [NotNullWhen(true)] out ICommand? command, out string fault)
    {
        (command, fault) = (null, "");
        if (!ByKind.TryGetValue(envelope.Kind, out var codec)) fault = "Command type is not registered.";
        else if (FingerprintOf(envelope) != envelope.Fingerprint) fault = "Command payload fingerprint does not match.";
        else
        {
            try
            {
                PayloadReader payload = new(envelope.Payload);
                var read = codec.Read(payload);
                payload.End();
                command = read is ActivateAbilityCommand { Target.IsFinite: false } ? null : read;
            }
            catch (Exception error) when (error is FormatException or ArgumentException)
            {
                // Malformed ids, numbers out of range, or bytes that are no text.
            }
            if (command is null) fault = "Command payload is malformed.";
        }
        return command is not null;
    }

    /// <summary>Returns a hash of everything else in an envelope, which shows whether any part of it changed on the way.</summary>
    internal static string FingerprintOf(CommandEnvelope envelope)
    {
        PayloadWriter content = new();
        content.Text(envelope.Session);
        content.Text(envelope.Correlation);
        content.Number((ulong)envelope.Number);
        content.Text(envelope.Kind);
        content.Bytes(envelope.Payload.Span);
        return Convert.ToHexStringLower(SHA256.HashData(content.Written.Span));
    }

    private static Codec Of<TCommand>(string kind, Action<PayloadWriter, TCommand> write, Func<PayloadReader, TCommand> read)
        where TCommand : IRemotelyRoutableCommand =>
        new(typeof(TCommand), kind, (writer, command) => write(writer, (TCommand)command), reader => read(reader));

    private sealed record Codec(Type Type, string Kind, Action<PayloadWriter, ICommand> Write, Func<PayloadReader, ICommand> Read);
}
