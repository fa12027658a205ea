using System.Text.Json.Nodes;

namespace Harness.Accounts;

/// <content>Matches between players. Only the server of a match may say who plays in it and who won.</content>
public sealed partial class StandInService
{
    /// <summary>Key with which the server of a match identifies itself. It protects nothing.</summary>
    public const string ServerKey = "sb_secret_stand-in";

    /// <summary>Tickets by id, with which the server of a match learns a player's account. Each works once.</summary>
    private readonly Dictionary<string, (string Match, string Actor, Account Account)> tickets = [];

    private ServiceAnswer IssueTicket(ServiceRequest request, Account account)
    {
        var ticket = Guid.NewGuid().ToString();
        tickets[ticket] = (request.Text("p_match_id"), request.Text("p_actor_id"), account);
        return ServiceAnswer.Of(JsonValue.Create(ticket));
    }

    private ServiceAnswer RedeemTicket(ServiceRequest request)
    {
        if (!tickets.TryGetValue(request.Text("p_ticket_id"), out var ticket)) return ServiceAnswer.Refused(409, "There is no such ticket.");
        if ((request.Text("p_match_id"), request.Text("p_actor_id")) != (ticket.Match, ticket.Actor))
            return ServiceAnswer.Refused(403, "This ticket is for somebody else.");
        tickets.Remove(request.Text("p_ticket_id"));
        return ServiceAnswer.Of(JsonValue.Create(ticket.Account.Id));
    }

    private ServiceAnswer BeginMatch(ServiceRequest request)
    {
        var id = request.Text("p_match_id");
        if (data.Runs.Exists(run => run.Id == id)) return ServiceAnswer.Refused(409, "This match has begun already.");
        foreach (var player in request.Part("p_players").AsArray())
            data.Runs.Add(new() { Id = id, Mode = request.Text("p_mode"), Player = (string)player! });
        return ServiceAnswer.Done;
    }

    private ServiceAnswer FinishMatch(ServiceRequest request)
    {
        var (runs, winner) = (data.Runs.FindAll(run => run.Id == request.Text("p_match_id")), request.Text("p_winner_id"));
        if (!runs.Exists(run => run.Player == winner)) return UnknownRun;
        if (runs.Exists(static run => run.IsFinished)) return ServiceAnswer.Refused(409, "This match is over already.");
        foreach (var run in runs) (run.Won, run.IsFinished, run.Ended) = (run.Player == winner, true, DateTimeOffset.UtcNow);
        return ServiceAnswer.Done;
    }

    private static Func<ServiceRequest, ServiceAnswer> RequireServerKey(Func<ServiceRequest, ServiceAnswer> answer) =>
        request => (request.ApiKey, request.Bearer) == (ServerKey, ServerKey)
            ? answer(request)
            : ServiceAnswer.Refused(403, "Only the server of a match may say so.");
}
