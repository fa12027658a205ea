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
            static (to, order) => to.Text($"{order.DestinationId}"),
            static from => new(SceneEntityId.Parse(from.Text()))),
        Of<SpawnWarriorsCommand>(
            "match.spawn-warriors.v2",
            static (to, order) =>
            {
                to.Text($"{order.UnitId}");
                to.Int(order.Count);
                to.Text($"{order.DestinationId}");
            },
            // An empty destination stands for the place that the player chose last.
            static from => new(
                CatalogId.Parse(from.Text()), from.Int(), from.Text() is { Length: > 0 } place ? SceneEntityId.Parse(place) : default)),
        Of<RecallWarriorsCommand>("match.recall-warriors.v1", static (_, _) => { }, static _ => new()),
        Of<ActivateBuffCommand>(
            "match.activate-buff.v1", static (to, order) => to.Text($"{order.BuffId}"), static from => new(CatalogId.Parse(from.Text()))),
        Of<RequestRewardOfferCommand>(
            "match.request-reward-offer.v1", static (to, order) => to.Number(order.LootId.Value), static from => new(new(from.Number()))),
        Of<SelectRewardCommand>(
            "match.select-reward.v1",
            static (to, order) =>
            {
                to.Number(order.LootId.Value);
                to.Int(order.OptionIndex);
            },
            static from => new(new(from.Number()), from.Int())),
        Of<ApplyPlayerProgressionCommand>("match.apply-player-progression.v1", static (_, _) => { }, static _ => new()),
        Of<ActivateAbilityCommand>(
            "match.activate-ability.v1",
            static (to, order) =>
            {
                to.Text($"{order.AbilityId}");
                to.Real(order.Target.X);
                to.Real(order.Target.Y);
                to.Real(order.Target.Z);
            },
            static from => new(CatalogId.Parse(from.Text()), new(from.Real(), from.Real(), from.Real()))),
    ];

    private static readonly FrozenDictionary<Type, Codec> ByType = All.ToFrozenDictionary(static codec => codec.Type);
    private static readonly FrozenDictionary<string, Codec> ByKind = All.ToFrozenDictionary(static codec => codec.Kind);

    /// <summary>Encodes a command. Returns false if it may not travel.</summary>
    public static bool TryWrite(
        ICommand order, MatchSessionId session, CorrelationId correlation, long number, [NotNullWhen(true)] out CommandEnvelope? written)
    {
        written = null;
        if (!ByType.TryGetValue(order.GetType(), out var codec)) return false;
        PayloadWriter payload = new();
        codec.Write(payload, order);
        written = new($"{session}", $"{correlation}", number, codec.Kind, "", payload.Written);
        written = written with { Fingerprint = FingerprintOf(written) };
        return true;
    }

    /// <summary>Decodes the command in an envelope, or says what is wrong with the envelope.</summary>
    public static bool TryRead(CommandEnvelope sent, [NotNullWhen(true)] out ICommand? order, out string fault)
    {
        (order, fault) = (null, "");
        if (!ByKind.TryGetValue(sent.Kind, out var codec)) fault = "Command type is not registered.";
        else if (FingerprintOf(sent) != sent.Fingerprint) fault = "Command payload fingerprint does not match.";
        else
        {
            try
            {
                PayloadReader payload = new(sent.Payload);
                var read = codec.Read(payload);
                payload.End();
                order = read is ActivateAbilityCommand { Target.IsFinite: false } ? null : read;
            }
            catch (Exception error) when (error is FormatException or ArgumentException)
            {
                // Malformed ids, numbers out of range, or bytes that are no text.
            }
            if (order is null) fault = "Command payload is malformed.";
        }
        return order is not null;
    }

    /// <summary>Returns a hash of everything else in an envelope, which shows whether any part of it changed on the way.</summary>
    internal static string FingerprintOf(CommandEnvelope sent)
    {
        PayloadWriter whole = new();
        whole.Text(sent.Session);
        whole.Text(sent.Correlation);
        whole.Number((ulong)sent.Number);
        whole.Text(sent.Kind);
        whole.Bytes(sent.Payload.Span);
        return Convert.ToHexStringLower(SHA256.HashData(whole.Written.Span));
    }

    private static Codec Of<TCommand>(string kind, Action<PayloadWriter, TCommand> write, Func<PayloadReader, TCommand> read)
        where TCommand : IRemotelyRoutableCommand =>
        new(typeof(TCommand), kind, (to, order) => write(to, (TCommand)order), from => read(from));

    private sealed record Codec(Type Type, string Kind, Action<PayloadWriter, ICommand> Write, Func<PayloadReader, ICommand> Read);
}
