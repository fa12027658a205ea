namespace Roguelike.Developer;

/// <summary>Switches that the game itself reads; all others belong to the harness.</summary>
public static class GameSwitches
{
    public static readonly Switch
        Abrek = new("ABREK", SettingValues.Word("1", "remote"), "an ambusher comes in every wave; remote: he prefers a friend's hero"),
        NoMeadow = new("NOMEADOW", SettingValues.Flag, "no grass grows"),
        PlayerId = new("PLAYERID", SettingValues.Text("a name"), "the ID with which the player joins a party, in place of the saved one"),
        Port = new("PORT", SettingValues.Whole(0), "the port on which a party is hosted");
}
