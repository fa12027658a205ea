using Application.Queries;

namespace Application.Accounts;

public sealed record GetAccountSessionQuery : IQuery<AccountSessionReadModel>;

internal sealed class GetAccountSessionHandler(IAccountSessionPort accounts)
    : IQueryHandler<GetAccountSessionQuery, AccountSessionReadModel>
{
    private readonly IAccountSessionPort accounts = Arguments.Required(accounts);

    public AccountSessionReadModel Handle(GetAccountSessionQuery query) => accounts.Read();
}
