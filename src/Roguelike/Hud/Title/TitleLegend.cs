using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Lists all keys, or all buttons of a pad, on the title.</summary>
internal static class TitleLegend
{
    private static readonly (string Key, string Does)[][]
        OnKeys =
        [
            [("WASD", "move"), ("Mouse", "look"), ("Space", "dodge"), ("Esc", "pause")],
            [("LMB", "light combo"), ("LMB", "heavy (hold)"), ("RMB", "guard"), ("MMB Tab", "lock on")],
            [("Q E", "camera"), ("F G V R T", "abilities"), ("H J", "co-op"), ("L", "language")],
        ],
        OnPad =
        [
            [("LS", "move"), ("RS", "look"), ("Ⓐ", "dodge"), ("Start", "pause")],
            [("Ⓧ", "light combo"), ("Ⓧ", "heavy (hold)"), ("LT", "guard"), ("R3", "lock on")],
            [("LT+Ⓧ", "push"), ("Ⓨ Ⓑ RB LB", "abilities")],
        ];

    private static readonly float[] Columns = [52, 270, 528, 766];

    /// <param name="y">The upper edge of the legend.</param>
    public static Box Build(Box title, InputHints device, float y)
    {
        var legend = title.Plate("Controls", PlateKind.Panel, Anchor.Middle, Anchor.Top, new(0, y), new(1000, 344), 1.25f);
        legend.Frame(UiFactory.Edges.None);
        legend.Box.Label("Heading", "CONTROLS", TextRole.Caption, 24, Anchor.Top, new(0, -42), 300);
        legend.Box.Rule("Divider", Anchor.Top, new(0, -70), 380);
        device.ShowWithKeys(Lay("Keys", OnKeys, onPad: false));
        device.ShowWithPad(Lay("Pad", OnPad, onPad: true));
        var pad = legend.Box.Label(
            "Gamepad",
            "Gamepad: Ⓧ or RT light, hold heavy · right stick aims a held bow · LT guard · LT + Ⓧ push ·\n"
            + "Ⓐ dodge · Ⓨ Ⓑ RB LB D-pad right skills · R3 lock on · Back map & upgrades",
            TextRole.Small, 20, Anchor.Top, new(0, -300), 900, UiFactory.MutedInk);
        pad.BestFit(16);
        pad.Style = pad.Style with { Wraps = true };
        pad.Box.ExtraSize = new(900, 52);
        return legend.Box;

        Box Lay(string name, (string Key, string Does)[][] rows, bool onPad)
        {
            var hints = legend.Box.Group(name);
            for (var row = 0; row < rows.Length; row++)
                for (var i = 0; i < rows[row].Length; i++)
                    hints.KeyHint(rows[row][i].Key, rows[row][i].Does, Anchor.TopLeft, Columns[i], -(116 + 56 * row), 38, 21, onPad: onPad);
            return hints;
        }
    }
}
