using Application.Accounts;
using Engine;
using Engine.Canvas;
using Engine.Input;
using Harness.Accounts;
using Roguelike.Accounts;
using Roguelike.Hud;
using Varrow.Accounts;

namespace Harness.Tests.Accounts;

/// <summary>The dialog for the account on the title of a run.</summary>
public sealed class AccountDialogTests : IDisposable
{
    private const string Mail = "zelim@aul.example", Password = "tower-and-pass";

    private readonly StandInService service = new();
    private readonly RoguelikeAccountRuntime accounts;
    private readonly CanvasRoot page = new SceneObject("Page").Add<CanvasRoot>();

    public AccountDialogTests()
    {
        Platform.Current.SetVariable(SupabaseConfig.UrlVariable, service.Url);
        Platform.Current.SetVariable(SupabaseConfig.KeyVariable, StandInService.Key);
        accounts = RoguelikeAccountRuntime.GetOrCreate()!;
        Game.Step();
        Game.StepUntil(() => accounts.Ready);
        Game.StepUntil(async () => await accounts.Commands.DispatchAsync(new SignUpAccountCommand(Mail, Password)));
    }

    public void Dispose()
    {
        page.Owner.DestroyNow();
        accounts.Owner.DestroyNow();
        Platform.Current.SetVariable(SupabaseConfig.UrlVariable, null);
        Platform.Current.SetVariable(SupabaseConfig.KeyVariable, null);
        service.Dispose();
    }

    /// <summary>The button that deletes an account for good lies where the player has just pressed the one that asks him.</summary>
    [Fact]
    public void A_double_click_deletes_no_account()
    {
        Open("Delete account");
        var (low, high) = Named("Delete account").Get<Box>()!.OnScreen();
        Input.MoveMouse(new(.25f * low.X + .75f * high.X, (low.Y + high.Y) / 2), default);
        Tap(Key.MouseLeft);
        Tap(Key.MouseLeft);
        Device.Await(static () => !NewPage.IsUnseen);
        Assert.True(Named("Delete permanently").IsUsable);
        Assert.DoesNotContain(service.Requests, static request => request.Path.EndsWith("delete_own_account"));
        Tap(Key.MouseLeft);
        Device.Await(() => service.Requests[^1].Path.EndsWith("delete_own_account") && !service.IsBusy);
    }

    /// <summary>The letters moved the focus, and the next Return closed the dialog.</summary>
    [Fact]
    public void A_player_who_has_mistyped_his_password_writes_it_again_at_once()
    {
        Game.StepUntil(async () => await accounts.Commands.DispatchAsync(new SignOutAccountCommand()));
        Open("Sign in");
        var (email, password) = (Find.All<TextField>().First(static field => field.Name == "Email"),
            Find.All<TextField>().First(static field => field.Name == "Password"));
        email.Text = Mail;
        password.Enter();
        foreach (var word in (ReadOnlySpan<string>)["tower", Password])
        {
            Input.Type(word);
            Game.Step();
            Tap(Key.Return);
            Device.Await(static () => !NewPage.IsUnseen && Button.All.Any(static button => button.Name is "Sign in" or "Sign out" && button.IsUsable));
        }
        Assert.True(accounts.TryGetSession(out _));
    }

    /// <summary>Opens the dialog, and waits until the player can press a button in it.</summary>
    private void Open(string button)
    {
        Game.Post(RoguelikeAccountDialog.Create(page.Box, accounts).Show);
        Device.Await(() => Button.All.Any(shown => shown.Name == button && shown.IsUsable) && !NewPage.IsUnseen);
    }

    private static Button Named(string name) => Button.All.First(button => button.Name == name);

    private static void Tap(Key key)
    {
        foreach (var down in (ReadOnlySpan<bool>)[true, false])
        {
            Input.Press(key, down);
            Game.Step();
        }
    }
}
