using Application.Accounts;

namespace Varrow.Accounts;

/// <summary>What a game shows of the account.</summary>
public interface IAccountView
{
    void SetAccess(AccountAccessState access);

    /// <param name="busy">A request is under way, and nothing else can be asked.</param>
    void Render(AccountSessionReadModel session, bool busy);
}
