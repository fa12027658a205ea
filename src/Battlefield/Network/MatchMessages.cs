using Application.Match.Remote;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Hosted;
using Domain.Combat.ModifierRegions;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>The host asks whoever has come for his pass.</summary>
internal readonly record struct WhoMessage;

/// <summary>Why somebody has to go.</summary>
internal readonly record struct FarewellMessage(string Words);

/// <summary>Whoever has come could play here, but stands in another arena.</summary>
internal readonly record struct ElsewhereMessage(string Arena);

/// <summary>Somebody leaves on purpose.</summary>
internal readonly record struct WithdrawMessage;

/// <summary>Shows for whose account somebody plays.</summary>
internal readonly record struct EnrolMessage(string Ticket);

/// <summary>Somebody wants to meet his rivals again.</summary>
internal readonly record struct PlayAgainMessage;

/// <summary>All want to meet again: the way into their next match. This one is over.</summary>
internal readonly record struct RematchMessage(ChallengeOffer Offer);

/// <summary>The host leaves on purpose and takes the arena along. By that somebody has won.</summary>
/// <param name="Winner">His place in the match.</param>
internal readonly record struct HostGaveUpMessage(int Winner);

/// <summary>Something was shot. Everybody lets a copy of it fly, which hurts nobody.</summary>
/// <param name="Kind">The name of its flight.</param>
/// <param name="Target">The number of whom it is meant for, 0 when that is nobody.</param>
internal readonly record struct ShotMessage(string Kind, uint Target, Vector3 From, Vector3 To);

/// <summary>Something worth feeling that shows only where the match is simulated.</summary>
/// <param name="Whom">The number of whoever it happened to.</param>
internal readonly record struct FeedbackMessage(GameplayFeedbackEventType Type, uint Whom, bool IsBoss);

/// <summary>How the messages and values of a match travel.</summary>
internal static class MatchMessages
{
    /// <summary>Only the same protocol gets in.</summary>
    public const string Protocol = "varrow-match-5";

    /// <summary>No answer and no name is longer.</summary>
    public const int LongestText = 200;

    public static void Register()
    {
        Codecs.Register<long>(static (to, value) => to.Long(value), static from => from.Long());
        Codecs.Register<ulong>(static (to, value) => to.Unsigned(value), static from => from.Unsigned());
        RegisterDoor();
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
        RecordCodec.Register<VillageDeeds>(LongestText);
        RecordCodec.Register<EngineShot>(LongestText);
        RecordCodec.Register<People>(LongestText);
        RecordCodec.Register<StrongholdState>(LongestText);
        RecordCodec.Register<RegionStatModifier>(LongestText);
        RecordCodec.Register<RegionState>(LongestText);
    }

    /// <summary>What is said when somebody comes or goes.</summary>
    private static void RegisterDoor()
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
            static from => ChallengeOffer.TryParse(from.Text(), out var offer) ? offer : throw new WireException("that is no way back"));
        RecordCodec.Register<WhoMessage>(LongestText);
        RecordCodec.Register<FarewellMessage>(LongestText);
        RecordCodec.Register<ElsewhereMessage>(LongestText);
        RecordCodec.Register<WithdrawMessage>(LongestText);
        RecordCodec.Register<EnrolMessage>(LongestText);
        RecordCodec.Register<PlayAgainMessage>(LongestText);
        RecordCodec.Register<RematchMessage>(LongestText);
        RecordCodec.Register<HostGaveUpMessage>(LongestText);
    }
}
