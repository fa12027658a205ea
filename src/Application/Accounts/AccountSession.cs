using System.Diagnostics.CodeAnalysis;
using Application.Queries;
using SharedKernel.Identifiers;

namespace Application.Accounts;

/// <summary>A player who is signed in, with the tokens that prove it to the backend.</summary>
public sealed record AccountSession
{
    public AccountSession(PlayerId subject, string? email, string accessToken, string refreshToken)
    {
        if (subject.IsEmpty) throw new ArgumentException("An account subject is required.", nameof(subject));
        Subject = subject;
        Email = email?.Trim() ?? "";
        AccessToken = RequireToken(accessToken, nameof(accessToken));
        RefreshToken = RequireToken(refreshToken, nameof(refreshToken));
    }

    public PlayerId Subject { get; }

    public string Email { get; }

    public string AccessToken { get; }

    public string RefreshToken { get; }

    public override int GetHashCode() => HashCode.Combine(Subject, Email);

    /// <summary>Names only the player, so that the tokens never end up in a log.</summary>
    public override string ToString() => $"{nameof(AccountSession)} of {Subject}";

    private static string RequireToken(string token, string name) =>
        string.IsNullOrWhiteSpace(token) ? throw new ArgumentException("A session token is required.", name) : token;
}

/// <summary>Tells other parts of the program whether a player is signed in.</summary>
public interface IAccountSessionAccessor
{
    bool TryGetSession([NotNullWhen(true)] out AccountSession? session);
}

/// <summary>The account data that the account panel shows.</summary>
public sealed record AccountSessionReadModel(bool Configured, bool SignedIn, PlayerId Subject, string Email, string Status)
{
    public string Email { get; } = Email ?? "";

    public string Status { get; } = Status ?? "";
}

public sealed record GetAccountSessionQuery : IQuery<AccountSessionReadModel>;

internal sealed class GetAccountSessionHandler(IAccountSessionPort accounts)
    : IQueryHandler<GetAccountSessionQuery, AccountSessionReadModel>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public AccountSessionReadModel Handle(GetAccountSessionQuery query) => accounts.Read();
}
