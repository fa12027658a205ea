namespace Roguelike.Developer;

/// <summary>The switches that the game itself asks for; all others are the harness's.</summary>
public static class GameSwitches
{
    public static readonly Switch
        Abrek = new("ABREK", Takes.Word("1", "remote"), "an ambusher comes in every wave; remote: he prefers a friend's hero"),
        NoMeadow = new("NOMEADOW", Takes.Flag, "no grass grows"),
        PlayerId = new("PLAYERID", Takes.Text("a name"), "who joins a party, in place of the remembered player"),
        Port = new("PORT", Takes.Whole(0), "the port at which a party opens");
}
