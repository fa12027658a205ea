using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>A row with a button for each language.</summary>
internal sealed class LanguageSwitch
{
    private const float Gap = 10;

    private readonly Vector2 button;

    public LanguageSwitch(Box parent, string name, Vector2 anchor, Vector2 position, float scale)
    {
        var touch = TouchControls.Enabled;
        button = (touch ? new Vector2(132, 88) : new(96, 56)) * scale;
        Row = new SceneObject(name, parent.Transform).Add<Box>().Place(anchor, Anchor.Middle, position, default);
        Buttons = [.. UiLanguages.All.Select(language =>
        {
            var abbreviation = language.Code().ToUpperInvariant();
            var plate = Row.Plate(abbreviation, PlateKind.Card, Anchor.Left, Anchor.Left, default, button, 1.6f);
            var code = plate.Box.Label("Code", "", TextRole.Caption, (touch ? 36 : 26) * scale);
            code.Style = code.Style with { Wraps = false };
            code.Text = abbreviation;
            code.Box.Fill();
            return plate.Tappable(() => UiLocalization.Select(language));
        })];
        Arrange(inColumn: false);
        Refresh();
    }

    public Box Row { get; }

    public Button[] Buttons { get; }

    /// <summary>Lays the buttons side by side, or below each other where the screen is too narrow for that.</summary>
    public void Arrange(bool inColumn)
    {
        var step = inColumn ? new(0, -button.Y - Gap) : new Vector2(button.X + Gap, 0);
        var length = (Buttons.Length - 1) * step;
        for (var i = 0; i < Buttons.Length; i++) Buttons[i].Get<Box>()!.Position = i * step - new Vector2(0, length.Y / 2);
        Row.ExtraSize = button + Vector2.Abs(length);
    }

    /// <summary>Marks the language that is shown.</summary>
    public void Refresh()
    {
        for (var i = 0; i < Buttons.Length; i++) Buttons[i].Dress(i == (int)UiLocalization.Language ? PlateKind.Primary : PlateKind.Card, 1.6f);
    }
}
