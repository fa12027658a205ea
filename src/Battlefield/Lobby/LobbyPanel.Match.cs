using Application.Game.Lobby;
using Battlefield.Campaign;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Scenes;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Lobby;

// The seats of a practice match, and the strip that remains of the lobby during a match.
public sealed partial class LobbyPanel
{
    private static readonly string[] SeatNames = ["First Bot Slot", "Second Bot Slot", "Third Bot Slot"];

    /// <summary>The strip while no match runs: its words at the left, and at the right the button to leave.</summary>
    private const float StripWidth = 720, StripHeight = 120, WordsLeft = 30, LeaveRight = 12, LeaveWidth = 228;

    /// <summary>Real seconds within which a second press gives up a match against people. A single press may be a slip of the thumb.</summary>
    private const float ConfirmSeconds = 5;

    private Box? strip;
    private double confirmUntil;
    private bool isAsking;

    /// <summary>Builds the page with the seats. Those of two players fit into one line, which leaves the arena visible.</summary>
    private Box BuildPractice(Box area) => PvPArenaCatalog.IsFourSlot(state!.Arena) ? BuildFourSeats(area) : BuildTwoSeats(area);

    private Box BuildTwoSeats(Box area)
    {
        // The width has room for all buttons and the gaps between them.
        const float buttonsRight = 14, buttonsWidth = 584, seatWidth = 190, startWidth = 238, gap = 10;
        var seats = state!.Session.BotLobby.Slots;
        var hasSeatButton = IsForBots(seats[1]);
        var panel = AddPanel(area, "BotLobbyRoot", new(PanelWidth, 100), PlateKind.Panel);
        var words = panel.Group("Words").Fill(new(26, 8), new(buttonsRight + buttonsWidth + Gap, 8));
        status = AddStatus(words.Group("Status").Row(4, 36), 23 / Growth).OneLine(16);
        status.Style = status.Style with { Alignment = TextAlignment.Left };
        words.Label("Roster", string.Join("  •  ", seats.Select(Describe)), TextRole.Emphasis, 23, alignment: TextAlignment.Left).OneLine(16)
            .Box.Row(42, 36);
        var line = panel.Group("Buttons").Fill(new(panel.Size.X - (buttonsRight + buttonsWidth), 9), new(buttonsRight, 9));
        if (hasSeatButton) AddSeatButton(line, seats[1], isNumbered: false).ExtraSize = new(seatWidth, 0);
        // A guest can't start the match. The line that tells him so also takes the room of the button for a bot.
        if (CanSetPlaces()) AddStartButton(line, 25).ExtraSize = new(startWidth, 0);
        else AddWaitingLine(line).ExtraSize = new(seatWidth + gap + startWidth, 0);
        AddLeaveButton(line).ExtraSize = new(132, 0);
        foreach (var child in line.Transform.Children) child.Owner.Get<Box>()!.ExtraSize += new Vector2(0, line.Size.Y);
        line.Across(gap, hasSeatButton || !CanSetPlaces() ? 0 : seatWidth + gap);
        return panel;
    }

    private Box BuildFourSeats(Box area)
    {
        var seats = state!.Session.BotLobby.Slots;
        const int above = 32, statusHeight = 38, buttonsGap = 16, buttonsHeight = 84;
        // The height of a row of seats includes the gap above it.
        var (columns, rowHeight) = Screen.IsPortrait ? (2, 262) : (4, 222);
        var height = above + (statusHeight + rowHeight * seats.Count / columns + buttonsGap + buttonsHeight) * Growth + BelowButtons;
        var panel = AddPanel(area, "BotLobbyRoot", new(PanelWidth, height));
        RowStack rows = new(panel, above, Inset, Growth);
        status = AddStatus(rows.Row("Status", statusHeight), 26);
        for (var first = 0; first < seats.Count; first += columns)
        {
            var row = rows.Row("Seats", rowHeight - Gap, Gap);
            for (var i = 0; i < columns; i++) AddSeatCard(row, seats[first + i]).Part(i, columns, Gap);
        }
        var buttons = rows.Row("Buttons", buttonsHeight, buttonsGap);
        (CanSetPlaces() ? AddStartButton(buttons, 27) : AddWaitingLine(buttons)).Part(0, 2, Gap);
        AddLeaveButton(buttons).Part(1, 2, Gap);
        return panel;
    }

