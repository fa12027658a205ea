using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <content>
/// What both tabs share. On a wide screen the controls are at the left and the results at the right; on a tall one they are stacked, in
/// rows large enough for thumbs.
/// </content>
public sealed partial class RankedCommunityPanel
{
    private const float Inset = 44, TitleTop = 26, TitleHeight = 62;

    /// <summary>The two columns of a wide screen: where they begin below the title, the width of the left one, and the space between them.</summary>
    private const float ColumnsTop = TitleTop + TitleHeight, ColumnsHeight = 850, Column = 440, Gutter = 34;

    /// <summary>Free space between a button and what stands at its left.</summary>
    private const float Gap = 14;

    private static readonly Colour Error = StoneBronzeUiTheme.Hex(0x801310);

    private static bool IsWide => Screen.Width >= Screen.Height;

    /// <summary>Factor by which rows are taller on upright screens.</summary>
    private static float Growth => IsWide ? 1 : 1.5f;

    private static float FontSize => IsWide ? 1.14f : 1.22f;

    private void Render()
    {
        if (!IsOpen) return;
        Button[] before = content == null ? [] : content.Owner.GetAllInChildren<Button>();
        var chosen = Array.IndexOf(before, Focus.Selected);
        if (content != null)
        {
            content.Owner.SetActive(false);
            content.Owner.Destroy();
        }
        content = Panel.Group("Content");
        content.Reorder(0);
        var titleHeight = TitleHeight * Growth;
        content.Label("Title", "RANKED PLAY", TextRole.Caption, 31 * FontSize).OneLine(20).Box.Row(TitleTop, titleHeight, 250, 250);
        // The button stands out until the player has signed in.
        var enter = content.Button(
            "Ranked Account", account.IsSignedIn ? "ACCOUNT" : "SIGN IN", account.IsSignedIn ? PlateKind.Card : PlateKind.Primary, 21 * FontSize,
            OpenAccount, 1.8f);
        enter.Get<Box>()!.At(Inset, IsWide ? 24 : 34, IsWide ? 190 : 210, IsWide ? 62 : 80);

        RowStack questions = new(content, TitleTop + titleHeight, Inset, Growth), answers = questions;
        if (IsWide)
        {
            questions = new(content.Group("Questions").Place(new(0, 1), new(0, 1), new(Inset, -ColumnsTop), new(Column, ColumnsHeight)));
            answers = new(content.Group("Answers").Row(ColumnsTop, ColumnsHeight, Inset + Column + Gutter, Inset));
        }
        var tabs = questions.Row("Tabs", IsWide ? 88 : 70, IsWide ? 0 : 16);
        Press(tabs, "Rankings", showingTayps ? PlateKind.Card : PlateKind.SelectedCard, 27, true, () => Show(tayps: false)).Part(0, 2, 12);
        Press(tabs, "Tayps", showingTayps ? PlateKind.SelectedCard : PlateKind.Card, 27, true, () => Show(tayps: true)).Part(1, 2, 12);
        if (showingTayps) BuildTayps(questions, answers);
        else BuildRankings(questions, answers);
        ShowStatus();
        if (chosen >= 0) RestoreFocus(before[chosen].Name, chosen);
    }

    /// <summary>Gives the focus of keys and gamepads back to the button that had it, after the buttons were built anew.</summary>
    private void RestoreFocus(string name, int place)
    {
        var buttons = content!.Owner.GetAllInChildren<Button>();
        Focus.Selected = place < buttons.Length && buttons[place].Name == name ? buttons[place] : Array.Find(buttons, button => button.Name == name);
    }

    private void ShowStatus()
    {
        if (status.Length == 0) return;
        // The rankings tab shows the status in the middle, where results will be; the tayps tab has buttons there, so it is at the
        // bottom.
        var isBare = !showingTayps;
        Vector2 middle = new(IsWide ? (Column + Gutter) / 2 : 0, isBare ? -100 : 0);
        if (busy)
        {
            var wheel = isBare ? content!.Sign("routeBossFrame", new(.5f), middle + new Vector2(0, 140), 170)
                : content!.Sign("routeBossFrame", new(.5f, 0), new(middle.X - 300, 57), 46);
            wheel.Colour = new(.9f, .86f, .78f, .8f);
            wheel.Add<BusySpinner>();
        }
        var said = content!.Label("Status", status, TextRole.Emphasis, 27 * FontSize, failed ? Error : UiFactory.MutedInk).BestFit(18);
        said.Style = said.Style with { Tags = false };
        if (isBare) said.Box.Place(new(.5f), new(.5f), middle, new(840, 90));
        else said.Box.Place(new(.5f, 0), new(.5f, 0), new(middle.X, 34), new(840, 46));
    }

    /// <summary>Adds a button. It is disabled while a request is under way, or if it isn't usable.</summary>
    private Box Press(Box parent, string caption, PlateKind surface, float letters, bool usable, Action tap, float scale = 1.4f)
    {
        var button = parent.Button(caption, caption, surface, letters * FontSize, tap, scale);
        if (usable && !busy) return button.Get<Box>()!;
        button.Interactable = false;
        button.Dress(surface, scale);
        return button.Get<Box>()!;
    }

    /// <summary>Adds a row of buttons of which one is selected.</summary>
    private void Choice(Box row, int chosen, bool usable, Action<int> choose, params ReadOnlySpan<string> names)
    {
        for (var i = 0; i < names.Length; i++)
        {
            var choice = i;
            Press(row, names[i], i == chosen ? PlateKind.SelectedCard : PlateKind.Card, 22, usable, () => choose(choice), 1.9f)
                .Part(i, names.Length, 8);
        }
    }

    /// <summary>Adds a line of text that may hold players' names, which must not be read as markup.</summary>
    private static Label AddPlainText(Box parent, string text, TextRole role, float letters, Colour colour, TextAlignment side = TextAlignment.Left)
    {
        var label = parent.Label("Text", "", role, letters * FontSize, colour, side).OneLine(.7f * letters * FontSize);
        label.Style = label.Style with { Tags = false };
        LocalizedText.SetLiteral(label, SafeText.Line(text));
        return label;
    }
}
