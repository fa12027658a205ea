using Application.Game.Lobby;
using Battlefield.Campaign;
using Battlefield.Casting;
using Content.Skin.Pieces;

namespace Battlefield.Lobby;

// Seats for practice, and the strip that is left of the lobby during a match.
public sealed partial class LobbyPanel
{
    private static readonly CombatTeam[] Teams = [CombatTeam.Team1, CombatTeam.Team2, CombatTeam.Team3, CombatTeam.Team4];
    private static readonly string[] SeatNames = ["First Bot Slot", "Second Bot Slot", "Third Bot Slot"];

    /// <summary>Of the strip's width, what isn't for words.</summary>
    private const float AsideStatus = 286, WidestStrip = 720;

    private Box? strip;

    /// <summary>Two players' seats find room in one line, over a land that both want to see.</summary>
    private Box BuildPractice(Box area)
    {
        var seats = state!.Session.BotLobby.Slots;
        var fourSeats = PvPArenaCatalog.IsFourSlot(state.Arena);
        var panel = Frame(area, "BotLobbyRoot", new(1032, fourSeats ? 400 * Growth : 100), fourSeats ? Surface.ModalPanel : Surface.Panel);
        Box places, ways;
        if (fourSeats)
        {
            Stack rows = new(panel, 32, Inset, Growth);
            status = Status(rows.Row("Status", 38), 26);
            Roster(rows.Row("Roster", 78, 4), seats, 25 * Growth, TextAlignment.Centre);
            (places, ways) = (rows.Row("Seats", 100, 10), rows.Row("Buttons", 92, 14));
        }
        else
        {
            var words = panel.Group("Words").Fill(new(26, 8), new(612, 8));
            status = Status(words.Group("Status").Row(4, 36), 23 / Growth).OneLine(16);
            status.Style = status.Style with { Alignment = TextAlignment.Left };
            Roster(words.Group("Roster").Row(42, 36), seats, 23, TextAlignment.Left);
            var line = panel.Group("Buttons").Fill(new(432, 9), new(14, 9));
            (places, ways) = (line.Group("Seats").Part(0, 3, 12), line.Group("Ways"));
            (ways.AnchorLow, ways.Position, ways.Extra) = (new(1 / 3f, 0), new(2, 0), new(-4, 0));
        }
        var others = seats.Where(static seat => seat.Index > 0 && (seat.IsOpen || seat.IsBot)).ToArray();
        for (var i = 0; i < others.Length; i++) Seat(places, others[i], seats.Count > 2).Part(i, others.Length, 12);
        Press(ways, "Start Practice", "START MATCH", Surface.Primary, fourSeats ? 27 : 23, static lobby => lobby.StartPracticeAsync(),
            () => state.Session.BotLobby is { CanConfigure: true, CanStart: true }, 1.3f).Part(0, 2, 12);
        Press(ways, "Leave", "Leave", Surface.Card, 26, static lobby => lobby.LeaveAsync()).Part(1, 2, 12);
        return panel;
    }

    /// <summary>Who sits where, and for which team where there are several players in one.</summary>
    private void Roster(Box place, IReadOnlyList<BotLobbySlotReadModel> seats, float letters, TextAlignment side)
    {
        var text = "";
        foreach (var seat in seats)
        {
            if (seat.Index > 0) text += seat.Index == 2 ? "\n" : "  •  ";
            text += $"Player {seat.Index + 1}: {(seat.IsBot ? "Bot" : seat.IsConnected ? "Ready" : "Open")}";
            if (seats.Count > 2) text += $" (T{PvPArenaCatalog.TeamForSlot(state!.Arena, seat.Index)})";
        }
        place.Label("Text", text, TextRole.Emphasis, letters, alignment: side).OneLine(16);
    }

    /// <summary>Seats a bot or sends it away. A pennant shows for whom it will fight.</summary>
    private Box Seat(Box parent, BotLobbySlotReadModel seat, bool isNumbered)
    {
        var caption = (seat.IsBot ? "Remove Bot" : "Add Bot") + (isNumbered ? $" {seat.Index + 1}" : "");
        var box = Press(parent, SeatNames[seat.Index - 1], caption, Surface.Card, 24,
            lobby => seat.IsBot ? lobby.RemoveBotAsync(seat.Index) : lobby.SeatBotAsync(seat.Index),
            () => state!.Session.BotLobby.CanConfigure, 1.6f);
        var team = Teams[PvPArenaCatalog.TeamForSlot(state!.Arena, seat.Index) - 1];
        var pennant = box.Plate("Team", Surface.Note, 3);
        pennant.Colour = Banners.Of(team).Bar;
        pennant.Box.Row(8, 16, 16, 16);
        box.Owner.GetInChildren<Label>()!.Box.Fill(new(12, 4), new(12, 24));
        return box;
    }

    /// <summary>How the match stands. While it runs only the way out of it is left.</summary>
    private Box BuildMatch(Box area)
    {
        Vector2 size = state!.IsFighting ? new(232, 84) : new(WidestStrip, 104);
        strip = (state.IsFighting ? area.Group("MatchStatusRoot") : area.Plate("MatchStatusRoot", Surface.Panel).Box)
            .Place(Vector2.One, Vector2.One, new(-Margin, -Margin), size);
        var leave = Press(strip, "Leave Match", "Leave Match", Surface.Card, 26, static lobby => lobby.LeaveAsync(), scale: 1.5f);
        if (state.IsFighting) return strip;
        leave.Place(new(1, .5f), new(1, .5f), new(-12, 0), new(228, 80));
        status = Status(strip.Group("Status").Fill(new(30, 8), new(AsideStatus - 34, 8)), 26 / Growth).OneLine(20);
        return strip;
    }

    /// <summary>Keeps it below the battle's own buttons.</summary>
    private void PlaceStrip()
    {
        if (strip == null || battle.OrNull()?.Hud is not { } hud) return;
        strip.Owner.SetActive(!battle!.HasEnded);
        if (!hud.Solid.Contains(strip)) hud.Solid.Add(strip);
        strip.MoveTo(hud.BelowButtons - new Vector2(0, Margin * strip.ToScreen.M22));
    }
}
