using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>The player on this device while he isn't signed in, and the name that others see.</summary>
public interface ILeaderboardIdentityStore
{
    PlayerId AnonymousId { get; }

    string PlayerName { get; set; }
}
