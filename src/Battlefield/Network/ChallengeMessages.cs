using Application.Match.Remote;
using Application.Match.Worker;
using Domain.Match.Challenge;
using Domain.Match.Session;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>How players' machines and hosts speak of challenges before they are connected.</summary>
internal static class ChallengeMessages
{
    /// <summary>No title, name or mark is longer.</summary>
    private const int LongestText = 64;

    public static void Register()
    {
        Codecs.Register<ChallengeQuestion>(
            static (to, asked) =>
            {
                to.Signed(asked.Version);
                to.Bool(asked.WantsToHost);
                to.Text(asked.Arena);
            },
            static from => new(from.Int(), from.Bool(), from.Text(LongestText)));
        Codecs.Register<MatchReport>(
            static (to, match) =>
            {
                to.Long(match.Challenge.Value);
                Brief(to, match.Title);
                Brief(to, match.HostName);
                to.Byte((byte)match.State);
                to.Byte((byte)match.Phase);
                to.Signed(match.Players);
                to.Signed(match.ConnectedPlayers);
                to.Signed(match.Places);
                to.Signed(match.Winner);
            },
            static from => new(
                from.Long() is > 0 and var number ? new ChallengeId(number) : throw new WireException("that is no challenge"),
                from.Text(LongestText), from.Text(LongestText), from.OneOf<MatchWorkerState>(), from.OneOf<MatchSessionPhase>(),
                from.Int(), from.Int(), from.Int(), from.Int()));
        Codecs.Register<WorkerAnswer>(
            static (to, answer) =>
            {
                Codecs.Of<MatchReport>().Write(to, answer.Match);
                to.Text(answer.Arena);
                to.Text(answer.Offer?.ToToken() ?? "");
                to.Signed(answer.GamePort);
                to.Signed(answer.DiscoveryPort);
                to.Text(answer.Generation);
                to.Signed(answer.Slot);
                to.Signed(answer.Slots);
                to.Byte((byte)answer.Process);
            },
            static from => new(
                Codecs.Of<MatchReport>().Read(from), from.Text(LongestText), ChallengeOffer.TryParse(from.Text(), out var offer) ? offer : null,
                Port(from), Port(from), from.Text(LongestText), from.Int(), from.Int(), from.OneOf<MatchWorkerState>()));
    }

    /// <summary>An answer has to fit into one datagram, whatever somebody calls himself.</summary>
    private static void Brief(WireWriter to, string text) => to.Text(text.Length > LongestText ? text[..LongestText] : text);

    private static int Port(WireReader from) => from.Int() is > 0 and <= ushort.MaxValue and var port ? port : throw new WireException("that is no port");
}

/// <summary>What a player's machine asks of all that may have a match for him.</summary>
/// <param name="Version">Whoever speaks another doesn't answer.</param>
/// <param name="WantsToHost">Whether he looks for an arena in which to open a challenge, not for an open one.</param>
/// <param name="Arena">The one that he would like.</param>
public readonly record struct ChallengeQuestion(int Version, bool WantsToHost, string Arena);
