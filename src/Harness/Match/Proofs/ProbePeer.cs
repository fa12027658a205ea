using System.Diagnostics;
using System.Numerics;
using Application.Abilities;
using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using Application.Match.Remote;
using Battlefield.Network;
using Engine.Networking;
using SharedKernel.Identifiers;

namespace Harness.Match.Proofs;

/// <summary>
/// A simulated player who has no picture of his match. He joins like any other, gives orders, and counts what he is told. Many of them
/// fit into the process of the server that they test.
/// </summary>
internal sealed class ProbePeer : IDisposable
{
    private readonly Dictionary<long, long> underWay = [];
    private readonly ServerLink link;
    private long lastOrder;

    /// <param name="offer">Ticket with which he joins.</param>
    /// <param name="title">Title of the challenge that he opens, or null if he accepts one or returns.</param>
    /// <param name="arena">Arena in which he waits. The server only asks players without a ticket.</param>
    public ProbePeer(int port, ChallengeOffer offer, string? title = null, bool returns = false, string arena = "")
    {
        Offer = offer;
        Handlers handlers = new() { IgnoresUnknown = true };
        handlers.Register<WhoMessage>(
            (server, _) => server.Send(new MatchPass(MatchAdmission.Version, offer.Ticket, returns, title, "Probe", arena)));
        handlers.Register<ChallengeOffer>((_, wayBack) => Offer = wayBack);
        handlers.Register<FarewellMessage>((_, farewell) => LeaveReason = farewell.Words);
        handlers.Register<SpawnMessage>((_, shown) =>
        {
            Seen.Add(shown.Id);
            HasVillage |= shown.Yours;
        });
        handlers.Register<ShotMessage>((_, shot) => Shots.Add(shot));
        handlers.Register<CommandAnswer>((_, answer) => ReceiveAnswer(answer));
        link = new(handlers);
        link.Ended += ReportEnd;
        link.Start("127.0.0.1", port, MatchMessages.Protocol);
        Connection.MessagePassed += Weigh;
    }

    /// <summary>Ticket with which he can return to the match.</summary>
    public ChallengeOffer Offer { get; private set; }

    public bool IsConnected => link.Connection is not null;

    /// <summary>Whether he has been given a village. He has seen his whole match then.</summary>
    public bool HasVillage { get; private set; }

    /// <summary>Reason for which he had to leave, or empty if none was given.</summary>
    public string LeaveReason { get; private set; } = "";

    /// <summary>Network ids of all objects that he was shown.</summary>
    public HashSet<uint> Seen { get; } = [];

    public List<ShotMessage> Shots { get; } = [];

    public long ReceivedBytes { get; private set; }

    public int Answers { get; private set; }

    /// <summary>Messages about all orders that weren't carried out.</summary>
    public List<string> Refusals { get; } = [];

    public CommandResultCode LastCode { get; private set; }

    /// <summary>Milliseconds from each order to its answer.</summary>
    public List<double> AnswerMilliseconds { get; } = [];

    /// <summary>Receives all messages that have arrived. Must be called in every frame.</summary>
    public void Update() => link.Poll();

    /// <param name="place">Stronghold to send them to, or null for where they go by themselves.</param>
    public void Recruit(int count, string? place = null, MatchSessionId? match = null) =>
        Give(
            new SpawnWarriorsCommand(BotDecisionPolicy.Swordsman, count, place is null ? default : SceneEntityId.Parse(place)),
            match ?? Offer.Session);

    public void Strike(Vector3 target) =>
        Give(new ActivateAbilityCommand(AbilityCatalog.Artillery.Id, new(target.X, target.Y, target.Z)), Offer.Session);

    /// <summary>Tells the server for which account he plays.</summary>
    public void SendTicket(string ticket) => link.Connection?.Send(new EnrolMessage(ticket));

    /// <summary>Gives the match up, so that his village falls.</summary>
    public void Withdraw() => link.Connection?.Send(new WithdrawMessage());

    public void Dispose()
    {
        Connection.MessagePassed -= Weigh;
        link.Stop();
    }

    private void ReportEnd(Refusal why)
    {
        if (why != Refusal.None) LeaveReason = $"{why}";
        if (!link.HasFarewell) Log.Warning($"Density peer: {(why == Refusal.None ? "the server doesn't answer" : why)}");
    }

    private void Give(ICommand order, MatchSessionId match)
    {
        CommandCodecs.TryWrite(order, match, CorrelationId.New(), ++lastOrder, out var written);
        underWay[lastOrder] = Stopwatch.GetTimestamp();
        link.Connection?.Send(written!);
    }

    private void ReceiveAnswer(CommandAnswer answer)
    {
        if (underWay.Remove(answer.Number, out var since)) AnswerMilliseconds.Add(Stopwatch.GetElapsedTime(since).TotalMilliseconds);
        (Answers, LastCode) = (Answers + 1, answer.Code);
        if (answer.Code != CommandResultCode.Success) Refusals.Add(answer.Message);
    }

    private void Weigh(PassingMessage message)
    {
        if (message.IsIncoming && ReferenceEquals(message.Line, link.Connection)) ReceivedBytes += message.Size;
    }
}
