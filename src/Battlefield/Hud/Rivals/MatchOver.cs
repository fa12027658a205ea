using Battlefield.Match;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>The page at the end of a match between villages: who has won, how, how long it took, and what each village did.</summary>
public sealed class MatchOver : EndPage
{
    private const float CaptionWidth = 330, RowHeight = 44;

    private static readonly (string Caption, Func<VillageResult, int> Count)[] Rows =
    [
        ("Houses left", static one => one.Houses),
        ("People sent", static one => one.Deeds.Sent),
        ("People lost", static one => one.Deeds.Fallen),
        ("Towers raised", static one => one.Deeds.Towers),
        ("Camps taken", static one => one.Deeds.Camps),
    ];

    private readonly Label advice;

    /// <param name="villages">Results of all villages, the player's own first.</param>
    /// <param name="first">Caption of the main button, which most players will press.</param>
    public MatchOver(Box page, bool won, string title, string how, int minutes, IReadOnlyList<VillageResult> villages, string first = "Play again")
        : base(page, won, title, first, "Map")
    {
        Headline = how;
        var table = Panel.Plate("Table", PlateKind.MutedCard).Box
            .Place(Anchor.Top, Anchor.Top, new(0, -430), new(PanelWidth, 24 + (Rows.Length + 1) * RowHeight));
        var column = (PanelWidth - CaptionWidth - 24) / villages.Count;
        table.Sign("battleIcons/hourglass", new(0, 1), new(44, -12 - RowHeight / 2), 34);
        Cell("Time", $"{minutes} min", TextRole.Emphasis, 0, 72, CaptionWidth - 72, TextAlignment.Left);
        for (var row = 0; row < Rows.Length; row++)
            Cell(Rows[row].Caption, Rows[row].Caption, TextRole.Body, row + 1, 26, CaptionWidth - 26, TextAlignment.Left);
        for (var i = 0; i < villages.Count; i++)
        {
            var (village, x) = (villages[i], CaptionWidth + i * column);
            table.Image("Pennant", null, village.Side).Box.At(x + 10, 12 + RowHeight - 4, column - 20, 5);
            Cell("Name", village.Name, TextRole.Emphasis, 0, x + 6, column - 12);
            for (var row = 0; row < Rows.Length; row++) Cell("Number", $"{Rows[row].Count(village)}", TextRole.Heading, row + 1, x, column);
        }
        advice = Panel.Label("Rematch", "", TextRole.Emphasis, 31);
        advice.Box.Place(Anchor.Bottom, Anchor.Middle, new(0, 332), new(PanelWidth, 40));
        advice.OneLine(18);

        void Cell(string name, string english, TextRole voice, int row, float x, float width, TextAlignment alignment = TextAlignment.Centre)
        {
            var label = table.Label(name, english, voice, 30, alignment: alignment);
            label.Box.At(x, 12 + row * RowHeight, width, RowHeight - 4);
            label.OneLine(16);
        }
    }

    public Button Again => Ways[0];

    public Button Leave => Ways[1];

    /// <summary>Shows a line about the players who want a rematch, and enables the button for it if a rematch is possible.</summary>
    public void ShowRematchState(string english, bool possible)
    {
        ShowAdvice(english);
        Again.Interactable = possible;
    }

    /// <summary>Shows a line above the buttons, with what the player should know before he presses one.</summary>
    public void ShowAdvice(string english) => LocalizedText.Set(advice, english);
}

/// <summary>Results of a village in a match.</summary>
/// <param name="Name">Name of the player who led it.</param>
/// <param name="Side">Colour of that player's side.</param>
public readonly record struct VillageResult(string Name, Colour Side, int Houses, VillageDeeds Deeds);
