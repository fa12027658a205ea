using Application.Accounts;
using Application.Commands;
using Roguelike.Accounts;
using Varrow.Accounts;

namespace Roguelike.Hud;

/// <summary>
/// The dialog for the account, over the title: signing in, the account that is signed in, and the question before it is deleted. While
/// it is open, the game ignores keys.
/// </summary>
public sealed partial class RoguelikeAccountDialog : Component, IAccountView
{
    private const string Failure = "Request failed; check your connection and try again.";

    private readonly List<Button> actions = [];
    private RoguelikeAccountRuntime runtime = null!;
    private AccountPresenter presenter = null!;
    private Box safe = null!, panel = null!, credentials = null!, signedIn = null!, confirmation = null!;
    private TextField email = null!, password = null!;
    private Label identity = null!, status = null!;
    private bool busy, signed;

    public static bool AnyOpen { get; private set; }

    public static RoguelikeAccountDialog Create(Box page, RoguelikeAccountRuntime services)
    {
        var backdrop = page.Image("AccountDialog", null, new(.03f, .025f, .02f, .94f));
        backdrop.TakesPointers = true;
        var dialog = backdrop.Add<RoguelikeAccountDialog>();
        dialog.runtime = services;
        dialog.presenter = new(services.Commands, services.Queries, dialog);
        dialog.Build(backdrop.Box);
        backdrop.Owner.SetActive(false);
        return dialog;
    }

    public async void Show()
    {
        if (busy) return;
        Owner.SetActive(true);
        Get<Box>()!.Reorder(int.MaxValue);
        AnyOpen = true;
        ShowOnly(null);
        LocalizedText.Set(status, "Restoring account...");
        SetBusy(true);
        try
        {
            await runtime.Ready;
            if (this != null) await presenter.InitializeAsync(configured: true, batchOrHeadless: false, gameplayScene: false, default);
        }
        catch (Exception error)
        {
            Fail(error);
        }
    }

    public void Hide()
    {
        if (!busy) Owner.SetActive(false);
    }

    public void SetAccess(AccountAccessState access)
    {
        // The dialog exists only where accounts can be used.
    }

    public void Render(AccountSessionReadModel session, bool working)
    {
        if (this == null) return;
        signed = session.SignedIn;
        SetBusy(working);
        ShowOnly(!signed ? credentials : confirmation.Owner.ActiveSelf ? confirmation : signedIn);
        LocalizedText.SetLiteral(identity, session.Email);
        LocalizedText.Set(status, working ? "Please wait..." : session.Status);
    }

    protected override void OnUpdate()
    {
        KeyboardCommandSource.MenuTakesInput(Clock.Frame);
        var (area, screen) = (Screen.SafeArea, Screen.Size);
        safe.Span(new Vector2(area.X, area.Y) / screen, new Vector2(area.X + area.Z, area.Y + area.W) / screen);
        panel.Scale = new(MathF.Min(1, MathF.Min(safe.Size.X / 1080, safe.Size.Y / 960)));
        if (Input.Down(Key.Tab) && !TextField.TookKeys) email.Enter();
        if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B)) Hide();
    }

    protected override void OnDisable()
    {
        AnyOpen = false;
        NewPage.Open();
        password.Text = "";
        Focus.Selected = null;
    }

    private async void RunCommand(Func<Task<CommandResult>> command)
    {
        if (busy) return;
        var sender = TextField.Active;
        try
        {
            var result = await command();
            if (this == null) return;
            SetBusy(false);
            if (result.Message.Length > 0 || !result.IsSuccess) LocalizedText.Set(status, result.Message.Length > 0 ? result.Message : Failure);
            ShowOnly(signed ? signedIn : credentials);
            Focus.Selected = null;
            // The field lost the keyboard while it was locked. A player who has mistyped his password writes it again.
            if (!result.IsSuccess) sender.OrNull()?.Enter();
        }
        catch (Exception error)
        {
            Fail(error);
        }
        if (this != null) password.Text = "";
    }

    /// <summary>
    /// Logs an unexpected error and tells the player that the request has failed. Refusals by the service arrive as results, not here.
    /// </summary>
    private void Fail(Exception error)
    {
        Log.Exception(error, this);
        if (this == null) return;
        SetBusy(false);
        LocalizedText.Set(status, Failure);
    }

    private void ShowOnly(Box? group)
    {
        NewPage.Open();
        foreach (var part in (ReadOnlySpan<Box>)[credentials, signedIn, confirmation]) part.Owner.SetActive(part == group);
    }

    private void SetBusy(bool value)
    {
        busy = value;
        foreach (var action in actions) action.Interactable = !value;
        email.Interactable = password.Interactable = !value;
    }
}
