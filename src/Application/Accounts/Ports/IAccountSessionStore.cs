using System.Diagnostics.CodeAnalysis;

namespace Application.Accounts.Ports;

/// <summary>Keeps the session while the program is closed. Tokens are never stored unencrypted.</summary>
public interface IAccountSessionStore
{
    /// <summary>Reads the stored session anew, since another window of the game may have renewed or ended it.</summary>
    bool TryLoad([NotNullWhen(true)] out AccountSession? session);

    void Save(AccountSession session);

    void Clear();
}