    /// <summary>Builds the card of a seat, with the player who has it and the colours in which he fights. Allies share their colours.</summary>
    private Box AddSeatCard(Box row, BotLobbySlotReadModel seat)
    {
        var card = row.Plate($"Seat {seat.Index + 1}", PlateKind.Input, 1.4f).Box;
        RowStack lines = new(card, 14, 14, Growth);
        AddPennant(lines.Row("Side", 14), seat);
        lines.Row("Place", 30, 8).Label("Text", Describe(seat), TextRole.Small, 20 * Growth).OneLine(15);
        var name = lines.Row("Name", 40, 2).Label("Text", "", TextRole.Emphasis, 27 * Growth).OneLine(17).WithoutTags();
        if (seat.IsOwn) LocalizedText.Set(name, seat.Name.Length > 0 ? $"{SafeText.Line(seat.Name)} (you)" : "You");
        else if (seat.Name.Length > 0) LocalizedText.SetLiteral(name, SafeText.Line(seat.Name));
        else LocalizedText.Set(name, seat.IsBot ? "Bot" : seat.IsOpen ? "Waiting..." : "Challenger");
        if (seat.Index == 0 || !IsForBots(seat) || !CanSetPlaces()) return card;
        AddSeatButton(lines.Rest("Wishes", 14, 8), seat, isNumbered: true).Row(0, 74 * Growth);
        return card;
    }

    /// <summary>Returns the text for a seat. In arenas for four it also names the team.</summary>
    private string Describe(BotLobbySlotReadModel seat)
    {
        var text = $"Player {seat.Index + 1}: {(seat.IsBot ? "Bot" : seat.IsConnected ? "Ready" : "Open")}";
        return PvPArenaCatalog.IsFourSlot(state!.Arena) ? $"{text} (T{PvPArenaCatalog.TeamForSlot(state.Arena, seat.Index)})" : text;
    }

    /// <summary>Whether a bot has the seat or may take it, since no player has.</summary>
    private static bool IsForBots(BotLobbySlotReadModel seat) => seat.IsOpen || seat.IsBot;

    private void AddPennant(Box place, BotLobbySlotReadModel seat)
    {
        var pennant = place.Plate("Team", PlateKind.Note, 3);
        pennant.Colour = TeamColours.Of(ArenaMatch.SideOf(state!.Arena, seat.Index)).Bar;
    }

    /// <summary>Adds the button that gives a seat to a bot, or sends the bot away.</summary>
    private Box AddSeatButton(Box parent, BotLobbySlotReadModel seat, bool isNumbered)
    {
        var caption = (seat.IsBot ? "Remove Bot" : "Add Bot") + (isNumbered ? $" {seat.Index + 1}" : "");
        // Against a single rival, this is the first thing to do, so the button stands out.
        var surface = seat.IsBot || isNumbered ? PlateKind.Card : PlateKind.Primary;
        var box = AddAction(parent, SeatNames[seat.Index - 1], caption, surface, 24,
            lobby => seat.IsBot ? lobby.RemoveBotAsync(seat.Index) : lobby.SeatBotAsync(seat.Index), CanSetPlaces, 1.6f);
        // The button that has seated a bot now sends it away.
        if (drawn?.Session.BotLobby.Slots.Any(before => before.Index == seat.Index && before.IsBot != seat.IsBot) == true)
            box.Get<Button>()!.ChangeMeaning();
        return box;
    }

    private Box AddStartButton(Box parent, float letters) => AddAction(
        parent, "Start Practice", "START MATCH", PlateKind.Primary, letters, static lobby => lobby.StartPracticeAsync(),
        () => state!.Session.BotLobby is { CanConfigure: true, CanStart: true }, 1.3f);

    /// <summary>Adds the line that tells a guest what he waits for, in the place of the host's button.</summary>
    private static Box AddWaitingLine(Box parent)
    {
        var place = parent.Group("Awaits");
        place.Label("Text", "The host starts the match", TextRole.Emphasis, 24 * Growth, UiFactory.MutedInk).OneLine(16).Box.Fill(8);
        return place;
    }

