using Application.Queries;

namespace Application.Tests.Queries;

public class QueryBusTests
{
    [Fact]
    public async Task The_answer_asked_for_chooses_the_handler()
    {
        var bus = new QueryBusBuilder().Register<Age, int>(new Ages()).Register<Age, string>(new Ages()).Build();

        Assert.Equal(7, await bus.QueryAsync<int>(new Age()));
        Assert.Equal("seven", await bus.QueryAsync<string>(new Age()));
    }

    [Fact]
    public void A_query_has_one_handler_which_is_found_by_its_exact_type()
    {
        var builder = new QueryBusBuilder().Register<Age, int>(new Ages());

        var error = Assert.Throws<QueryBusConfigurationException>(() => builder.Register<Age, int>(new Ages()));
        Assert.Equal(
            $"A handler is already registered for query '{typeof(Age).FullName}' with result 'System.Int32'.", error.Message);
        Assert.Throws<QueryBusConfigurationException>(() => builder.Build().QueryAsync<int>(new ExactAge()));
    }

    [Fact]
    public void A_cancelled_query_reaches_no_handler()
    {
        var answer = new QueryBusBuilder().Build().QueryAsync<int>(new Age(), new CancellationToken(true));
        Assert.True(answer.IsCanceled);
    }

    private record Age : IQuery<int>, IQuery<string>;

    private sealed record ExactAge : Age;

    private sealed class Ages : IQueryHandler<Age, int>, IQueryHandler<Age, string>
    {
        int IQueryHandler<Age, int>.Handle(Age query) => 7;

        string IQueryHandler<Age, string>.Handle(Age query) => "seven";
    }
}
