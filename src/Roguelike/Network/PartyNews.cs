namespace Roguelike.Network;

/// <summary>Tells the players of a shared run who needs them. Only the host calls its methods.</summary>
public static class PartyNews
{
    /// <summary>Seconds for which the party waits in silence, so that nobody who is only a little late is called.</summary>
    private const float Patience = 5;

    /// <summary>Seconds for which each line is shown.</summary>
    private const float LineSeconds = 3;

    /// <summary>Seconds between two calls. Each comes just before the last one fades, so that the party can always read it.</summary>
    private const float CallInterval = LineSeconds - .2f;

    /// <summary>Whether several players share the run, of whom one decides for all where it goes. Guests know this as well.</summary>
    public static bool IsParty => SceneQuery.All<PlayerController>().Length > 1;

    /// <summary>Tells the players whose heroes stand that another hero has fallen, and how to raise him.</summary>
    public static void TellOfFall(PlayerController fallen)
    {
        if (RoguelikeNetworkManager.Host is null || PvpMatch.Active) return;
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (hero != null && hero != fallen && !hero.IsDead) hero.Tell($"{MarkOf(fallen)} has fallen — stand by him to raise him", LineSeconds);
    }

    /// <summary>Tells the other players that a guest has joined them.</summary>
    public static void TellOfJoining(HeroNetwork guest)
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (hero != null && hero.Owner != guest.Owner) hero.Tell($"{PvpMatch.Mark(guest.Colour)} has joined the game", LineSeconds);
    }

    /// <summary>Tells the party for whom it waits, and those players that it does, until no hero is late.</summary>
    /// <param name="findLeftSeat">Returns the seat of a player who has left and for whom the party waits as well, or null.</param>
    public static IEnumerator<Wait> CallLateHeroes(Func<PlayerController, bool> isLate, Func<int?>? findLeftSeat = null)
    {
        var isCalling = false;
        while (true)
        {
            yield return Wait.Seconds(isCalling ? CallInterval : Patience);
            // A player who is just joining has no seat yet. If he comes back, the party may be waiting for him.
            PlayerController[] party =
                [.. SceneQuery.All<PlayerController>().Where(static hero => hero != null && hero.RemotePlayer.OrNull()?.Colour != 0)];
            PlayerController[] late = [.. party.Where(isLate)];
            isCalling = late.Length < party.Length;
            if (late.Length == 0)
            {
                if (findLeftSeat?.Invoke() is not { } seat) yield break;
                foreach (var hero in party) hero.Tell($"Waiting for {PvpMatch.Mark(seat)}...", LineSeconds);
            }
            else if (isCalling)
            {
                foreach (var hero in party)
                    hero.Tell(late.Contains(hero) ? "Your kin wait for you" : $"Waiting for {MarkOf(late[0])}...", LineSeconds);
            }
        }
    }

    private static string MarkOf(PlayerController hero) => PvpMatch.Mark(hero.Get<HeroNetwork>() is { } player ? player.Colour : 0);
}
