using System.Diagnostics.CodeAnalysis;

namespace Application.Accounts.Ports;

/// <summary>Keeps the session while the program is closed. Tokens are never written in the clear.</summary>
public interface IAccountSessionStore
{
    bool TryLoad([NotNullWhen(true)] out AccountSession? session);

    void Save(AccountSession session);

    void Clear();
}
