using Application.Community;
using Application.Leaderboards;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <content>The tab with the player's name and tayp, and lists of tayps, players, requests and invitations.</content>
public sealed partial class RankedCommunityPanel
{
    private const int ListSlots = 5, LongestName = 24;

    /// <summary>Width of the button that searches, and of what is aligned with it.</summary>
    private const float SearchWidth = 218;

    private TaypState? state;
    private CommunityEntry[] items = [];

    private EntryList list;

    /// <summary>Page of the list, and the number of the selected entry; -1 for none.</summary>
    private int pageShown, selected = -1;
    private string playerName = "", search = "", taypName = "";
    private bool requiresApproval = true;

    /// <summary>The lists, in the order of their buttons. The last four are about the player or his tayp.</summary>
    private enum EntryList
    {
        Tayps, Players, Members, Requests, Invitations, OwnRequests,
    }

    private CommunityEntry? Selected => selected >= 0 && selected < items.Length ? items[selected] : null;

    private bool IsOwner => state is { IsOwner: true };

    private bool IsMember => state is { HasTayp: true };

    /// <summary>Whether the player may use the actions on the selected row.</summary>
    private bool CanAct => Selected is { } row && service.SignedIn && list switch
    {
        EntryList.Tayps or EntryList.Invitations => !IsMember,
        EntryList.Players => IsOwner && !row.has_tayp,
        EntryList.Members => IsOwner && row.id != state!.player_id,
        EntryList.Requests => IsOwner,
        EntryList.OwnRequests => true,
    };

    /// <summary>Actions for the selected row. The second one may be missing.</summary>
    private (string Name, TaypAction Does, string Other, TaypAction OtherDoes) Actions => list switch
    {
        EntryList.Tayps => ("Join / Request", TaypAction.Join, "", default),
        EntryList.Players => ("Invite", TaypAction.Invite, "", default),
        EntryList.Members => ("Transfer owner", TaypAction.Transfer, "Remove member", TaypAction.Kick),
        EntryList.Requests => ("Approve", TaypAction.Approve, "Reject", TaypAction.Reject),
        EntryList.Invitations => ("Accept", TaypAction.Accept, "Decline", TaypAction.Decline),
        EntryList.OwnRequests => ("Cancel request", TaypAction.Cancel, "", default),
    };

    private bool IsSearch => list is EntryList.Tayps or EntryList.Players;

    private async Task LoadList(CancellationToken token)
    {
        (pageShown, selected) = (0, -1);
        items = list switch
        {
            EntryList.Tayps or EntryList.Players => (await service.SearchAsync(search, players: list == EntryList.Players, token)).items,
            EntryList.Members => state?.members,
            EntryList.Requests => state?.requests,
            EntryList.Invitations => state?.invitations,
            EntryList.OwnRequests => state?.applications,
        } ?? [];
    }

    private void Act(TaypAction action, string? tayp = null, string? player = null, string name = "", bool closed = false) => Run(async token =>
    {
        try
        {
            await service.ActAsync(action, tayp ?? "", player ?? "", name, closed, token);
            await Refresh(token);
            status = action != TaypAction.Join ? "Tayp updated." : IsMember ? "Tayp joined." : "Request sent. Waiting for approval.";
        }
        catch (RequestRefusedException)
        {
            // The panel may be outdated, for example if the player has been admitted to a tayp meanwhile.
            state = await service.StateAsync(token);
            await LoadList(token);
            throw;
        }
        finally
        {
            // Where the pressed button was, another one may be by now, or one that undoes the action.
            NewPage.Open();
        }
    });

    private void ActOnSelected(TaypAction action)
    {
        if (Selected is not { } row) return;
        if (action == TaypAction.Transfer && !IsConfirmed("Press again to give your Tayp away.")) return;
        if (action == TaypAction.Kick && !IsConfirmed("Press again to remove this member.")) return;
        if (list is EntryList.Players or EntryList.Members or EntryList.Requests) Act(action, state?.tayp?.id, row.id);
        else Act(action, row.id);
    }

    /// <summary>Returns whether the player has already been warned, so that this is his second press. The first one shows the warning.</summary>
    private bool IsConfirmed(string warning)
    {
        if (status == warning) return true;
        (status, failed) = (warning, true);
        Render();
        NewPage.Open();
        return false;
    }

    private void SaveName() => Run(async token =>
    {
        await service.SetNameAsync(playerName, token);
        await leaderboards.Commands.DispatchAsync(new SetLeaderboardNameCommand(playerName), token);
        await Refresh(token);
        status = "Player name saved.";
    });

