using Application.Accounts;
using Application.Commands;
using Battlefield.Accounts;
using Content.InterfaceArt.Pieces;
using Varrow.Accounts;

namespace Battlefield.Campaign;

/// <summary>The dialog in which a player signs in or out, and the button in the corner that opens it.</summary>
public sealed class AccountPanel : OnlinePanel, IAccountView
{
    private static readonly Colour Error = new(.5f, .075f, .045f);

    private static string typedEmail = "";

    /// <summary>The buttons that send a request, and how each looks.</summary>
    private readonly List<(Button Button, PlateKind Surface, float Scale)> actions = [];
    private AccountPresenter presenter = null!;
    private Button cornerButton = null!;
    private AccountSessionReadModel session = new(true, false, default, "", "");
    private bool busy, awaitsAnswer, failed;
    private string message = "", typedPassword = "";
    private Box? content;
    private Label status = null!;
    private TextField[] fields = [];

    public bool IsSignedIn => session.SignedIn;

    public override bool AwaitsAnswer => awaitsAnswer;

    /// <param name="cornerButton">Button that opens the panel, shown once accounts can be used here.</param>
    public static AccountPanel Create(Button cornerButton, AccountRuntimeBootstrap accounts)
    {
        var panel = Make<AccountPanel>("Account");
        panel.cornerButton = cornerButton;
        panel.presenter = new(accounts.Commands, accounts.Queries, panel);
        cornerButton.Clicked += panel.Open;
        _ = panel.ShowSession(accounts);
        return panel;
    }

    public override async void Open()
    {
        if (IsOpen) return;
        (message, failed, typedPassword) = ("", false, "");
        await Show();
    }

    public override async void Reopen(OnlinePanel former)
    {
        var other = (AccountPanel)former;
        (message, failed, typedPassword) = (other.message, other.failed, other.typedPassword);
        await Show();
    }

    private async Task Show()
    {
        OpenDialog(new(860, 800));
        Build();
        // The session may have been restored or renewed since it was last shown.
        await Synchronize();
    }

    /// <summary>Shows the session as it is by now. While a request is under way, the panel stays locked until its answer is shown.</summary>
    public Task Synchronize() => awaitsAnswer ? Task.CompletedTask : presenter.SynchronizeAsync();

    public void SetAccess(AccountAccessState access) => cornerButton.Owner.SetActive(access.CornerButtonVisible);

    public void Render(AccountSessionReadModel session, bool busy)
    {
        if (this == null) return;
        var (changed, isAnswer) = (session.SignedIn != this.session.SignedIn, this.busy && !busy);
        (this.session, this.busy) = (session, busy);
        if (busy) (message, failed) = ("", false);
        LocalizedText.Set(cornerButton.Owner.GetInChildren<Label>(includeInactive: true), session.SignedIn ? "ACCOUNT" : "SIGN IN");
        if (changed) typedPassword = "";
        if (!IsOpen) return;
        if (changed) Build();
        else Refresh();
        // A press that comes with the answer would send the same request again.
        if (isAnswer) NewPage.Open();
    }

    /// <summary>Names the corner button, and does so again when the session of the last time has been restored.</summary>
    private async Task ShowSession(AccountRuntimeBootstrap accounts)
    {
        await presenter.InitializeAsync(accounts.IsConfigured, Platform.Current.IsBatch, gameplayScene: false, Lifetime);
        await accounts.Ready;
        if (this != null) await Synchronize();
    }

    private async void Act(Func<CancellationToken, Task<CommandResult>> action)
    {
        if (busy) return;
        var sender = TextField.Active;
        awaitsAnswer = true;
        try
        {
            var result = await action(Lifetime);
            if (this == null) return;
            (message, failed) = (result.Message, !result.IsSuccess);
            if (IsOpen) Refresh();
            // The field lost the keyboard while it was locked. A player who has mistyped his password writes it again.
            if (failed) sender.OrNull()?.Enter();
        }
        finally
        {
            awaitsAnswer = false;
        }
    }

