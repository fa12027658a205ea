using System.Globalization;
using Application.Match.Remote;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Hosted;
using Domain.Combat.ModifierRegions;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>The host asks a new connection for its pass.</summary>
internal readonly record struct WhoMessage;

/// <summary>The host tells a player why he is sent away.</summary>
internal readonly record struct FarewellMessage(string Words);

/// <summary>The host has a place for the player, but in another arena than the one in which he is.</summary>
internal readonly record struct ElsewhereMessage(string Arena);

/// <summary>A player leaves on purpose.</summary>
internal readonly record struct WithdrawMessage;

/// <summary>Shows for which account a player plays.</summary>
internal readonly record struct EnrolMessage(string Ticket);

/// <summary>The host leaves on purpose and ends the arena, which decides the match.</summary>
/// <param name="Winner">The winner's place in the match.</param>
internal readonly record struct HostGaveUpMessage(int Winner);

/// <summary>A shot was fired. All guests let a copy of it fly, which does no damage.</summary>
/// <param name="Kind">Name of the way in which it flies.</param>
/// <param name="Target">Network number of its target; 0 if it has none.</param>
internal readonly record struct ShotMessage(string Kind, uint Target, Vector3 From, Vector3 To);

/// <summary>An event that players should notice, but that only happens on the machine that simulates the match.</summary>
/// <param name="Whom">Network number of the object to which it happened.</param>
internal readonly record struct FeedbackMessage(GameplayFeedbackEventType Type, uint Whom, bool IsBoss);

/// <summary>Registers how the messages and values of a match are written and read.</summary>
internal static class MatchMessages
{
    /// <summary>Name of the protocol. Machines that use another one aren't let in, and their players read both numbers.</summary>
    public const string Protocol = Family + "8";

    /// <summary>Most characters of any text in a message.</summary>
    public const int LongestText = 200;

    /// <summary>Beginning of the protocol's name, which is followed by its number.</summary>
    private const string Family = "varrow-match-";

    /// <summary>Tells a player that his host uses another protocol.</summary>
    /// <param name="host">The host's protocol, as it says; empty if it is too old to say so.</param>
    public static string DescribeMismatch(string host) => NumberOf(host) is { } required && NumberOf(Protocol) is { } own
        ? MatchAdmission.DescribeMismatch(own, required)
        : "Incompatible game version.";

    public static void Register()
    {
        Codecs.Register<long>(static (to, value) => to.Long(value), static from => from.Long());
        Codecs.Register<ulong>(static (to, value) => to.Unsigned(value), static from => from.Unsigned());
        RegisterAdmission();
        PlaceMessages.Register();
        RecordCodec.Register<CommandEnvelope>(LongestText);
        RecordCodec.Register<CommandAnswer>(LongestText);
        RecordCodec.Register<ShotMessage>(LongestText);
        RecordCodec.Register<OwnerLoot>(LongestText);
        RecordCodec.Register<FeedbackMessage>(LongestText);

        Codecs.Register<CombatTeam>(static (to, side) => to.Byte((byte)side), static from => from.OneOf<CombatTeam>());
        Codecs.Register<VillageFate>(static (to, fate) => to.Byte((byte)fate), static from => from.OneOf<VillageFate>());
        RecordCodec.Register<BuffStateSnapshot>(LongestText);
        RecordCodec.Register<VillageFavours>(LongestText);
        RecordCodec.Register<Participant>(LongestText);
        RecordCodec.Register<EngineShot>(LongestText);
        RecordCodec.Register<TradeCounts>(LongestText);
        RecordCodec.Register<StrongholdState>(LongestText);
        RecordCodec.Register<RegionStatModifier>(LongestText);
        RecordCodec.Register<RegionState>(LongestText);
    }

    private static int? NumberOf(string protocol) => protocol.StartsWith(Family, StringComparison.Ordinal)
        && int.TryParse(protocol.AsSpan(Family.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>Registers the messages for players who come and go.</summary>
    private static void RegisterAdmission()
    {
        Codecs.Register<MatchPass>(
            static (to, pass) =>
            {
                to.Signed(pass.Version);
                to.Text(pass.Ticket);
                to.Bool(pass.IsReturning);
                to.Bool(pass.Title is not null);
                to.Text(pass.Title ?? "");
                to.Text(pass.HostName);
                to.Text(pass.Arena);
                to.Long(pass.Challenge);
            },
            static from =>
            {
                var (version, ticket, isReturning, opens) = (from.Int(), from.Text(), from.Bool(), from.Bool());
                var (title, name, arena) = (from.Text(LongestText), from.Text(LongestText), from.Text(LongestText));
                return new(version, ticket, isReturning, opens ? title : null, name, arena, from.Long());
            });
        Codecs.Register<ChallengeOffer>(
            static (to, offer) => to.Text(offer.ToToken()),
            static from => ChallengeOffer.TryParse(from.Text(), out var offer)
                ? offer
                : throw new WireException("the offer to return to the match is invalid"));
        RecordCodec.Register<WhoMessage>(LongestText);
        RecordCodec.Register<FarewellMessage>(LongestText);
        RecordCodec.Register<ElsewhereMessage>(LongestText);
        RecordCodec.Register<WithdrawMessage>(LongestText);
        RecordCodec.Register<EnrolMessage>(LongestText);
        RecordCodec.Register<HostGaveUpMessage>(LongestText);
    }
}
