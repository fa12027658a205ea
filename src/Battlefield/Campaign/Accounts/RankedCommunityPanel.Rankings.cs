using Application.Community;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <content>The tab with ranked boards by mode, period and subject, and the player's own place.</content>
public sealed partial class RankedCommunityPanel
{
    private const int BoardSlots = 10;

    private string mode = "pve";
    private RankingPeriod period;
    private RankingSubject subject;
    private RankedBoard? board;

    private void BuildRankings(RowStack controls, RowStack results)
    {
        var (chosenMode, chosenSubject, chosenPeriod) = (mode == "pvp" ? 1 : 0, (int)subject, (int)period);
        if (IsWide)
        {
            AddChoice(controls.Row("Mode", 76, 34), chosenMode, true, ChooseMode, "PvE", "PvP");
            AddChoice(controls.Row("Subject", 76, 10), chosenSubject, true, ChooseSubject, "Players", "Tayps");
            AddChoice(controls.Row("Period", 76, 34), chosenPeriod, true, ChoosePeriod, "All time", "Month");
            AddChoice(controls.Row("Shorter", 76, 10), chosenPeriod - 2, true, choice => ChoosePeriod(choice + 2), "Week", "Today");
        }
        else
        {
            var choices = controls.Row("Board", 56, 16);
            AddChoice(choices.Group("Mode").Part(0, 2, 28), chosenMode, true, ChooseMode, "PvE", "PvP");
            AddChoice(choices.Group("Subject").Part(1, 2, 28), chosenSubject, true, ChooseSubject, "Players", "Tayps");
            AddChoice(controls.Row("Period", 54, 8), chosenPeriod, true, ChoosePeriod, "All time", "Month", "Week", "Today");
        }
        controls.Row("Filter", 28, IsWide ? 14 : 5)
            .Label("Text", chosenMode == 1 ? "MMR · UTC" : "Completed waves · UTC", TextRole.Small, 19 * FontScale, UiFactory.MutedInk);
        if (board is null) return;

        var rowHeight = IsWide ? 83 : 85.5f;
        var rows = results.Row("Rows", BoardSlots * rowHeight / results.Growth, IsWide ? 0 : 4);
        for (var i = 0; i < Math.Min(BoardSlots, board.entries.Length); i++) ShowEntry(rows, i * rowHeight, rowHeight - 6, board.entries[i]);
        if (board.entries.Length == 0)
        {
            rows.Motif("Prize", StoneBronzeOrnament.Motif.PrizeVessel, Colour.Mix(StoneBronzeUiTheme.Limestone, UiFactory.Bronze, .4f))
                .Box.Place(new(.5f), new(.5f), new(0, 40), new(230));
            rows.Label("Empty", "No ranked results for this period.", TextRole.Body, 27 * FontScale, UiFactory.MutedInk)
                .Box.Place(new(.5f), new(.5f), new(0, -140), new(800, 60));
        }
        ShowOwnPlace(controls, board.own_entry);

        void ChooseMode(int choice) => Choose(() => mode = choice == 0 ? "pve" : "pvp");
        void ChooseSubject(int choice) => Choose(() => subject = (RankingSubject)choice);
        void ChoosePeriod(int choice) => Choose(() => period = (RankingPeriod)choice);
    }

    private void Choose(Action choose)
    {
        choose();
        Run(Refresh);
    }

    private void ShowOwnPlace(RowStack controls, RankedEntry? ownEntry)
    {
        var isRanked = !string.IsNullOrEmpty(ownEntry?.id);
        var line = AddPlainText(
            controls.Row("Own", IsWide ? 130 : 42, IsWide ? 60 : 6), "", TextRole.Emphasis, 26, UiFactory.Moss, TextAlignment.Centre);
        if (IsWide) line.Style = line.Style with { Wraps = true };
        if (service.SignedIn && isRanked)
        {
            var score = mode == "pvp" ? $"{ownEntry!.score}  ({Record(ownEntry)})" : UiLocalization.Text($"{ownEntry!.score} waves");
            var whose = UiLocalization.Text(subject == RankingSubject.Tayps ? "Your Tayp: " : "You: ");
            // Beside the board there is no room for the score on the same line.
            LocalizedText.SetLiteral(line, $"{whose}#{ownEntry.placement}  {SafeText.Line(ownEntry.name)}{(IsWide ? "\n" : "  ·  ")}{score}");
        }
        else
            LocalizedText.Set(line, !service.SignedIn ? "Sign in to see your placement."
                : subject == RankingSubject.Tayps ? "Your Tayp is unranked in this period." : "You are unranked in this period.");
    }

    private void ShowEntry(Box rows, float top, float height, RankedEntry entry)
    {
        var card = rows.Plate("Row", entry.is_own == true ? PlateKind.SelectedCard : PlateKind.Card, 2.2f).Box.Row(top, height);
        var ink = entry.is_own == true ? UiFactory.Chalk : UiFactory.Ink;
        AddPlainText(card, $"#{entry.placement}", TextRole.Emphasis, 25, ink).Box.Fill(new(26, 0), default);
        AddPlainText(card, entry.name, TextRole.Emphasis, 25, ink).Box.Fill(new(118, 0), new(410, 0));
        AddPlainText(card, mode == "pvp" ? $"{entry.score} · {Record(entry)}" : $"{entry.score}", TextRole.Body, 25, ink, TextAlignment.Right)
            .Box.Fill(new(540, 0), new(26, 0));
    }

    /// <summary>Returns victories and defeats, which stay together on one line.</summary>
    private static string Record(RankedEntry entry) =>
        $"{entry.wins}{UiLocalization.Text("W")}\u00A0/\u00A0{entry.losses}{UiLocalization.Text("L")}";
}
