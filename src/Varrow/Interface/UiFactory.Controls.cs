using Content.Skin;
using Content.Skin.Pieces;
using Engine.Canvas;

namespace Varrow.Interface;

public static partial class UiFactory
{
    /// <summary>Told whenever a button is pressed, before it does what it is for.</summary>
    public static event Action? Tapped;

    /// <summary>Lets a plate be pressed.</summary>
    public static Button Tappable(this Image plate, Action? onTap = null)
    {
        plate.IsTarget = true;
        var button = plate.Add<Button>();
        button.Target = plate;
        button.Clicked += static () => Tapped?.Invoke();
        if (onTap is not null) button.Clicked += onTap;
        return button;
    }

    /// <summary>A plate with a caption that changes its surface while it is pressed or can't be used.</summary>
    public static Button Button(
        this Box parent, string name, string caption, Surface surface, float size, Action? onTap = null, float scale = 1.4f)
    {
        var plate = parent.Plate(name, surface, scale);
        plate.Box.Label("Caption", caption, TextRole.Emphasis, size).BestFit(.7f * size).Box.Fill(new(14, 6), new(14, 6));
        var button = plate.Tappable(onTap);
        button.Dress(surface, scale);
        return button;
    }

    /// <summary>Gives a button another surface.</summary>
    public static void Dress(this Button button, Surface surface, float scale = 1.4f)
    {
        StoneBronzeUiTheme.ApplyButton(button, surface);
        if (button.Target is Image plate) plate.EdgeScale = scale;
    }

    /// <summary>Lets the player write on a plate.</summary>
    /// <param name="hint">Stands there while nothing is written.</param>
    public static TextField Field(this Image plate, string hint, float size, int limit)
    {
        var field = plate.Add<TextField>();
        (field.Style, field.Limit, field.Inset) = (new(FontOf(TextRole.Body), size), limit, new(.6f * size, 4));
        (field.Ink, field.Material, field.Hint.Colour) = (Ink, Skin.Material(StoneBronze.Plates + RoleMaterial(TextRole.Body)), MutedInk);
        plate.IsTarget = true;
        LocalizedText.Set(field.Hint, hint);
        return field;
    }

    /// <summary>Lets something larger than this rectangle be moved along inside it.</summary>
    /// <param name="across">To the sides instead of up and down.</param>
    public static ScrollView Scrolling(this Box view, Box content, bool across = false)
    {
        // Only what can be hit can be dragged.
        var ground = view.Image("Ground", null, Colour.Clear);
        ground.IsTarget = true;
        ground.Box.Reorder(0);
        content.AnchorLow = across ? default : new(0, 1);
        content.AnchorHigh = across ? new(0, 1) : new(1, 1);
        content.Pivot = across ? new(0, .5f) : new(.5f, 1);
        var scroll = view.Add<ScrollView>();
        (scroll.Across, scroll.Content) = (across, content);
        return scroll;
    }
}
