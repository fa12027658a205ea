using Application.Community;
using Battlefield.Accounts;
using Content.InterfaceArt.Pieces;
using Domain.Match.Rankings;

namespace Battlefield.Campaign;

/// <summary>
/// The leaderboard's ten best players, with the player's own line in gold, and the field for his name. One board counts waves survived,
/// the other wins against players.
/// </summary>
public sealed class LeaderboardPanel : OnlinePanel, ILeaderboardView
{
    private const int Slots = 10;

    /// <summary>Width of the panel, and how far its rows stay from its sides.</summary>
    private const float Width = 900, SideMargin = 60;

    /// <summary>The plate with the ten lines, and with room below them for the player's own.</summary>
    private const float SlabTop = 120, LinesTop = 30, LineHeight = 45, SlabHeight = LinesTop + Slots * LineHeight + 80;

    /// <summary>The rows below the plate: messages, the player's name with the button that saves it, and two more buttons.</summary>
    private const float StatusTop = SlabTop + SlabHeight + 10, StatusHeight = 40;
    private const float NameTop = StatusTop + StatusHeight + 14, NameHeight = 84, SaveWidth = 262;
    private const float ButtonsTop = NameTop + NameHeight + 22, ButtonsHeight = 96;

    private static readonly Colour Gold = StoneBronzeUiTheme.Hex(0xFFD75A);

    private readonly Label[] rows = new Label[Slots];
    private LeaderboardRuntimeBootstrap boards = null!;
    private RankedCommunityService community = null!;
    private LeaderboardPresenter presenter = null!;
    private AccountPanel account = null!;
    private Label title = null!, notice = null!, ownLine = null!, status = null!;
    private TextField nameField = null!;
    private Button saveButton = null!, switchButton = null!;
    private LeaderboardMode mode;
    private string typedName = "";

    private LeaderboardMode Opposite => mode == LeaderboardMode.Pve ? LeaderboardMode.Pvp : LeaderboardMode.Pve;

    /// <param name="cornerButton">Button that opens the panel.</param>
    public static LeaderboardPanel Create(Button cornerButton, AccountRuntimeBootstrap accounts, AccountPanel account)
    {
        var panel = Make<LeaderboardPanel>("Leaderboard");
        (panel.boards, panel.community, panel.account) = (accounts.Boards, accounts.Community, account);
        panel.presenter = new(accounts.Boards, panel);
        cornerButton.Owner.SetActive(true);
        cornerButton.Clicked += panel.Open;
        return panel;
    }

    public override void Open()
    {
        if (IsOpen) return;
        Build();
        ShowBoard(LeaderboardMode.Pve);
        ShowAccountName();
    }

    public override void Reopen(OnlinePanel former)
    {
        var other = (LeaderboardPanel)former;
        Build();
        nameField.Text = typedName = other.typedName;
        ShowBoard(other.mode);
    }

    public void Render(LeaderboardPresentationModel model, bool busy)
    {
        // An answer may be for the other board, if the panel was closed and opened again meanwhile.
        if (this == null || !IsOpen || model.Title != LeaderboardPresentationPolicy.TitleOf(mode)) return;
        LocalizedText.Set(title, model.Title);
        for (var i = 0; i < Slots; i++)
        {
            var row = model.Available && i < model.Rows.Count ? model.Rows[i] : default;
            LocalizedText.Set(rows[i], SafeText.Line(row.Text));
            rows[i].Colour = row.Highlighted ? Gold : UiFactory.Chalk;
        }
        LocalizedText.Set(notice, busy && !(model.Available && model.Rows.Count > 0) ? "Loading…" : !model.Available ? "Leaderboard unavailable."
            : model.Rows.Count == 0 ? "No entries yet. Be the first!" : "");
        LocalizedText.Set(ownLine, SafeText.Line(model.OwnEntry));
        LocalizedText.Set(status, busy ? "" : model.Status);
        Lock(busy);
    }

