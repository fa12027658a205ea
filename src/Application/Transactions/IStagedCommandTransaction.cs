namespace Application.Transactions;

/// <summary>Holds back what a command does to the world until it is known to succeed.</summary>
public interface IStagedCommandTransaction
{
    /// <summary>Queues an action for when the present command succeeds.</summary>
    void Stage(Action commit);

    void Commit();

    void Rollback();
}
