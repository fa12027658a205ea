using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>Who plays on this device when nobody is signed in, and the name that others see.</summary>
public interface ILeaderboardIdentityStore
{
    PlayerId AnonymousId { get; }

    string PlayerName { get; set; }
}
