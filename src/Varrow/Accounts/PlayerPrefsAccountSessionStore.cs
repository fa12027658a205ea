using System.Diagnostics.CodeAnalysis;
using Application.Accounts;
using Application.Accounts.Ports;
using SharedKernel.Identifiers;

namespace Varrow.Accounts;

/// <summary>Keeps the session among the preferences, which both games share.</summary>
public sealed class PlayerPrefsAccountSessionStore : IAccountSessionStore
{
    private const string UserId = "account.userId", Email = "account.email", AccessToken = "account.accessToken",
        RefreshToken = "account.refreshToken";

    public bool TryLoad([NotNullWhen(true)] out AccountSession? session)
    {
        Preferences.Refresh();
        session = PlayerId.TryParse(Preferences.GetString(UserId), out var subject)
            && SessionTokenStore.TryRead(AccessToken, out var access) && SessionTokenStore.TryRead(RefreshToken, out var refresh)
            ? new(subject, Preferences.GetString(Email), access, refresh)
            : null;
        return session is not null;
    }

    public void Save(AccountSession session)
    {
        ArgumentNullException.ThrowIfNull(session);
        SessionTokenStore.Write(AccessToken, session.AccessToken);
        SessionTokenStore.Write(RefreshToken, session.RefreshToken);
        Preferences.SetString(Email, session.Email);
        Preferences.SetString(UserId, session.Subject.ToString());
        // Saved only once, so that all four values reach the disk together or not at all.
        Preferences.Save();
        if (!Preferences.CanSave) throw new IOException("Account session could not be persisted in secure storage.");
    }

    public void Clear()
    {
        foreach (var key in (ReadOnlySpan<string>)[UserId, Email, AccessToken, RefreshToken]) Preferences.Delete(key);
        Preferences.Save();
        if (!Preferences.CanSave) Log.Warning("One or more account tokens could not be cleared.");
    }
}
