using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Harness.Accounts;

/// <content>Accounts and their saved progress.</content>
public sealed partial class StandInService
{
    private const int ShortestPassword = 6, HashRounds = 50_000;

    /// <summary>Signed-in accounts by access token. They are kept in memory only, so a restart ends all sessions.</summary>
    private readonly Dictionary<string, Account> sessions = [];

    /// <summary>
    /// Whether a new account must be confirmed by mail before it can be used. No mail is sent: the next sign-in counts as the
    /// confirmation.
    /// </summary>
    public bool RequiresConfirmation { get; set; }

    /// <summary>Deletes all accounts, results and clans.</summary>
    public void Forget()
    {
        lock (gate)
        {
            sessions.Clear();
            data.Accounts.Clear();
            data.Boards.Clear();
            data.Runs.Clear();
            data.Tayps.Clear();
        }
    }

    private static ServiceAnswer NotThese => Refuse(400, "Invalid login credentials");

    /// <summary>Refuses a request in the words of the real service, which the game translates.</summary>
    private static ServiceAnswer Refuse(int status, string why) => new(status, new JsonObject { ["msg"] = why }.ToJsonString());

    private ServiceAnswer SignUp(ServiceRequest request)
    {
        var (email, password) = (request.Text("email"), request.Text("password"));
        if (!email.Contains('@')) return Refuse(400, "Unable to validate email address: invalid format");
        if (password.Length < ShortestPassword) return Refuse(422, $"Password should be at least {ShortestPassword} characters.");
        if (data.Accounts.Exists(other => other.Email.Equals(email, StringComparison.OrdinalIgnoreCase)))
            return RequiresConfirmation ? Unconfirmed(Guid.NewGuid().ToString()) : Refuse(422, "User already registered");
        var account = Add(email, password);
        return RequiresConfirmation ? Unconfirmed(account.Id, new JsonObject { ["provider"] = "email" }) : Begin(account);

        // An address that has an account gets the same answer, so that nobody learns whose it is, but without an identity.
        ServiceAnswer Unconfirmed(string id, params JsonNode[] identities) =>
            ServiceAnswer.Of(new JsonObject { ["id"] = id, ["email"] = email, ["identities"] = new JsonArray(identities) });
    }

    private Account Add(string email, string password)
    {
        Account account = new() { Id = Guid.NewGuid().ToString(), Email = email, Salt = Secret() };
        account.Password = Hash(password, account.Salt);
        data.Accounts.Add(account);
        return account;
    }

    private ServiceAnswer Token(ServiceRequest request)
    {
        if (request.Query.Contains("refresh_token"))
        {
            var token = Hash(request.Text("refresh_token"));
            // A refresh token works only once, so a stolen one is soon worthless.
            return data.Accounts.Find(account => account.RefreshTokens.Remove(token)) is { } known
                ? Begin(known)
                : Refuse(400, "Invalid Refresh Token: Already Used");
        }
        var found = data.Accounts.Find(account => account.Email.Equals(request.Text("email"), StringComparison.OrdinalIgnoreCase));
        return found is not null && found.Password == Hash(request.Text("password"), found.Salt) ? Begin(found) : NotThese;
    }

    private ServiceAnswer Begin(Account account)
    {
        var (access, refresh) = (Secret(), Secret());
        sessions[access] = account;
        account.RefreshTokens.Add(Hash(refresh));
        return ServiceAnswer.Of(new JsonObject
        {
            ["access_token"] = access,
            ["refresh_token"] = refresh,
            ["user"] = new JsonObject { ["id"] = account.Id, ["email"] = account.Email },
        });
    }

    private ServiceAnswer ReadProgress(ServiceRequest request, Account account) =>
        ServiceAnswer.Of(account.Progress.Length > 0 && request.QueryValue("user_id") == account.Id
            ? new JsonArray(new JsonObject { ["data"] = JsonNode.Parse(account.Progress) })
            : new JsonArray());

    private ServiceAnswer StoreProgress(ServiceRequest request, Account account)
    {
        if (request.Text("user_id") != account.Id) return ServiceAnswer.Refused(403, "That is another player's progress.");
        if (account.Progress.Length > 0 && request.Prefer != "resolution=merge-duplicates")
            return ServiceAnswer.Refused(409, "There is progress already.");
        account.Progress = request.Part("data").ToJsonString();
        return new(201);
    }

    private ServiceAnswer DeleteAccount(ServiceRequest request, Account account)
    {
        data.Accounts.Remove(account);
        data.Boards.RemoveAll(row => row.Player == account.Id);
        data.Runs.RemoveAll(run => run.Player == account.Id);
        if (TaypOf(account) is { } tayp) Leave(tayp, account);
        foreach (var (token, owner) in sessions)
            if (owner == account) sessions.Remove(token);
        return ServiceAnswer.Done;
    }

    private static string Secret() => Convert.ToHexString(RandomNumberGenerator.GetBytes(24));

    private static string Hash(string token) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(token)));

    private static string Hash(string password, string salt) => Convert.ToHexString(
        Rfc2898DeriveBytes.Pbkdf2(password, Encoding.UTF8.GetBytes(salt), HashRounds, HashAlgorithmName.SHA256, 32));
}
