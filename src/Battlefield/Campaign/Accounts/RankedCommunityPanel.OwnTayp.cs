using Application.Community;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <content>The player's own tayp, or the form to found one.</content>
public sealed partial class RankedCommunityPanel
{
    private void BuildOwnTayp(RowStack rows, bool signedIn)
    {
        var height = (IsMember, signedIn) switch
        {
            (true, _) => IsWide ? 196 : 108,
            (false, false) => 108,
            (false, true) => IsWide ? 262 : 168,
        };
        var row = rows.Row("Membership", height, 12);
        // While the service hasn't answered, nobody knows whether the player has a tayp.
        if (signedIn && state is null) return;
        var slab = row.Plate("Slate", PlateKind.Selection, 1.4f).Box;
        if (state is { HasTayp: true, tayp: { } tayp }) ShowMembership(slab, tayp);
        else if (state is not null) BuildFoundingForm(slab);
        else
            slab.Label(
                "Hint", "Sign in, then save a player name to create or join a Tayp.", TextRole.Emphasis, 25 * FontScale, UiFactory.Chalk,
                TextAlignment.Left).BestFit(18).Box.Fill(new(30, 12), new(30, 12));
    }

    /// <summary>Adds the form to found a tayp: its name, whether new members need approval, and the button.</summary>
    private void BuildFoundingForm(Box slab)
    {
        const float createWidth = 240;
        RowStack rows = new(slab, 12 * RowScale, 22, RowScale);
        rows.Row("Hint", 42)
            .Label("Text", "You have no Tayp yet.", TextRole.Emphasis, 27 * FontScale, UiFactory.Chalk, TextAlignment.Left).OneLine(18);
        var first = rows.Row("First", 62, 6);
        var second = IsWide ? rows.Row("Second", 46, 10) : rows.Row("Second", 34, 4);
        Field(first, "Tayp name", taypName, text => taypName = text, true, 25)
            .Get<Box>()!.Fill(default, new(IsWide ? 0 : createWidth + ButtonGap, 0));
        Toggle.Build(second, "Require approval", 22 * FontScale, 46, UiFactory.Chalk, requiresApproval, on => requiresApproval = on);
        var create = AddButton(
            IsWide ? rows.Row("Third", 60, 8) : first, "Create", PlateKind.Primary, 25, true,
            () => Act(TaypAction.Create, name: taypName, closed: requiresApproval));
        if (!IsWide) create.AtSide(right: true, createWidth);
    }

    /// <summary>Shows the player's tayp, with its buttons below it on a wide screen and beside it on a tall one.</summary>
    private void ShowMembership(Box slab, TaypDetails tayp)
    {
        // Both buttons on a wide screen, measured from the lower left corner.
        const float buttonLeft = 18, buttonBottom = 16, buttonWidth = 196, buttonHeight = 74;
        // The same on a tall one, measured from the right.
        const float leaveRight = 20, leaveWidth = 142, changeRight = leaveRight + leaveWidth + 10, changeWidth = 206;
        var lines = slab.Group("Lines")
            .Fill(new(30, IsWide ? buttonBottom + buttonHeight + 6 : 0), new(IsWide ? 22 : changeRight + changeWidth + 22, 6));
        var name = AddPlainText(lines, tayp.name, TextRole.Emphasis, 29, UiFactory.Chalk).Box;
        name.Span(new(0, .44f), new(1, .94f));
        string rank = IsOwner ? "Owner" : "Member", access = tayp.is_closed ? "Approval required" : "Open Tayp";
        var role = AddPlainText(
            lines, $"{UiLocalization.Text(rank)} · {UiLocalization.Text(access)}", TextRole.Small, 21, StoneBronzeUiTheme.Limestone).Box;
        role.Span(new(0, .1f), new(1, .46f));
        var change = AddButton(
            slab, tayp.is_closed ? "Make open" : "Require approval", PlateKind.Card, 21, IsOwner,
            () => Act(TaypAction.SetClosed, tayp.id, closed: !tayp.is_closed), 1.9f);
        var leave = AddButton(slab, "Leave", PlateKind.Card, 21, true, LeaveTayp, 1.9f);
        if (IsWide)
        {
            change.Place(default, default, new(buttonLeft, buttonBottom), new(buttonWidth, buttonHeight));
            leave.Place(default, default, new(buttonLeft + buttonWidth + 8, buttonBottom), new(buttonWidth, buttonHeight));
            return;
        }
        change.Place(new(1, .5f), new(1, .5f), new(-changeRight, 0), new(changeWidth, 93));
        leave.Place(new(1, .5f), new(1, .5f), new(-leaveRight, 0), new(leaveWidth, 93));

        void LeaveTayp()
        {
            if (IsConfirmed("Press again to leave your Tayp.")) Act(TaypAction.Leave, tayp.id);
        }
    }
}
