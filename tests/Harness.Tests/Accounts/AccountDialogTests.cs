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
public sealed class AccountDialogTests
{
    /// <summary>The button that deletes an account for good lies where the player has just pressed the one that asks him.</summary>
    [Fact]
    public void A_double_click_deletes_no_account()
    {
        using StandInService service = new();
        Platform.Current.SetVariable(SupabaseConfig.UrlVariable, service.Url);
        Platform.Current.SetVariable(SupabaseConfig.KeyVariable, StandInService.Key);
        var accounts = RoguelikeAccountRuntime.GetOrCreate()!;
        var page = new SceneObject("Page").Add<CanvasRoot>();
        try
        {
            Game.Step();
            Game.StepUntil(() => accounts.Ready);
            Game.StepUntil(async () => await accounts.Commands.DispatchAsync(new SignUpAccountCommand("zelim@aul.example", "tower-and-pass")));
            Game.Post(RoguelikeAccountDialog.Create(page.Box, accounts).Show);
            Device.Await(static () => Button.All.Any(static button => button.Name == "Delete account" && button.IsUsable) && !NewPage.IsUnseen);

            var (low, high) = Named("Delete account").Get<Box>()!.OnScreen();
            Input.MoveMouse(new(.25f * low.X + .75f * high.X, (low.Y + high.Y) / 2), default);
            Click();
            Click();
            Device.Await(static () => !NewPage.IsUnseen);
            Assert.True(Named("Delete permanently").IsUsable);
            Assert.DoesNotContain(service.Requests, static request => request.Path.EndsWith("delete_own_account"));
            Click();
            Device.Await(() => service.Requests[^1].Path.EndsWith("delete_own_account") && !service.IsBusy);
        }
        finally
        {
            page.Owner.DestroyNow();
            accounts.Owner.DestroyNow();
            Platform.Current.SetVariable(SupabaseConfig.UrlVariable, null);
            Platform.Current.SetVariable(SupabaseConfig.KeyVariable, null);
        }
    }

    private static Button Named(string name) => Button.All.First(button => button.Name == name);

    private static void Click()
    {
        foreach (var down in (ReadOnlySpan<bool>)[true, false])
        {
            Input.Press(Key.MouseLeft, down);
            Game.Step();
        }
    }
}
