using Content.InterfaceArt;
using Content.InterfaceArt.Pieces;
using Engine.Canvas;

namespace Varrow.Interface;

public static partial class UiFactory
{
    /// <summary>Raised whenever a button is pressed, before its own action runs.</summary>
    public static event Action? Tapped;

    /// <summary>Makes a plate a button.</summary>
    public static Button Tappable(this Image plate, Action? onTap = null)
    {
        plate.TakesPointers = true;
        var button = plate.Add<Button>();
        button.Target = plate;
        button.Clicked += static () => Tapped?.Invoke();
        if (onTap is not null) button.Clicked += onTap;
        return button;
    }

    /// <summary>Adds a button with a caption. Its surface changes while it is pressed or disabled.</summary>
    public static Button Button(
        this Box parent, string name, string caption, PlateKind surface, float size, Action? onTap = null, float scale = 1.4f)
    {
        var plate = parent.Plate(name, surface, scale);
        plate.Box.Label("Caption", caption, TextRole.Emphasis, size).BestFit(.7f * size).Box.Fill(new(14, 6), new(14, 6));
        var button = plate.Tappable(onTap);
        button.Dress(surface, scale);
        return button;
    }

    /// <summary>Gives a button another surface.</summary>
    public static void Dress(this Button button, PlateKind surface, float scale = 1.4f)
    {
        StoneBronzeUiTheme.ApplyButton(button, surface);
        if (button.Target is Image plate) plate.EdgeScale = scale;
    }

    /// <summary>Makes a plate a text field.</summary>
    /// <param name="hint">Shown while nothing is written.</param>
    public static TextField Field(this Image plate, string hint, float size, int limit)
    {
        var field = plate.Add<TextField>();
        (field.Style, field.Limit, field.Inset) = (new(FontOf(TextRole.Body), size), limit, new(.6f * size, 4));
        (field.Ink, field.Material, field.Hint.Colour) = (Ink, Skin.Material(StoneBronze.Plates + RoleMaterial(TextRole.Body)), MutedInk);
        plate.TakesPointers = true;
        LocalizedText.Set(field.Hint, hint);
        return field;
    }

    /// <summary>
    /// Has Return in a field press a button. The focus of keys and gamepads follows, so that further Returns don't press another button, such
    /// as the one that closes the page.
    /// </summary>
    public static void SubmitsWith(this TextField field, Button button) => field.Submitted += () =>
    {
        Focus.Selected = button;
        Focus.Submit();
    };

    /// <summary>Lets the player scroll content that is larger than this box.</summary>
    /// <param name="isHorizontal">Whether it scrolls to the sides instead of up and down.</param>
    public static ScrollView MakeScrollable(this Box view, Box content, bool isHorizontal = false)
    {
        // Only something that the pointer can hit can be dragged.
        var dragArea = view.Image("Ground", null, Colour.Clear);
        dragArea.TakesPointers = true;
        dragArea.Box.Reorder(0);
        content.AnchorLow = isHorizontal ? default : new(0, 1);
        content.AnchorHigh = isHorizontal ? new(0, 1) : new(1, 1);
        content.Pivot = isHorizontal ? new(0, .5f) : new(.5f, 1);
        var scroll = view.Add<ScrollView>();
        (scroll.IsHorizontal, scroll.Content) = (isHorizontal, content);
        return scroll;
    }
}
