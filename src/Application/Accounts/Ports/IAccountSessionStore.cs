using System.Diagnostics.CodeAnalysis;

namespace Application.Accounts.Ports;

/// <summary>Keeps the session while the program is closed. Tokens are never written in the clear.</summary>
public interface IAccountSessionStore
{
    /// <summary>The session as it stands there by now: another window of the game may have renewed or ended it.</summary>
    bool TryLoad([NotNullWhen(true)] out AccountSession? session);

    void Save(AccountSession session);

    void Clear();
}
