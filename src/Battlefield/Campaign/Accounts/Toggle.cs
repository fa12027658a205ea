using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <summary>A checkbox with a caption: a socket that holds a bronze stud while it is on.</summary>
internal static class Toggle
{
    /// <param name="changed">Called with the new state.</param>
    public static void Build(Box parent, string caption, float fontSize, float size, Colour colour, bool isOn, Action<bool> changed)
    {
        var row = parent.Image(caption, null, Colour.Clear);
        var socket = row.Box.Plate("Socket", PlateKind.Input, new(0, .5f), new(0, .5f), default, new(size), 2.2f);
        row.Box.Label("Caption", caption, TextRole.Body, fontSize, colour, TextAlignment.Left).OneLine()
            .Box.Fill(new(size + 14, 0), default);
        var stud = socket.Box.Motif("Stud", StoneBronzeOrnament.Motif.Medallion, UiFactory.Bronze);
        stud.Box.Fill(size * .19f);
        stud.Enabled = isOn;
        var button = row.Tappable(() => changed(stud.Enabled = !stud.Enabled));
        button.Lifted = socket.Box;
    }
}
