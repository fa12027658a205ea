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

    /// <summary>Never shows the tokens, wherever this ends up.</summary>
    public override string ToString() => $"{nameof(AccountSession)} of {Subject}";

    private static string RequireToken(string token, string name) =>
        string.IsNullOrWhiteSpace(token) ? throw new ArgumentException("A session token is required.", name) : token;
}