    private void Build()
    {
        OpenDialog(new(Width, ButtonsTop + ButtonsHeight + 54));
        var panel = Panel;
        title = panel.Label("Title", "", TextRole.Caption, 38).OneLine(26);
        title.Box.Row(46, 56, 120, 120);
        var slab = panel.Plate("Slab", PlateKind.Ability, 1.1f).Box.Row(SlabTop, SlabHeight, SideMargin, SideMargin);
        for (var i = 0; i < Slots; i++)
        {
            rows[i] = Line(slab, "Row", TextAlignment.Left);
            rows[i].Box.Row(LinesTop + LineHeight * i, LineHeight, 44, 44);
        }
        notice = Line(slab, "Notice", TextAlignment.Centre);
        ownLine = Line(slab, "Own", TextAlignment.Centre);
        ownLine.Box.Place(new(.5f, 0), new(.5f, 0), new(0, 20), new(690, 50));
        ownLine.Colour = Gold;
        status = panel.Label("Status", "", TextRole.Small, 23, UiFactory.MutedInk).OneLine(16).WithoutTags();
        status.Box.Row(StatusTop, StatusHeight, SideMargin, SideMargin);
        nameField = panel.Plate("Player name", PlateKind.Input, 1.5f).Field("Player name", 29, LeaderboardNamePolicy.MaximumLength);
        nameField.Inset = new(26, 10);
        nameField.Text = typedName = boards.PlayerName;
        nameField.Edited += () => typedName = nameField.Text;
        nameField.Get<Box>()!.Row(NameTop, NameHeight, SideMargin, SideMargin + SaveWidth + 18);
        saveButton = panel.Button("Save name", "Save name", PlateKind.Card, 27, SaveName);
        saveButton.Get<Box>()!.Place(new(1), new(1), new(-SideMargin, -NameTop), new(SaveWidth, NameHeight));
        nameField.SubmitsWith(saveButton);
        var accountButton = panel.Button("Leaderboard Account", account.IsSignedIn ? "ACCOUNT" : "SIGN IN", PlateKind.Primary, 31, OpenAccount, 1.1f);
        accountButton.Get<Box>()!.Row(ButtonsTop, ButtonsHeight, SideMargin, Width / 2 + 10);
        switchButton = panel.Button("Other board", "", PlateKind.Card, 27, () => ShowBoard(Opposite));
        switchButton.Get<Box>()!.Row(ButtonsTop, ButtonsHeight, Width / 2 + 10, SideMargin);
    }

    /// <summary>Shows the name that the player has chosen on another device, unless he types one meanwhile.</summary>
    private async void ShowAccountName()
    {
        var shown = typedName;
        await boards.LearnNameAsync();
        if (this != null && IsOpen && typedName == shown) nameField.Text = typedName = boards.PlayerName;
    }

    private void ShowBoard(LeaderboardMode board)
    {
        mode = board;
        LocalizedText.Set(switchButton.Owner.GetInChildren<Label>()!, LeaderboardPresentationPolicy.TitleOf(Opposite));
        // The same button now leads back.
        switchButton.ChangeMeaning();
        _ = presenter.ShowAsync(mode, Lifetime);
    }

    /// <summary>Adds a line for text with players' names.</summary>
    private static Label Line(Box slab, string name, TextAlignment alignment) =>
        slab.Label(name, "", TextRole.Body, 29, UiFactory.Chalk, alignment).OneLine(18).WithoutTags();

    private async void SaveName()
    {
        var (name, message) = (nameField.Text.Trim(), "Player name saved.");
        Lock(true);
        LocalizedText.Set(status, "");
        try
        {
            // In ranked play no two players have the same name, so it is asked before the name is used anywhere.
            if (community.SignedIn && name.Length > 0) await community.SetNameAsync(name, Lifetime);
        }
        catch (OperationCanceledException)
        {
            return;
        }
        catch (RequestRefusedException refusal)
        {
            if (this == null || !IsOpen) return;
            Lock(false);
            LocalizedText.Set(status, refusal.Message);
            return;
        }
        catch (InvalidOperationException failure)
        {
            message = failure.Message;
        }
        var result = await presenter.SetNameAsync(name, mode, Lifetime);
        if (this == null || !IsOpen) return;
        nameField.Text = typedName = boards.PlayerName;
        LocalizedText.Set(status, result.IsSuccess ? message : result.Message);
    }

    /// <param name="busy">Whether a request is under way, so that no other can be made.</param>
    private void Lock(bool busy) => nameField.Interactable = saveButton.Interactable = switchButton.Interactable = !busy;

    private void OpenAccount()
    {
        Close();
        account.Open();
    }
}
