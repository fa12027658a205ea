using Content.InterfaceArt.Pieces;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>Lists all keys, or all buttons of a pad, on the title.</summary>
internal static class TitleLegend
{
    private static readonly (string Key, string Does)[][]
        OnKeys =
        [
            [("WASD", "move"), ("Mouse", "look"), ("Space", "dodge"), ("Esc", "pause")],
            [("LMB J", "light combo"), ("LMB K", "heavy (hold)"), ("RMB Ctrl", "guard"), ("MMB Tab", "lock on")],
            [("Q E", "camera"), ("F G V R T", "abilities"), ("H J", "co-op"), ("L", "language")],
        ],
        OnPad =
        [
            [("LS", "move"), ("RS", "look"), ("A", "dodge"), ("Start", "pause")],
            [("X", "light combo"), ("X", "heavy (hold)"), ("LT", "guard"), ("R3", "lock on")],
            [("LT+X", "push"), ("Y B RB LB", "abilities")],
        ];

    private const string
        PadLine = "Gamepad: X or RT light, hold heavy · right stick aims a held bow · LT guard · LT + X push ·\n" + PadLineEnd,
        AbrekPadLine = "Gamepad: X or RT light, hold for knives · LT smoke ·\n" + PadLineEnd,
        PadLineEnd = "A dodge · Y B RB LB D-pad right skills · R3 lock on · Back map & upgrades";

    /// <summary>What a key does for most classes, and for an abrek, who has smoke and knives instead of a guard.</summary>
    private static readonly (string Usual, string Abrek)[] Differences =
        [("guard", "smoke"), ("heavy (hold)", "knives (hold)"), (PadLine, AbrekPadLine)];

    private static readonly float[] Columns = [52, 270, 548, 766];

    /// <param name="y">The upper edge of the legend.</param>
    public static Box Build(Box title, InputHints device, float y)
    {
        var legend = title.Plate("Controls", PlateKind.Panel, Centre, Top, new(0, y), new(1000, 344), 1.25f);
        legend.Frame(UiFactory.Edges.None);
        legend.Box.Label("Heading", "CONTROLS", TextRole.Caption, 24, Top, new(0, -42), 300);
        legend.Box.Rule("Divider", Top, new(0, -70), 380);
        device.ShowWithKeys(Lay("Keys", OnKeys, onPad: false));
        device.ShowWithPad(Lay("Pad", OnPad, onPad: true));
        var pad = legend.Box.Label("Gamepad", PadLine, TextRole.Small, 20, Top, new(0, -300), 900, UiFactory.MutedInk);
        pad.BestFit(16);
        pad.Style = pad.Style with { Wraps = true };
        pad.Box.ExtraSize = new(900, 52);
        return legend.Box;

        Box Lay(string name, (string Key, string Does)[][] rows, bool onPad)
        {
            var hints = legend.Box.Group(name);
            for (var row = 0; row < rows.Length; row++)
                for (var i = 0; i < rows[row].Length; i++)
                    hints.KeyHint(rows[row][i].Key, rows[row][i].Does, TopLeft, Columns[i], -(116 + 56 * row), 38, 21, onPad: onPad);
            return hints;
        }
    }

    /// <summary>Shows what the keys do for a class.</summary>
    public static void Explain(Box legend, HeroClass heroClass)
    {
        var canBlock = MeleeKit.Of(heroClass).CanBlock;
        foreach (var text in legend.Owner.GetAllInChildren<LocalizedText>(includeInactive: true))
            foreach (var (usual, abrek) in Differences)
                if (text.Source == usual || text.Source == abrek) LocalizedText.SetSource(text.Owner, canBlock ? usual : abrek);
        foreach (var part in (ReadOnlySpan<string>)["Key_LT+X", "Does_LT+X"]) legend.Transform.Descendant(part)!.Owner.SetActive(canBlock);
    }
}
