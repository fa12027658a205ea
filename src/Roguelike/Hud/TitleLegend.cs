using Content.Skin.Pieces;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>All keys at once, on the title.</summary>
internal static class TitleLegend
{
    private static readonly (string Key, string Does)[][] Rows =
    [
        [("WASD", "move"), ("Mouse", "look"), ("Space", "dodge"), ("Esc", "pause")],
        [("LMB J", "light combo"), ("LMB K", "heavy (hold)"), ("RMB Ctrl", "guard"), ("MMB Tab", "lock on")],
        [("Q E", "camera"), ("F G V R T", "abilities"), ("H J", "co-op"), ("L", "language")],
    ];

    private static readonly float[] Columns = [52, 270, 548, 766];

    public static void Build(Box title)
    {
        var legend = title.Plate("Controls", Surface.Panel, Centre, Top, new(0, -188), new(1000, 344), 1.25f);
        legend.Frame(UiFactory.Edges.None);
        legend.Box.Label("Heading", "CONTROLS", TextRole.Caption, 24, Top, new(0, -42), 300);
        legend.Box.Rule("Divider", Top, new(0, -70), 380);
        for (var row = 0; row < Rows.Length; row++)
            for (var i = 0; i < Rows[row].Length; i++)
                legend.Box.KeyHint(Rows[row][i].Key, Rows[row][i].Does, TopLeft, Columns[i], -(116 + 56 * row), 38, 21);
        var pad = legend.Box.Label(
            "Gamepad",
            "Gamepad: X or RT light, hold heavy · right stick aims a held bow · LT guard · LT + X push · A dodge · Y B RB LB D-pad right skills · "
            + "R3 lock on · Back map & upgrades",
            TextRole.Small, 20, Top, new(0, -300), 900, UiFactory.MutedInk);
        pad.BestFit(16);
        pad.Style = pad.Style with { Wraps = true };
        pad.Box.Extra = new(900, 52);
    }
}
