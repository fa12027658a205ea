using Application.Game.Lobby;
using Battlefield.Campaign;
using Battlefield.Hud;
using Battlefield.Network;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Lobby;

// The pages for open challenges, with the form for a new one, and for the return to a match.
public sealed partial class LobbyPanel
{
    private const int LongestTaunt = 64, LongestAddress = 100;
    private const float RowHeight = 104, RowGap = 10, NameWidth = 270, ArenaWidth = 320, AddressButtonWidth = 190;

    /// <summary>Greatest height of the page, and heights of its text fields and of the buttons below them, on screens of any shape.</summary>
    private const float BrowserHeight = 1184, FieldHeight = 102, ActionHeight = 117;

    /// <summary>Free space between the edges of a text field and its text.</summary>
    private static readonly Vector2 FieldInset = new(26, 8);

    /// <summary>Name of the button that was selected when the player went on to the next arena, whose page is another one; null for none.</summary>
    private static string? chosenBefore;

    private TextField tauntField = null!, nameField = null!;
    private Label count = null!;
    private ScrollView list = null!;
    private IReadOnlyList<ChallengeReadModel>? listed;

    private Button? followed;

    /// <summary>Position to which the list has followed the focus. It has another one once the player has scrolled by himself.</summary>
    private float followedTo;

    private string address = "";

    /// <summary>Whether the player enters an address himself, because he knows where a rival waits.</summary>
    private bool writesAddress;

    private Box BuildChallenges(Box area)
    {
        var panel = AddPanel(area, "BrowserRoot", new(PanelWidth, BrowserHeight));
        RowStack rows = new(panel, 38, Inset, Growth);
        var header = AddHeader(rows, ArenaWidth + HeaderGap);
        var arena = AddAction(
            header, "Arena", PvPArenaCatalog.Caption(state!.Arena), PlateKind.SelectedCard, 23, static lobby => lobby.GoToNextArenaAsync())
            .AtSide(right: true, ArenaWidth);
        arena.Get<Button>()!.Clicked += static () => chosenBefore = Focus.Selected.OrNull()?.Name;
        arena.Owner.GetInChildren<Label>()!.Box.Fill(new(14, 6), new(52, 6));
        arena.Sign("arrow", new(1, .5f), new(-30, 0), 24);

        AddCaption(rows.Row("Create", 34, 22), "CREATE A MATCH");
        if (taunt.Length == 0) taunt = UiLocalization.Text(LobbyPresenter.Taunt);
        var fields = rows.Row("Taunt", FieldHeight / Growth, 6);
        nameField = fields.Plate("NameInput", PlateKind.Input, 1.2f).Field("Your name", 29, PlayerName.MaxLength);
        nameField.Get<Box>()!.AtSide(right: false, NameWidth);
        (nameField.Inset, nameField.Text) = (FieldInset, PlayerName.Current);
        nameField.Edited += () => PlayerName.Current = nameField.Text.Trim();
        tauntField = fields.Plate("TauntInput", PlateKind.Input, 1.2f).Field(LobbyPresenter.Taunt, 29, LongestTaunt);
        tauntField.Get<Box>()!.Fill(new(NameWidth + Gap, 0), default);
        (tauntField.Inset, tauntField.Text) = (FieldInset, taunt);
        tauntField.Edited += () => taunt = tauntField.Text;
        var buttons = rows.Row("ButtonsRow", ActionHeight / Growth, 16);
        var create = AddAction(buttons, "Create Challenge", "Create Challenge", PlateKind.Primary, 30, lobby => lobby.IssueAsync(taunt), scale: 1.1f);
        create.Part(0, 2, Gap);
        tauntField.SubmitsWith(create.Get<Button>()!);
        var others = buttons.Group("Others").Part(1, 2, Gap);
        AddAction(others, "Play Bot", "Play Bot", PlateKind.Card, 26, lobby => lobby.PracticeAsync(taunt)).Part(0, 2, Gap);
        AddAction(others, "Refresh", "Refresh", PlateKind.Card, 26, static lobby => lobby.RefreshAsync()).Part(1, 2, Gap);
        status = AddStatus(rows.Row("Status", 40, 10), 24);

        var summary = rows.Row("Count", 54, 8);
        count = AddCaption(summary, "");
        var addressToggle = summary.Button("By Address", "By address", PlateKind.Card, 21, () =>
        {
            writesAddress = !writesAddress;
            Build();
        });
        FocusHalo.Around(addressToggle);
        addressToggle.Get<Box>()!.AtSide(right: true, AddressButtonWidth);
        if (writesAddress) AskForAddress(rows.Row("Address", 74, 8));
        var slab = rows.Rest("ChallengeList", 42, 6).Plate("Slab", PlateKind.Input, 1.1f).Box;
        var view = slab.Group("Viewport").Fill(12);
        view.Add<ClipBox>();
        list = view.MakeScrollable(view.Group("ChallengeListContent"));
        listed = null;
        return panel;
    }

    private void AskForAddress(Box row)
    {
        var field = row.Plate("AddressInput", PlateKind.Input, 1.2f).Field("192.168.1.20", 27, LongestAddress);
        field.Get<Box>()!.Fill(default, new(AddressButtonWidth + Gap, 0));
        (field.Inset, field.Text) = (FieldInset, address);
        field.Edited += () => address = field.Text;
        var join = AddAction(row, "Join", "Accept", PlateKind.Primary, 26, lobby => lobby.AcceptAtAsync(address));
        join.AtSide(right: true, AddressButtonWidth);
        field.SubmitsWith(join.Get<Button>()!);
    }

