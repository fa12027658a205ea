using System.Text.Json.Nodes;

namespace Harness.Accounts;

/// <content>The clans of players.</content>
public sealed partial class StandInService
{
    private const int LongestName = 24, FoundAtOnce = 50;

    private ServiceAnswer SetName(ServiceRequest request, Account account)
    {
        var name = request.Text("p_name").Trim();
        if (name.Length is 0 or > LongestName) return ServiceAnswer.Refused(400, $"A name needs 1 to {LongestName} characters.");
        if (data.Accounts.Exists(other => other != account && other.Name == name)) return ServiceAnswer.Refused(409, "That name is taken.");
        account.Name = name;
        return ServiceAnswer.Done;
    }

    private ServiceAnswer Search(ServiceRequest request)
    {
        var wanted = request.Text("p_search").Trim();
        var found = request.Flag("p_players")
            ? data.Accounts.Where(account => IsWanted(account.Name)).Select(Entry)
            : data.Tayps.Where(tayp => IsWanted(tayp.Name)).Select(Entry);
        return ServiceAnswer.Of(new JsonObject { ["items"] = new JsonArray([.. found.Take(FoundAtOnce)]) });

        bool IsWanted(string name) => name.Length > 0 && name.Contains(wanted, StringComparison.OrdinalIgnoreCase);
    }

    private ServiceAnswer State(ServiceRequest request, Account account)
    {
        JsonObject state = new() { ["player_id"] = account.Id, ["display_name"] = account.Name };
        if (TaypOf(account) is { } own)
        {
            state["tayp"] = new JsonObject { ["id"] = own.Id, ["name"] = own.Name, ["owner_id"] = own.Owner, ["is_closed"] = own.IsClosed };
            state["members"] = Players(own.Members);
            if (own.Owner == account.Id) state["requests"] = Players(own.Requests);
        }
        state["invitations"] = new JsonArray([.. data.Tayps.Where(tayp => tayp.Invited.Contains(account.Id)).Select(Entry)]);
        state["applications"] = new JsonArray([.. data.Tayps.Where(tayp => tayp.Requests.Contains(account.Id)).Select(Entry)]);
        return ServiceAnswer.Of(state);

        JsonArray Players(List<string> ids) => new([.. data.Accounts.Where(one => ids.Contains(one.Id)).Select(Entry)]);
    }

    private ServiceAnswer Act(ServiceRequest request, Account account)
    {
        var (own, tayp) = (TaypOf(account), data.Tayps.Find(one => one.Id == request.Text("p_tayp_id")));
        var player = request.Text("p_player_id");
        var action = request.Text("p_action");
        if (account.Name.Length == 0) return ServiceAnswer.Refused(400, "Save a player name first.");
        if (action is "invite" or "approve" or "reject" or "kick" or "transfer" or "set_closed" && own?.Owner != account.Id)
            return ServiceAnswer.Refused(403, "Only a Tayp's owner may do that.");
        if (action is "create" or "join" or "accept" && own is not null) return ServiceAnswer.Refused(409, "You are in a Tayp already.");
        if (action is "join" or "accept" or "decline" or "cancel" && tayp is null) return ServiceAnswer.Refused(400, "There is no such Tayp.");
        switch (action)
        {
            case "create":
                var name = request.Text("p_name").Trim();
                if (name.Length is 0 or > LongestName) return ServiceAnswer.Refused(400, $"A name needs 1 to {LongestName} characters.");
                if (data.Tayps.Exists(other => other.Name == name)) return ServiceAnswer.Refused(409, "That name is taken.");
                Found(name, account, request.Flag("p_closed"));
                break;
            case "join" when tayp!.IsClosed:
                if (!tayp.Requests.Contains(account.Id)) tayp.Requests.Add(account.Id);
                break;
            case "accept" when !tayp!.Invited.Contains(account.Id):
                return ServiceAnswer.Refused(400, "That invitation is no longer open.");
            case "join" or "accept":
                Enter(tayp!, account.Id);
                break;
            case "decline":
                tayp!.Invited.Remove(account.Id);
                break;
            case "cancel":
                tayp!.Requests.Remove(account.Id);
                break;
            case "invite":
                if (!own!.Invited.Contains(player)) own.Invited.Add(player);
                break;
            case "approve" when own!.Requests.Contains(player):
                Enter(own, player);
                break;
            case "reject":
                own!.Requests.Remove(player);
                break;
            case "kick" when player != account.Id:
                own!.Members.Remove(player);
                break;
            case "transfer" when own!.Members.Contains(player):
                own.Owner = player;
                break;
            case "set_closed":
                own!.IsClosed = request.Flag("p_closed");
                break;
            case "leave" when own is not null:
                Leave(own, account);
                break;
            default:
                return ServiceAnswer.Refused(400, "That can't be done.");
        }
        return ServiceAnswer.Done;
    }

    private Tayp? TaypOf(Account account) => data.Tayps.Find(tayp => tayp.Members.Contains(account.Id));

    private void Found(string name, Account owner, bool isClosed) =>
        data.Tayps.Add(new() { Id = Guid.NewGuid().ToString(), Name = name, Owner = owner.Id, IsClosed = isClosed, Members = [owner.Id] });

    private void Leave(Tayp tayp, Account account)
    {
        tayp.Members.Remove(account.Id);
        if (tayp.Members.Count == 0) data.Tayps.Remove(tayp);
        else if (tayp.Owner == account.Id) tayp.Owner = tayp.Members[0];
    }

    private void Enter(Tayp tayp, string player)
    {
        foreach (var other in data.Tayps)
        {
            other.Requests.Remove(player);
            other.Invited.Remove(player);
        }
        tayp.Members.Add(player);
    }

    private JsonNode Entry(Account account) =>
        new JsonObject { ["id"] = account.Id, ["name"] = account.Name, ["has_tayp"] = TaypOf(account) is not null };

    private static JsonNode Entry(Tayp tayp) =>
        new JsonObject { ["id"] = tayp.Id, ["name"] = tayp.Name, ["is_closed"] = tayp.IsClosed, ["member_count"] = tayp.Members.Count };
}
