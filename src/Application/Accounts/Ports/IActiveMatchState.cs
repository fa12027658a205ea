namespace Application.Accounts.Ports;

public interface IActiveMatchState
{
    bool HasActiveMatch { get; }
}
