using Application.Commands;
using Application.Queries;

namespace Application.Accounts;

/// <summary>All that the account panel sees of the accounts.</summary>
public interface IAccountPresentationScope
{
    /// <summary>Whether there is a backend to sign in to.</summary>
    bool IsConfigured { get; }

    ICommandBus Commands { get; }

    IQueryBus Queries { get; }
}
