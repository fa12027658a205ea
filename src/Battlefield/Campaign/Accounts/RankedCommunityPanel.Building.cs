using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <content>
/// What both tabs share. On a wide screen the controls are at the left and the results at the right; on a tall one they are stacked, in
/// rows large enough for thumbs.
/// </content>
public sealed partial class RankedCommunityPanel
{
    /// <summary>Space between the panel's edge and its content, and where the title stands.</summary>
    private const float Inset = 44, TitleTop = 26, TitleHeight = 62;

    /// <summary>The two columns of a wide screen: where they begin below the title, the width of the left one, and the space between them.</summary>
    private const float ColumnsTop = TitleTop + TitleHeight + 10, ColumnsHeight = 850, ControlsWidth = 440, ColumnGap = 34;

    /// <summary>Free space between a button and what stands at its left.</summary>
    private const float ButtonGap = 14;

    private static readonly Colour Error = StoneBronzeUiTheme.Hex(0x801310);

    private static bool IsWide => Screen.Width >= Screen.Height;

    /// <summary>Factor by which rows are taller on upright screens.</summary>
    private static float RowScale => IsWide ? 1 : 1.5f;

    private static float FontScale => IsWide ? 1.14f : 1.22f;

    private void Render()
    {
        if (!IsOpen) return;
        Button[] oldButtons = content == null ? [] : content.Owner.GetAllInChildren<Button>();
        var focusedIndex = Array.IndexOf(oldButtons, Focus.Selected);
        if (content != null) content.Owner.HideAndDestroy();
        content = Panel.Group("Content");
        content.Reorder(0);
        var titleHeight = TitleHeight * RowScale;
        content.Label("Title", "RANKED PLAY", TextRole.Caption, 31 * FontScale).OneLine(20).Box.Row(TitleTop, titleHeight, 250, 250);
        // The button stands out until the player has signed in.
        var accountButton = content.Button(
            "Ranked Account", account.IsSignedIn ? "ACCOUNT" : "SIGN IN", account.IsSignedIn ? PlateKind.Card : PlateKind.Primary, 21 * FontScale,
            OpenAccount, 1.8f);
        accountButton.Get<Box>()!.At(Inset, IsWide ? 24 : 34, IsWide ? 190 : 210, IsWide ? 62 : 80);

        RowStack controls = new(content, TitleTop + titleHeight, Inset, RowScale), results = controls;
        if (IsWide)
        {
            controls = new(content.Group("Questions").Place(new(0, 1), new(0, 1), new(Inset, -ColumnsTop), new(ControlsWidth, ColumnsHeight)));
            results = new(content.Group("Answers").Row(ColumnsTop, ColumnsHeight, Inset + ControlsWidth + ColumnGap, Inset));
        }
        var tabs = controls.Row("Tabs", IsWide ? 88 : 70, IsWide ? 0 : 16);
        AddButton(tabs, "Rankings", showingTayps ? PlateKind.Card : PlateKind.SelectedCard, 27, true, () => Show(tayps: false)).Part(0, 2, 12);
        AddButton(tabs, "Tayps", showingTayps ? PlateKind.SelectedCard : PlateKind.Card, 27, true, () => Show(tayps: true)).Part(1, 2, 12);
        if (showingTayps) BuildTayps(controls, results);
        else BuildRankings(controls, results);
        ShowStatus();
        if (focusedIndex >= 0) RestoreFocus(oldButtons[focusedIndex].Name, focusedIndex);
    }

    /// <summary>Gives the focus of keys and gamepads back to the button that had it, after the buttons were built anew.</summary>
    private void RestoreFocus(string name, int index)
    {
        var buttons = content!.Owner.GetAllInChildren<Button>();
        Focus.Selected = index < buttons.Length && buttons[index].Name == name ? buttons[index] : Array.Find(buttons, button => button.Name == name);
    }

    private void ShowStatus()
    {
        if (status.Length == 0) return;
        // The rankings tab shows the status in the middle, where results will be; the tayps tab has buttons there, so it is at the
        // bottom.
        var isCentred = !showingTayps;
        Vector2 position = new(IsWide ? (ControlsWidth + ColumnGap) / 2 : 0, isCentred ? -100 : 0);
        if (busy)
        {
            var spinner = isCentred ? content!.Sign("routeBossFrame", new(.5f), position + new Vector2(0, 140), 170)
                : content!.Sign("routeBossFrame", new(.5f, 0), new(position.X - 300, 57), 46);
            spinner.Colour = new(.9f, .86f, .78f, .8f);
            spinner.Add<BusySpinner>();
        }
        var label = content!.Label("Status", status, TextRole.Emphasis, 27 * FontScale, failed ? Error : UiFactory.MutedInk)
            .BestFit(18).WithoutTags();
        if (isCentred) label.Box.Place(new(.5f), new(.5f), position, new(840, 90));
        else label.Box.Place(new(.5f, 0), new(.5f, 0), new(position.X, 34), new(840, 46));
    }

    /// <summary>Adds a button. It is disabled while a request is under way, or if it isn't usable.</summary>
    private Box AddButton(Box parent, string caption, PlateKind kind, float fontSize, bool usable, Action onTap, float scale = 1.4f)
    {
        var button = parent.Button(caption, caption, kind, fontSize * FontScale, onTap, scale);
        if (usable && !busy) return button.Get<Box>()!;
        button.Interactable = false;
        button.Dress(kind, scale);
        return button.Get<Box>()!;
    }

    /// <summary>Adds a row of buttons of which one is selected.</summary>
    private void AddChoice(Box row, int chosen, bool usable, Action<int> choose, params ReadOnlySpan<string> names)
    {
        for (var i = 0; i < names.Length; i++)
        {
            var choice = i;
            AddButton(row, names[i], i == chosen ? PlateKind.SelectedCard : PlateKind.Card, 22, usable, () => choose(choice), 1.9f)
                .Part(i, names.Length, 8);
        }
    }

    /// <summary>Adds a line of text that may hold players' names.</summary>
    private static Label AddPlainText(
        Box parent, string text, TextRole role, float fontSize, Colour colour, TextAlignment alignment = TextAlignment.Left)
    {
        var label = parent.Label("Text", "", role, fontSize * FontScale, colour, alignment).OneLine().WithoutTags();
        LocalizedText.SetLiteral(label, SafeText.Line(text));
        return label;
    }
}
