using Application.Commands;

namespace Application.Match.Status;

public interface IMatchLifecyclePort
{
    CommandResult Complete(bool victory);

    MatchStatusReadModel Read();
}
