using System.Text;

namespace Harness.Roguelike;

/// <summary>Writes the help for switches, knobs and levers from the tables that the game itself reads.</summary>
public static class HarnessHelp
{
    /// <summary>Letters from the beginning of a name to its help. After a longer name the help gets a line of its own.</summary>
    private const int HelpColumn = 50;

    public static string Text()
    {
        StringBuilder text = new("tools/harness [-undrawn] [SWITCH=VALUE | knob[=value]]...\n");
        var rows = Switches.All.ToLookup(static setting => HarnessModes.Has(setting) ? "Modes, which take the place of a run that the bot plays"
            : setting.Readers.Count == 0 ? "Any run"
            : setting.Readers.Contains(Switches.Bot) ? "A run that the bot plays"
            : $"With {string.Join(" or ", setting.Readers.Select(static reader => reader.Name))}");
        foreach (var group in rows) List(group.Key, group);
        List("Knobs, for any game: -rlknob knob,knob=value", DeveloperSettings.All);
        List("Levers of the balance: TUNE=LEVER=NUMBER;LEVER=NUMBER", BalanceNumbers.All);
        return text.ToString();

        void List(string title, IEnumerable<Setting> settings)
        {
            text.Append($"\n{title}\n");
            foreach (var setting in settings)
            {
                var name = setting is BalanceNumber ? setting.Name : $"{setting.Name}={setting.AllowedValues.Description}";
                var gap = name.Length < HelpColumn ? new string(' ', HelpColumn - name.Length) : $"\n{new string(' ', HelpColumn + 2)}";
                text.Append($"  {name}{gap} {setting.Help}\n");
            }
        }
    }
}
