using Content.InterfaceArt.Pieces;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>A row with a button for each language.</summary>
internal sealed class LanguageSwitch
{
    public LanguageSwitch(Box parent, string name, Vector2 anchor, Vector2 position, float scale)
    {
        var touch = TouchControls.Enabled;
        var button = (touch ? new Vector2(132, 88) : new(96, 56)) * scale;
        Row = new SceneObject(name, parent.Transform).Add<Box>()
            .Place(anchor, Centre, position, new(UiLanguages.All.Count * (button.X + 10) - 10, button.Y));
        Buttons = [.. UiLanguages.All.Select((language, i) =>
        {
            var abbreviation = language.Code().ToUpperInvariant();
            var plate = Row.Plate(abbreviation, PlateKind.Card, LeftMiddle, LeftMiddle, new((button.X + 10) * i, 0), button, 1.6f);
            var code = plate.Box.Label("Code", "", TextRole.Caption, (touch ? 36 : 26) * scale);
            code.Style = code.Style with { Wraps = false };
            code.Text = abbreviation;
            code.Box.Fill();
            return plate.Tappable(() => UiLocalization.Select(language));
        })];
        Refresh();
    }

    public Box Row { get; }

    public Button[] Buttons { get; }

    /// <summary>Marks the language that is shown.</summary>
    public void Refresh()
    {
        for (var i = 0; i < Buttons.Length; i++) Buttons[i].Dress(i == (int)UiLocalization.Language ? PlateKind.Primary : PlateKind.Card, 1.6f);
    }
}