    private void BuildTayps(RowStack controls, RowStack results)
    {
        var (signedIn, shown) = (service.SignedIn, (int)list);
        FieldWithButton(
            controls, "Player name", playerName, text => playerName = text, "Save", signedIn, SaveName, IsWide ? 26 : 16,
            IsWide ? 132 : SearchWidth);
        BuildOwnTayp(controls, signedIn);
        var (rowHeight, gap) = IsWide ? (70, 8) : (50, 6);
        if (IsWide)
        {
            AddChoice(controls.Row("Lists", rowHeight, IsMember ? 26 : 14), shown, true, ChooseList, "Tayps", "Players");
            AddChoice(controls.Row("Own lists", rowHeight, gap), shown - 2, signedIn, choice => ChooseList(choice + 2), "Members", "Requests");
            AddChoice(
                controls.Row("More lists", rowHeight, gap), shown - 4, signedIn, choice => ChooseList(choice + 4), "Invitations", "My requests");
        }
        else
        {
            AddChoice(controls.Row("Lists", rowHeight, 14), shown, true, ChooseList, "Tayps", "Players", "Members");
            AddChoice(
                controls.Row("More lists", rowHeight, gap), shown - 3, signedIn, choice => ChooseList(choice + 3), "Requests", "Invitations",
                "My requests");
        }
        if (IsSearch)
            FieldWithButton(results, "Search", search, text => search = text, "Search", true, () => Run(LoadList), IsWide ? 0 : 12, SearchWidth);

        var slotHeight = IsWide ? IsSearch ? 118 : 136 : 90f;
        var rows = results.Row("List", ListSlots * slotHeight / results.Growth, IsWide && !IsSearch ? 0 : 12);
        for (var i = 0; i < ListSlots && pageShown * ListSlots + i < items.Length; i++)
            ShowRow(rows, i * slotHeight, slotHeight - 8, pageShown * ListSlots + i);
        if (items.Length == 0 && !busy)
            rows.Motif("Peaks", StoneBronzeOrnament.Motif.Mountains, StoneBronzeUiTheme.Hex(0xBEB4A0))
                .Box.Place(new(.5f), new(.5f), default, new(340, 200));

        var footer = results.Row("Actions", IsWide ? 92 : 76, 14);
        var actions = footer.Group("Both").Fill(default, new(SearchWidth + ButtonGap, 0));
        var (name, does, other, otherDoes) = Actions;
        var count = other.Length > 0 ? 2 : 1;
        AddButton(actions, name, PlateKind.Primary, 25, CanAct, () => ActOnSelected(does), 1.3f).Part(0, count, 12);
        if (count == 2) AddButton(actions, other, PlateKind.Card, 24, CanAct, () => ActOnSelected(otherDoes)).Part(1, count, 12);
        BuildPages(footer.Group("Pages").AtSide(right: true, SearchWidth));

        void ChooseList(int choice)
        {
            list = (EntryList)choice;
            Run(async token =>
            {
                (items, selected) = ([], -1);
                // In the meantime others may have asked to join, invited the player or admitted him.
                if (service.SignedIn) state = await service.StateAsync(token);
                await LoadList(token);
            });
        }
    }

    private void ShowRow(Box rows, float top, float height, int index)
    {
        var (entry, chosen) = (items[index], index == selected);
        var row = AddButton(rows, "Row", chosen ? PlateKind.SelectedCard : PlateKind.Card, 25, true, () => ShowPage(pageShown, index), 2.2f)
            .Row(top, height);
        row.Transform.Child("Caption")!.Owner.SetActive(false);
        AddPlainText(row, (chosen ? "› " : "") + entry.name + (list switch
        {
            EntryList.Tayps => $" · {UiLocalization.Text(entry.is_closed ? "Closed" : "Open Tayp")} · {entry.member_count}",
            EntryList.Players when entry.has_tayp => $" · {UiLocalization.Text("In a Tayp")}",
            _ => "",
        }), TextRole.Emphasis, 25, chosen ? UiFactory.Chalk : UiFactory.Ink).Box.Fill(new(28, 4), new(28, 4));
    }

    private void ShowPage(int toPage, int choose = -1)
    {
        (pageShown, selected, status) = (toPage, choose, "");
        Render();
    }

    private void BuildPages(Box pages)
    {
        const float turnWidth = 62;
        var count = (items.Length + ListSlots - 1) / ListSlots;
        AddButton(pages, "‹", PlateKind.Card, 34, pageShown > 0, () => ShowPage(pageShown - 1)).AtSide(right: false, turnWidth);
        AddButton(pages, "›", PlateKind.Card, 34, pageShown + 1 < count, () => ShowPage(pageShown + 1)).AtSide(right: true, turnWidth);
        var place = count > 0 ? $"{pageShown + 1} / {count}" : UiLocalization.Text("No entries");
        AddPlainText(pages, place, TextRole.Small, 21, UiFactory.MutedInk, TextAlignment.Centre)
            .Box.Fill(new(turnWidth + 2, 0), new(turnWidth + 2, 0));
    }

    private void FieldWithButton(
        RowStack rows, string hint, string text, Action<string> write, string caption, bool usable, Action submit, float gap, float buttonWidth)
    {
        var row = rows.Row(hint, IsWide ? 78 : 60, gap);
        var field = Field(row, hint, text, write, usable, 26);
        field.Get<Box>()!.Fill(default, new(buttonWidth + ButtonGap, 0));
        var button = AddButton(row, caption, PlateKind.Card, 24, usable, submit).AtSide(right: true, buttonWidth);
        field.SubmitsWith(button.Get<Button>()!);
    }

    private TextField Field(Box row, string hint, string text, Action<string> write, bool usable, float fontSize)
    {
        var field = row.Plate(hint, PlateKind.Input, 1.5f).Field(hint, fontSize * FontScale, LongestName);
        (field.Inset, field.Text, field.Interactable) = (new(22, 6), text, usable && !busy);
        field.Edited += () => write(field.Text);
        return field;
    }
}
