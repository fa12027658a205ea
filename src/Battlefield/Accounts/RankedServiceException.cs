namespace Battlefield.Accounts;

/// <summary>Thrown when the ranked service refuses or fails a request.</summary>
public sealed class RankedServiceException(string service, long status) : InvalidOperationException($"{service} failed (HTTP {status}).")
{
    /// <summary>Whether the service has refused the request itself, so that sending it again would change nothing.</summary>
    public bool IsFinal { get; } = status is 400 or 409 or 410 or 422;

    /// <summary>Whether the service no longer accepts the player's session, which may only need to be renewed.</summary>
    public bool HasSessionExpired { get; } = status == 401;

    /// <summary>Whether the service had already done this, and only its answer was lost.</summary>
    public bool IsRepeated { get; } = status == 409;
}