    /// <summary>Replaces the panel's content with that for a signed-in or a signed-out player.</summary>
    private void Build()
    {
        if (content != null) content.Owner.HideAndDestroy();
        content = Panel.Group("Content");
        content.Reorder(0);
        actions.Clear();
        fields = [];
        content.Label("Title", session.SignedIn ? "ACCOUNT" : "SIGN IN", TextRole.Caption, 40).Box.Row(54, 56, 120, 120);
        content.Rule("Rule", new(.5f, 1), new(0, -132), 420);
        // The status may hold an email address or a message from the service.
        status = content.Label("Status", "", TextRole.Body, 27).BestFit(19).WithoutTags();
        status.Box.Row(152, 84, 80, 80);
        if (session.SignedIn) BuildSignedIn(content);
        else BuildSignedOut(content);
        NewPage.Open();
        Refresh();
    }

    private void BuildSignedIn(Box content)
    {
        var coin = content.Motif("Coin", StoneBronzeOrnament.Motif.Medallion, StoneBronzeUiTheme.Limestone)
            .Box.Place(new(.5f), new(.5f), new(0, -14), new(250));
        var initial = session.Email.Length > 0 ? session.Email[..1].ToUpperInvariant() : "";
        LocalizedText.SetLiteral(coin.Label("Initial", "", TextRole.Heading, 120), initial);
        AddAction(content, "Sign out", PlateKind.Card, 30, presenter.SignOutAsync).Get<Box>()!.Row(640, 96, 220, 220);
    }

    private void BuildSignedOut(Box content)
    {
        var (emailInput, passwordInput) = (Field("Email", 254, 252), Field("Password", 256, 362));
        fields = [emailInput, passwordInput];
        passwordInput.IsSecret = true;
        emailInput.Text = typedEmail;
        emailInput.Edited += () => typedEmail = emailInput.Text;
        passwordInput.Text = typedPassword;
        passwordInput.Edited += () => typedPassword = passwordInput.Text;
        var signIn = AddAction(
            content, "Sign in", PlateKind.Primary, 34, token => presenter.SignInAsync(emailInput.Text, passwordInput.Text, token), 1.1f);
        signIn.Get<Box>()!.Row(484, 112, 76, 76);
        AddAction(content, "Create account", PlateKind.Card, 29, token => presenter.SignUpAsync(emailInput.Text, passwordInput.Text, token))
            .Get<Box>()!.Row(618, 92, 76, 76);
        emailInput.Submitted += passwordInput.Enter;
        passwordInput.SubmitsWith(signIn);

        TextField Field(string hint, int limit, float top)
        {
            var field = content.Plate(hint, PlateKind.Input, 1.5f).Field(hint, 31, limit);
            field.Inset = new(28, 12);
            field.Get<Box>()!.Row(top, 92, 76, 76);
            return field;
        }
    }

    private Button AddAction(
        Box content, string name, PlateKind surface, float fontSize, Func<CancellationToken, Task<CommandResult>> act, float scale = 1.4f)
    {
        var button = content.Button(name, name, surface, fontSize, () => Act(act), scale);
        actions.Add((button, surface, scale));
        return button;
    }

    private void Refresh()
    {
        LocalizedText.Set(status, busy ? "Please wait..."
            : message.Length > 0 ? message
            : session.Status.Length > 0 ? session.Status
            : session.SignedIn ? "Signed in as " + session.Email
            : "Sign in to sync your campaign.");
        status.Colour = failed ? Error : UiFactory.Ink;
        foreach (var (button, surface, scale) in actions)
        {
            button.Interactable = !busy;
            button.Dress(surface, scale);
            if (busy) button.Owner.GetInChildren<Label>()!.Colour = StoneBronzeUiTheme.Limestone;
        }
        foreach (var field in fields) field.Interactable = !busy;
    }
}
