namespace Application.Commands;

public interface ICommandContextFactory
{
    /// <summary>A context for one dispatch, with a correlation id of its own.</summary>
    CommandContext Create();
}
