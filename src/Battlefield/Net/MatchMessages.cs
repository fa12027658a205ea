using Application.Commands;
using Application.Match.Remote;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Domain.Combat.ModifierRegions;
using Engine.Networking;

namespace Battlefield.Net;

/// <summary>The host asks whoever has come for his pass.</summary>
internal readonly record struct WhoMessage;

/// <summary>Why somebody has to go.</summary>
internal readonly record struct FarewellMessage(string Words);

/// <summary>Somebody leaves on purpose.</summary>
internal readonly record struct WithdrawMessage;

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

/// <summary>How the messages and values of a match travel.</summary>
internal static class MatchMessages
{
    /// <summary>Only the same protocol gets in.</summary>
    public const string Protocol = "varrow-match-1";

    /// <summary>No answer and no name is longer.</summary>
    private const int LongestText = 200;

    public static void Register()
    {
        PlaceMessages.Register();
        Codecs.Register<WhoMessage>(static (_, _) => { }, static _ => default);
        Codecs.Register<WithdrawMessage>(static (_, _) => { }, static _ => default);
        Codecs.Register<PlayAgainMessage>(static (_, _) => { }, static _ => default);
        Codecs.Register<HostGaveUpMessage>(static (to, sent) => to.Signed(sent.Winner), static from => new(from.Int()));
        Codecs.Register<RematchMessage>(
            static (to, sent) => Codecs.Of<ChallengeOffer>().Write(to, sent.Offer), static from => new(Codecs.Of<ChallengeOffer>().Read(from)));
        Codecs.Register<FarewellMessage>(static (to, sent) => to.Text(sent.Words), static from => new(from.Text(LongestText)));
        Codecs.Register<MatchPass>(
            static (to, pass) =>
            {
                to.Signed(pass.Version);
                to.Text(pass.Ticket);
                to.Bool(pass.IsReturning);
                to.Bool(pass.Title is not null);
                to.Text(pass.Title ?? "");
                to.Text(pass.HostName);
            },
            static from =>
            {
                var (version, ticket, isReturning, opens) = (from.Int(), from.Text(), from.Bool(), from.Bool());
                var (title, name) = (from.Text(LongestText), from.Text(LongestText));
                return new(version, ticket, isReturning, opens ? title : null, name);
            });
        Codecs.Register<ChallengeOffer>(
            static (to, offer) => to.Text(offer.ToToken()),
            static from => ChallengeOffer.TryParse(from.Text(), out var offer) ? offer : throw new WireException("that is no way back"));
        Codecs.Register<CommandEnvelope>(
            static (to, order) =>
            {
                to.Text(order.Session);
                to.Text(order.Correlation);
                to.Long(order.Number);
                to.Text(order.Kind);
                to.Text(order.Fingerprint);
                to.Bytes(order.Payload.Span);
            },
            static from => new(from.Text(), from.Text(), from.Long(), from.Text(), from.Text(), from.Bytes()));
        Codecs.Register<CommandAnswer>(
            static (to, answer) =>
            {
                to.Text(answer.Session);
                to.Text(answer.Correlation);
                to.Long(answer.Number);
                to.Byte((byte)answer.Code);
                to.Text(answer.Message);
            },
            static from => new(from.Text(), from.Text(), from.Long(), from.OneOf<CommandResultCode>(), from.Text(LongestText)));
        Codecs.Register<ShotMessage>(
            static (to, sent) =>
            {
                to.Text(sent.Kind);
                to.Unsigned(sent.Target);
                to.Vector(sent.From);
                to.Vector(sent.To);
            },
            static from => new(from.Text(LongestText), from.UInt(), from.Vector(), from.Vector()));
        Codecs.Register<CombatTeam>(static (to, side) => to.Byte((byte)side), static from => from.OneOf<CombatTeam>());
        Codecs.Register<BuffStateSnapshot>(
            static (to, buff) =>
            {
                to.Signed(buff.BuffIndex);
                to.Float(buff.RemainingTime);
            },
            static from => new(from.Int(), from.Float()));
        Codecs.Register<VillageFavours>(
            static (to, sent) =>
            {
                to.List(sent.Running);
                to.List(sent.Bought);
            },
            static from => new(from.List<BuffStateSnapshot>(), from.List<int>()));
        Codecs.Register<Participant>(
            static (to, who) =>
            {
                to.Text(who.Name);
                to.Byte((byte)who.Presence);
                to.Signed(who.SecondsLeft);
                to.Bool(who.WantsRematch);
            },
            static from => new(from.Text(LongestText), from.OneOf<Presence>(), from.Int(), from.Bool()));
        Codecs.Register<VillageFate>(static (to, fate) => to.Byte((byte)fate), static from => from.OneOf<VillageFate>());
        Codecs.Register<VillageDeeds>(
            static (to, done) =>
            {
                to.Signed(done.Sent);
                to.Signed(done.Fallen);
                to.Signed(done.Towers);
                to.Signed(done.Camps);
            },
            static from => new(from.Int(), from.Int(), from.Int(), from.Int()));
        Codecs.Register<EngineShot>(
            static (to, shot) =>
            {
                to.Signed(shot.Engine);
                to.Vector(shot.Aim);
                to.Float(shot.Period);
            },
            static from => new(from.Int(), from.Vector(), from.Float()));
        Codecs.Register<TowerState>(
            static (to, sent) =>
            {
                to.Signed(sent.Owner);
                to.Signed(sent.Level);
                Write(to, sent.Inside);
                to.Float(sent.Health);
                to.Float(sent.MaxHealth);
                to.Float(sent.Range);
            },
            static from => new(from.Int(), from.Int(), ReadPeople(from), from.Float(), from.Float(), from.Float()));
        Codecs.Register<CampState>(
            static (to, sent) =>
            {
                to.Signed(sent.Owner);
                to.Signed(sent.Aim);
                to.Bool(sent.IsCaptured);
                to.Bool(sent.IsAlarmed);
                to.Float(sent.Health);
                to.Float(sent.MaxHealth);
                Write(to, sent.Inside);
                to.Signed(sent.Level);
                to.Signed(sent.Raid);
            },
            static from => new(
                from.Int(), from.Int(), from.Bool(), from.Bool(), from.Float(), from.Float(), ReadPeople(from), from.Int(), from.Int()));
        Codecs.Register<RegionStatModifier>(
            static (to, effect) =>
            {
                to.Byte((byte)effect.Stat);
                to.Float(effect.Multiplier);
            },
            static from => new(from.OneOf<RegionStat>(), from.Float()));
        Codecs.Register<RegionState>(
            static (to, sent) =>
            {
                to.Text(sent.Team);
                to.Float(sent.Radius);
                to.Float(sent.HalfHeight);
                to.Byte((byte)sent.Relation);
                to.List(sent.Effects);
            },
            static from => new(
                from.Text(LongestText), from.Float(), from.Float(), from.OneOf<RegionTargetRelation>(), from.List<RegionStatModifier>()));
    }

    private static void Write(WireWriter to, People people)
    {
        to.Signed(people.Builders);
        to.Signed(people.Archers);
        to.Signed(people.Swordsmen);
    }

    private static People ReadPeople(WireReader from) => new(from.Int(), from.Int(), from.Int());
}