    private Box BuildRecovery(Box area)
    {
        const float above = 38, rowHeights = 320;
        var panel = AddPanel(area, "RecoveryRoot", new(PanelWidth, above + rowHeights * Growth + BelowButtons));
        RowStack rows = new(panel, above, Inset, Growth);
        AddHeader(rows);
        status = AddStatus(rows.Row("Status", 96, 18), 30);
        var buttons = rows.Row("Buttons", 104, 18);
        AddAction(buttons, "Reconnect", "Reconnect", PlateKind.Primary, 31, static lobby => lobby.ReconnectAsync(), scale: 1.1f).Part(0, 2, Gap);
        AddAction(buttons, "Abandon", "Abandon", PlateKind.Card, 28, static lobby => lobby.LeaveAsync()).Part(1, 2, Gap);
        return panel;
    }

    private static Label AddCaption(Box row, string english) =>
        row.Label("Caption", english, TextRole.Caption, 22 * Growth, UiFactory.MutedInk, TextAlignment.Left).OneLine(16);

    /// <summary>Adds the line for messages, which may come from another machine.</summary>
    private static Label AddStatus(Box row, float letters) =>
        row.Label("Text", "", TextRole.Emphasis, letters * Growth, UiFactory.MutedInk).BestFit(18).WithoutTags();

    /// <summary>
    /// Shows the challenges. While the list stays the same nothing moves, so that the player doesn't press another row than he meant.
    /// </summary>
    private void ListChallenges()
    {
        var challenges = state!.Session.Challenges;
        if (listed?.SequenceEqual(challenges) == true) return;
        listed = challenges;
        LocalizedText.Set(count, $"OPEN CHALLENGES  •  {challenges.Count}");
        var (content, chosen) = (list.Content!, KeyOf(Focus.Selected));
        actions.RemoveAll(action => action.Button.Owner.GetInParents<ScrollView>() == list);
        foreach (var row in content.Transform.Children.ToArray()) row.Owner.HideAndDestroy();
        var step = (RowHeight + RowGap) * Growth;
        content.ExtraSize = new(0, MathF.Max(challenges.Count * step - RowGap * Growth, list.Get<Box>()!.Size.Y));
        list.Position = list.Position;
        if (challenges.Count == 0) ShowEmptyList(content);
        for (var i = 0; i < challenges.Count; i++) AddChallenge(content, challenges[i], i * step);
        Select(chosen);
        // A player who has scrolled on looks at other rows, and would press a wrong one if the list went back.
        if (list.Position != followedTo) followed = Focus.Selected;
    }

    /// <summary>Scrolls the list to the row that has the focus, for players who use keys.</summary>
    private void FollowFocus()
    {
        if (Focus.Selected == followed) return;
        followed = Focus.Selected;
        if (followed == null || followed.Owner.GetInParents<ScrollView>() != list) return;
        var ((rowLow, rowHigh), (listLow, listHigh)) = (followed.Get<Box>()!.OnScreen(), list.Get<Box>()!.OnScreen());
        var overflow = MathF.Max(listLow.Y - rowLow.Y, 0) - MathF.Max(rowHigh.Y - listHigh.Y, 0);
        list.Move(overflow / list.Get<Box>()!.ToScreen.M22);
        followedTo = list.Position;
    }

    private static void ShowEmptyList(Box content)
    {
        var middle = content.Group("Nobody").Place(new(.5f), new(.5f), default, new(640, 300));
        middle.Label("Label", "NO OPEN CHALLENGES", TextRole.Caption, 27).Box.Row(0, 44);
        middle.Label("Hint", "Be the first to call someone out.", TextRole.Body, 24).OneLine(17).Box.Row(44, 36);
        // The colour of the slab with a little ink. Ink that lets the slab through would be darker wherever the peaks' lines cross.
        middle.Motif("Mountain watermark", StoneBronzeOrnament.Motif.Mountains, StoneBronzeUiTheme.Hex(0x998E78))
            .Box.Place(new(.5f, 0), new(.5f, 0), default, new(330, 200));
    }

    private void AddChallenge(Box content, ChallengeReadModel challenge, float top)
    {
        const float signMiddle = 50, sign = 58, acceptRight = 12, acceptWidth = 180;
        var row = content.Plate($"PvP Challenge {challenge.Id}", PlateKind.Card, 1.6f).Box.Row(top, RowHeight * Growth);
        row.Sign("routeIcons/Battle", new(0, .5f), new(signMiddle, 0), sign);
        var texts = row.Group("Texts")
            .Fill(new(signMiddle + sign / 2 + 13, 14 * Growth), new(acceptRight + acceptWidth + Gap, 14 * Growth));
        var title = string.IsNullOrWhiteSpace(challenge.Title) ? UiLocalization.Text("A silent challenge") : challenge.Title;
        AddPlainText(texts, title, TextRole.Emphasis, 28, UiFactory.Ink).Row(0, 42 * Growth);
        var by = string.IsNullOrWhiteSpace(challenge.HostName) ? challenge.Address : $"{challenge.HostName}  •  {challenge.Address}";
        AddPlainText(texts, by, TextRole.Small, 21, UiFactory.MutedInk).Row(44 * Growth, 30 * Growth);
        AddAction(row, "Accept", "Accept", PlateKind.Primary, 26, lobby => lobby.AcceptAsync(challenge.Id))
            .Place(new(1, .5f), new(1, .5f), new(-acceptRight, 0), new(acceptWidth, (RowHeight - 22) * Growth));
    }

    /// <summary>Adds a line of text that other players have written, which is neither translated nor searched for tags.</summary>
    private static Box AddPlainText(Box parent, string text, TextRole role, float letters, Colour colour)
    {
        var label = parent.Label("Text", "", role, letters, colour, TextAlignment.Left).OneLine().WithoutTags();
        LocalizedText.SetLiteral(label, SafeText.Line(text));
        return label.Box;
    }
}
