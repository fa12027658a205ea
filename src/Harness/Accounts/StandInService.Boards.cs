using System.Globalization;
using System.Text.Json.Nodes;
using Domain.Match.Rankings;

namespace Harness.Accounts;

/// <content>Results of battles, the plain leaderboards, and the ranked leaderboards by period.</content>
public sealed partial class StandInService
{
    private const int BoardRows = 10;

    private static ServiceAnswer UnknownRun => ServiceAnswer.Refused(400, "Nobody has begun such a run.");

    private ServiceAnswer BeginRun(ServiceRequest request, Account account)
    {
        var id = request.Text("p_run_id");
        if (data.Runs.Exists(run => run.Id == id)) return ServiceAnswer.Refused(409, "This run has begun already.");
        data.Runs.Add(new() { Id = id, Mode = "pve", Player = account.Id });
        return ServiceAnswer.Done;
    }

    private ServiceAnswer FinishRun(ServiceRequest request, Account account)
    {
        if (data.Runs.Find(run => run.Id == request.Text("p_run_id")) is not { } run || run.Player != account.Id) return UnknownRun;
        if (run.IsFinished) return ServiceAnswer.Refused(409, "This run is over already.");
        (run.Waves, run.Won, run.IsFinished, run.Ended) = (request.Number("p_waves"), request.Flag("p_won"), true, DateTimeOffset.UtcNow);
        return ServiceAnswer.Done;
    }

    /// <summary>Adds a finished battle to the plain leaderboards, for the first player who claims it.</summary>
    private ServiceAnswer Credit(ServiceRequest request)
    {
        if (!Guid.TryParse(request.Text("result_id"), out var id)) return UnknownRun;
        if (data.Runs.Find(run => run.IsFinished && run.Id == id.ToString("D") && (run.Mode == "pve" || run.Player == request.Account?.Id))
            is not { } run) return UnknownRun;
        if (run.IsCredited) return ServiceAnswer.Refused(409, "This result counts already.");
        run.IsCredited = true;
        var mode = run.Mode == "pvp" ? LeaderboardMode.Pvp : LeaderboardMode.Pve;
        var row = RowOf(run.Mode, request);
        row.Score = LeaderboardScorePolicy.NextScore(mode, row.Wins + row.Losses > 0 ? row.Score : null, run.Won, run.Waves);
        row.Updated = DateTimeOffset.UtcNow;
        if (run.Won) row.Wins++;
        else row.Losses++;
        return ServiceAnswer.Done;
    }

    private ServiceAnswer NameRows(ServiceRequest request)
    {
        foreach (var mode in (ReadOnlySpan<string>)["pve", "pvp"])
            if (data.Boards.Exists(row => row.Mode == mode && row.Player == PlayerOf(request))) RowOf(mode, request);
        return ServiceAnswer.Done;
    }

    /// <summary>Returns the row of the player who asks, with the name from his request. A missing row is created.</summary>
    private BoardRow RowOf(string mode, ServiceRequest request)
    {
        var player = PlayerOf(request);
        var row = data.Boards.Find(row => row.Mode == mode && row.Player == player);
        if (row is null) data.Boards.Add(row = new() { Mode = mode, Player = player });
        row.Name = LeaderboardNamePolicy.Normalize(request.Text("player_name"));
        return row;
    }

    private static string PlayerOf(ServiceRequest request) => request.Account?.Id ?? request.Text("anonymous_id");

    private ServiceAnswer ReadBoard(ServiceRequest request)
    {
        var rows = data.Boards.Where(row => row.Mode == request.QueryValue("mode"));
        rows = request.QueryValue("player_id") is { } player ? rows.Where(row => row.Player == player)
            : rows.OrderByDescending(static row => row.Score).ThenBy(static row => row.Updated).Take(BoardRows);
        return ServiceAnswer.Of(new JsonArray([.. rows.Select(static row => new JsonObject
        {
            ["player_id"] = row.Player, ["player_name"] = row.Name, ["score"] = row.Score, ["wins"] = row.Wins, ["losses"] = row.Losses,
            ["updated_at"] = row.Updated.ToString("O", CultureInfo.InvariantCulture),
        })]));
    }

    private ServiceAnswer Adopt(ServiceRequest request, Account account)
    {
        var anonymous = request.Text("p_anonymous_id");
        foreach (var row in data.Boards.Where(row => row.Player == anonymous).ToArray())
        {
            var hasOwn = data.Boards.Exists(other => other.Mode == row.Mode && other.Player == account.Id);
            var decision = LeaderboardAdoptionPolicy.Decide(hasOwn, anonymousRowExists: true);
            if (decision == LeaderboardAdoptionDecision.MoveAnonymousRow) row.Player = account.Id;
            else data.Boards.Remove(row);
        }
        return ServiceAnswer.Done;
    }

    private ServiceAnswer RankedBoard(ServiceRequest request)
    {
        var (mode, now) = (request.Text("p_mode"), DateTimeOffset.UtcNow);
        var start = request.Text("p_period") switch
        {
            "today" => now.Date, "week" => now.Date.AddDays(-((int)now.DayOfWeek + 6) % 7), "month" => new(now.Year, now.Month, 1),
            _ => DateTime.MinValue,
        };
        var runs = data.Runs.Where(run => run.IsFinished && run.Mode == mode && run.Ended.UtcDateTime >= start).ToLookup(static run => run.Player);
        var own = request.Account?.Id;
        var places = request.Text("p_subject") == "tayps"
            ? data.Tayps.Select(tayp => Place(tayp.Id, tayp.Name, tayp.Members.Select(member => runs[member]), tayp.Members.Contains(own ?? "")))
            : data.Accounts.Select(account =>
                Place(account.Id, account.Name.Length > 0 ? account.Name : "Player", [runs[account.Id]], account.Id == own));
        var ranked = places.Where(static place => (long)place["matches"]! > 0).OrderByDescending(static place => (long)place["score"]!).ToArray();
        for (var i = 0; i < ranked.Length; i++) ranked[i]["placement"] = i + 1;
        return ServiceAnswer.Of(new JsonObject
        {
            ["own_entry"] = ranked.FirstOrDefault(static place => (bool)place["is_own"]!)?.DeepClone(),
            ["participant_count"] = ranked.Length,
            ["period_start"] = start.ToString("O", CultureInfo.InvariantCulture),
            ["entries"] = new JsonArray([.. ranked.Take(BoardRows)]),
        });

        JsonObject Place(string id, string name, IEnumerable<IEnumerable<RankedRun>> players, bool isOwn)
        {
            long score = 0, wins = 0, matches = 0;
            foreach (var battles in players)
            {
                int? points = null;
                foreach (var run in battles)
                {
                    points = LeaderboardScorePolicy.NextScore(mode == "pvp" ? LeaderboardMode.Pvp : LeaderboardMode.Pve, points, run.Won, run.Waves);
                    matches++;
                    if (run.Won) wins++;
                }
                score += points ?? 0;
            }
            return new()
            {
                ["id"] = id, ["name"] = name, ["score"] = score, ["wins"] = wins, ["losses"] = matches - wins, ["matches"] = matches,
                ["is_own"] = isOwn,
            };
        }
    }
}
