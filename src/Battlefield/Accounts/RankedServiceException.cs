namespace Battlefield.Accounts;

/// <summary>The ranked service didn't do what it was asked.</summary>
public sealed class RankedServiceException(string service, long status) : InvalidOperationException($"{service} failed (HTTP {status}).")
{
    /// <summary>Whether asking again would change nothing: the request itself was understood and turned down.</summary>
    public bool IsFinal { get; } = status is 400 or 403 or 409 or 410 or 422;

    /// <summary>Whether it had done that before, and only its answer was lost.</summary>
    public bool IsRepeated { get; } = status == 409;
}
