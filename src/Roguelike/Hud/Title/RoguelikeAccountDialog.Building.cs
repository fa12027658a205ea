using Content.InterfaceArt.Pieces;
using Varrow.Accounts;

namespace Roguelike.Hud;

public sealed partial class RoguelikeAccountDialog
{
    /// <summary>Width of texts and fields.</summary>
    private const float Width = 820;

    /// <summary>Width of each of two buttons side by side, and distance of their middles from that of the panel.</summary>
    private const float HalfWidth = 380, HalfX = 210;

    private void Build(Box backdrop)
    {
        safe = backdrop.Group("SafeArea");
        var plate = safe.Plate("AccountPanel", PlateKind.Panel, Centre, Centre, default, new(1000, 900));
        plate.Frame(UiFactory.Edges.None);
        panel = plate.Box;
        AddText(panel, "Zevrin account", 358, 42, 760, 70);
        AddButton(panel, "Close", new(345, 358), new(210, 70), Hide);

        credentials = panel.Group("Credentials");
        AddText(credentials, "Use the same email and password as Zevrin Kelmar. Playing as a guest is always available.", 220, 28, Width, 110);
        (email, password) = (Field("Email", 100, 254), Field("Password", -20, 256));
        password.IsSecret = true;
        var signIn = AddButton(
            credentials, "Sign in", new(-HalfX, -140), new(HalfWidth, 90),
            () => RunCommand(() => presenter.SignInAsync(email.Text, password.Text, default)));
        AddButton(
            credentials, "Create account", new(HalfX, -140), new(HalfWidth, 90),
            () => RunCommand(() => presenter.SignUpAsync(email.Text, password.Text, default)));
        email.Submitted += password.Enter;
        password.SubmitsWith(signIn);
        AddText(credentials, "Accounts do not sync Orvane saves. Your Orvane progress stays on this device.", -250, 26, Width, 100);

        signedIn = panel.Group("SignedIn");
        identity = AddText(signedIn, "", 225, 32, Width, 90).WithoutTags();
        AddText(signedIn, "This Zevrin account is shared with Kelmar. Orvane progress stays on this device.", 90, 30, Width, 120);
        AddButton(signedIn, "Sign out", new(0, -65), new(580, 90), () => RunCommand(() => presenter.SignOutAsync(default)));
        AddButton(signedIn, "Delete account", new(0, -190), new(580, 90), () => SwitchTo(confirmation));

        confirmation = panel.Group("ConfirmDeletion");
        AddText(confirmation, "Permanently delete your shared Zevrin account?", 210, 36, Width, 110);
        AddText(
            confirmation, "This deletes your account in BOTH games, including Kelmar cloud progress and account rankings. "
            + "You cannot undo this. Local Orvane progress stays on this device.", 10, 30, Width, 210);
        AddButton(confirmation, "Cancel", new(-HalfX, -205), new(HalfWidth, 90), () => SwitchTo(signedIn));
        AddButton(
            confirmation, "Delete permanently", new(HalfX, -205), new(HalfWidth, 90), () => RunCommand(() => presenter.DeleteAccountAsync(default)));

        status = AddText(panel, "", -338, 26, Width, 100).WithoutTags();
        if (!WebSite.IsConfigured) return;
        AddButton(panel, "Privacy policy", new(-215, -405), new(390, 55), () => WebSite.Open("/privacy/orvane/"));
        AddButton(panel, "Account deletion help", new(215, -405), new(390, 55), () => WebSite.Open("/support/account-deletion/"));

        void SwitchTo(Box group)
        {
            ShowOnly(group);
            Focus.Selected = null;
        }
    }

    private static Vector2 Centre => new(.5f);

    private static Label AddText(Box group, string english, float y, float size, float width, float height)
    {
        var label = group.Label("Text", english, TextRole.Body, size).BestFit(size - 4);
        label.Box.Place(Centre, Centre, new(0, y), new(width, height));
        return label;
    }

    private Button AddButton(Box group, string caption, Vector2 position, Vector2 size, Action onTap)
    {
        var button = group.Button(caption, caption, PlateKind.Card, 28, onTap, 1.6f);
        button.Get<Box>()!.Place(Centre, Centre, position, size);
        actions.Add(button);
        return button;
    }

    private TextField Field(string hint, float y, int limit)
    {
        var field = credentials.Plate(hint, PlateKind.Card, Centre, Centre, new(0, y), new(Width, 96), 1.6f).Field(hint, 34, limit);
        field.Inset = new(26, 12);
        return field;
    }
}