    private Box AddLeaveButton(Box parent) => AddAction(parent, "Leave", "Leave", PlateKind.Card, 26, static lobby => lobby.LeaveAsync());

    private bool CanSetPlaces() => state!.Session.BotLobby.CanConfigure;

    /// <summary>
    /// Builds the strip that tells how the match stands, at the left. While the match runs there is only the button to leave it, at the
    /// right.
    /// </summary>
    private Box BuildMatch(Box area)
    {
        // The battle's own last page tells how the match ended, and leads away from it.
        if (state!.HasEnded && battle != null) return area.Group("MatchStatusRoot");
        Vector2 size = state.IsFighting ? new(232, 84) : new(StripWidth, StripHeight);
        strip = (state.IsFighting ? area.Group("MatchStatusRoot") : area.Plate("MatchStatusRoot", PlateKind.Panel).Box)
            .Place(Corner, Corner, new(state.IsFighting ? -Margin : Margin, -Margin), size);
        var leave = AddAction(strip, "Leave Match", "Leave Match", PlateKind.Card, 26, LeaveMatch, scale: 1.5f);
        isAsking = false;
        if (state.IsFighting) return strip;
        leave.Place(new(1, .5f), new(1, .5f), new(-LeaveRight, 0), new(LeaveWidth, StripHeight - 24));
        status = AddStatus(strip.Group("Status").Fill(new(WordsLeft, 12), new(LeaveRight + LeaveWidth + 12, 12)), 26 / Growth).OneLine(20);
        return strip;
    }

    /// <summary>The corner of the screen in which the strip stands.</summary>
    private Vector2 Corner => state!.IsFighting ? Vector2.One : Vector2.UnitY;

    /// <summary>
    /// Leaves a match. Against people, the player first gives up with a second press, and leaves from the page that tells how it went.
    /// </summary>
    private Task LeaveMatch(LobbyPresenter lobby)
    {
        if (Owner.Scene.First<ArenaMatch>().OrNull() is not { IsRunning: true } match || battle.OrNull()?.Hud is not { } hud
            || match.PlaceOf(Owner.Scene.First<Commander>()!.LocalVillage) is not (>= 0 and var ownPlace)) return lobby.LeaveAsync();
        if (match.Villages[ownPlace].IsDefeated) battle!.ShowDefeat();
        else if (!match.Participants.Index().Any(one => one.Index != ownPlace && one.Item.Presence is (Presence.Here or Presence.Lost)))
            return lobby.LeaveAsync();
        else if (Clock.RealNow < confirmUntil)
        {
            confirmUntil = 0;
            return lobby.GiveUpAsync();
        }
        else
        {
            confirmUntil = Clock.RealNow + ConfirmSeconds;
            strip!.Owner.GetInChildren<Button>()!.ChangeMeaning();
            hud.Answer("Leave now and you lose. Press again to give up", ConfirmSeconds);
        }
        return Task.CompletedTask;
    }

    /// <summary>Keeps the strip below the parts of the battle's interface in its corner.</summary>
    private void PlaceStrip()
    {
        if (strip != null && isAsking != Clock.RealNow < confirmUntil)
        {
            isAsking = !isAsking;
            LocalizedText.Set(strip.Owner.GetInChildren<Label>()!, isAsking ? "Give up?" : "Leave Match");
        }
        // A player on a server gets his village, and with it the battle's interface, only after the strip was built.
        if (strip != null && battle.OrNull() is null) battle = Find.First<BattleInterface>();
        if (shade != null) shade.Owner.SetActive(battle == null);
        if (strip == null || battle.OrNull()?.Hud is not { } hud) return;
        // The strip would lie over the page on which the player chooses loot, and over the cross that closes it.
        strip.Owner.SetActive(!battle!.IsAsking);
        if (!hud.Solid.Contains(strip)) hud.Solid.Add(strip);
        strip.MoveTo((state!.IsFighting ? hud.BelowButtons : hud.BelowStatus) - new Vector2(0, Margin * strip.ToScreen.M22));
    }
}
