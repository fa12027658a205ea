using System.Diagnostics.CodeAnalysis;

namespace Application.Accounts;

/// <summary>The one way in which others learn whether a player is signed in.</summary>
public interface IAccountSessionAccessor
{
    bool TryGetSession([NotNullWhen(true)] out AccountSession? session);
}
