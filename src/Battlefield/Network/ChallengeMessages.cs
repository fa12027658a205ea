using Application.Match.Remote;
using Application.Match.Worker;
using Domain.Match.Challenge;
using Domain.Match.Session;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>The messages about challenges between players' machines and hosts before they are connected.</summary>
internal static class ChallengeMessages
{
    /// <summary>Most characters of a title, name or id.</summary>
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
                WriteShortened(to, match.Title);
                WriteShortened(to, match.HostName);
                to.Byte((byte)match.State);
                to.Byte((byte)match.Phase);
                to.Signed(match.Players);
                to.Signed(match.ConnectedPlayers);
                to.Signed(match.Places);
                to.Signed(match.Winner);
            },
            static from => new(
                from.Long() is > 0 and var number ? new ChallengeId(number) : throw new WireException("the number of a challenge is invalid"),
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

    /// <summary>Writes a text shortened, since an answer has to fit into one datagram, however long a player's name is.</summary>
    private static void WriteShortened(WireWriter to, string text) => to.Text(text.Length > LongestText ? text[..LongestText] : text);

    private static int Port(WireReader from) =>
        from.Int() is > 0 and <= ushort.MaxValue and var port ? port : throw new WireException("a port is invalid");
}

/// <summary>Question of a player's machine to all hosts that may have a match for him.</summary>
/// <param name="Version">Version of the protocol. Hosts with another version don't answer.</param>
/// <param name="WantsToHost">Whether the player looks for an arena in which to open a challenge, instead of for an open challenge.</param>
/// <param name="Arena">The arena that he would like.</param>
public readonly record struct ChallengeQuestion(int Version, bool WantsToHost, string Arena);
