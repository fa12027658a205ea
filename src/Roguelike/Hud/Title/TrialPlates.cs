using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Builds and marks the buttons of the trials' panel.</summary>
internal static class TrialPlates
{
    public static Button TrialPlate(
        this Box content, string name, string text, Vector2 position, float width, Action action, PlateKind surface = PlateKind.Card)
    {
        var (textSize, height) = TouchControls.Enabled ? (28, 84) : (24, 64);
        var plate = content.Plate(name, surface, Anchor.Middle, Anchor.Middle, position, new(width, height), 1.6f);
        plate.Box.Label("Label", text, TextRole.Caption, textSize, StoneBronzeUiTheme.TextOn(surface)).OneLine(14).Box.Fill(new(12, 8), new(12, 8));
        return plate.Tappable(action);
    }

    /// <summary>Adds buttons side by side.</summary>
    /// <param name="leftEnd">The left end of the row.</param>
    /// <param name="choose">Called with the index of the button that is tapped.</param>
    public static Button[] TrialRow(this Box content, string name, IEnumerable<string> texts, Vector2 leftEnd, float width, Action<int> choose) =>
        [.. texts.Select((text, i) => content.TrialPlate(
            $"{name}{i}", text, new(leftEnd.X + width / 2 + (width + 16) * i, leftEnd.Y), width, () => choose(i)))];

    /// <summary>Marks the chosen button among several.</summary>
    public static void Mark(this Button[] plates, int chosen)
    {
        for (var i = 0; i < plates.Length; i++) StoneBronzeUiTheme.ApplyButton(plates[i], i == chosen ? PlateKind.Primary : PlateKind.Card);
    }
}
