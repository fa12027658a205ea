using Application.Leaderboards;
using Domain.Match.Rankings;
using SharedKernel.Identifiers;

namespace Battlefield.Accounts;

/// <summary>The player's identity on this device while he isn't signed in, stored in the preferences.</summary>
public sealed class PlayerPrefsLeaderboardIdentityStore : ILeaderboardIdentityStore
{
    private const string IdKey = "leaderboard.playerId", NameKey = "leaderboard.playerName";

    private PlayerId anonymousId;

    /// <summary>The name that the player has chosen, here or else for matches; empty if he hasn't.</summary>
    public static string ChosenName => Preferences.GetString(NameKey) is { Length: > 0 } chosen ? chosen : Preferences.GetString(Network.PlayerName.Key);

    public PlayerId AnonymousId
    {
        get
        {
            if (!anonymousId.IsEmpty || PlayerId.TryParse(Preferences.GetString(IdKey), out anonymousId)) return anonymousId;
            anonymousId = PlayerId.Parse($"anon.{Guid.NewGuid():N}");
            Preferences.SetString(IdKey, anonymousId.ToString());
            Preferences.Save();
            return anonymousId;
        }
    }

    public string PlayerName
    {
        get => LeaderboardNamePolicy.Normalize(ChosenName is { Length: > 0 } chosen ? chosen : DefaultName);
        set
        {
            Preferences.SetString(NameKey, LeaderboardNamePolicy.Normalize(value));
            Preferences.Save();
        }
    }

    private string DefaultName
    {
        get
        {
            var id = AnonymousId.ToString();
            return "Player-" + id[..Math.Min(4, id.Length)].ToUpperInvariant();
        }
    }
}
