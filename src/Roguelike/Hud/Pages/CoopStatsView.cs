using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>
/// The party in a table, with a row for each hero. During a run it also shows their health; at the end it marks the best value in each
/// column.
/// </summary>
public sealed class CoopStatsView : Component
{
    public const int MaxRows = 4;

    private const float Pad = 14;

    public static readonly Colour[] PlayerColours =
        [Colour.Of("#347838"), Colour.Of("#B07014"), Colour.Of("#80163A"), Colour.Of("#3A3E4A")];

    private static readonly string[] Headers = ["Kills", "Damage", "Revives"], PvpHeaders = ["Kills", "Assists", "Deaths"];

    private readonly Row[] table = new Row[MaxRows];
    private readonly Label[] headers = new Label[3];
    private SceneObject plate = null!;
    private CoopRunStats[] heroes = [];
    private bool markBest;
    private float size;
    private double nextPoll, nextLiveLog;
    private string lastReport = "";

    public bool Showing => heroes.Length > 0;

    public Box Box { get; private set; } = null!;

    /// <summary>Height of the table with a full party.</summary>
    public float MaxHeight => HeightOf(MaxRows);

    private float HeaderHeight => 1.35f * size;

    private float RowHeight => 1.5f * size;

    /// <param name="markBest">Whether it is the table at the end of a run.</param>
    public static CoopStatsView Create(UlmarUiSkin skin, Box parent, string name, float size, bool markBest)
    {
        var view = new SceneObject(name, parent.Transform).Add<CoopStatsView>();
        (view.size, view.markBest, view.Box) = (size, markBest, view.Add<Box>());
        var background = view.Box.Plate("Plate", PlateKind.Panel, 1.6f);
        background.Box.Fill();
        view.plate = background.Owner;
        float tagWidth = 2.4f * size, barWidth = markBest ? 0 : 3 * size, valueWidth = 4.4f * size, valueX = Pad + tagWidth + barWidth;
        view.Box.ExtraSize = new(valueX + 3 * valueWidth + Pad, 0);
        for (var i = 0; i < 3; i++)
        {
            view.headers[i] = Cell(
                "Head", TextRole.Caption, .8f * size, valueX + i * valueWidth, -Pad, valueWidth, view.HeaderHeight, UiFactory.MutedInk);
            view.headers[i].BestFit(.55f * size);
        }
        for (var row = 0; row < MaxRows; row++)
        {
            var y = -(view.HeaderHeight + Pad + row * view.RowHeight);
            var best = new Image[3];
            var cells = new Label[3];
            var tagLabel = Cell("Cell", TextRole.Heading, size, Pad, y, tagWidth, view.RowHeight);
            for (var i = 0; i < 3; i++)
            {
                best[i] = background.Box.Plate(
                    "Best", PlateKind.Selection, TopLeft, TopLeft, new(valueX + i * valueWidth + 8, y - 2),
                    new(valueWidth - 16, view.RowHeight - 4), 2);
                cells[i] = Cell("Cell", TextRole.Emphasis, size, valueX + i * valueWidth, y, valueWidth, view.RowHeight);
            }
            var bar = barWidth > 0 ? new PartyBar(skin, background.Box, new(Pad + tagWidth, y), new(barWidth, view.RowHeight), size) : null;
            view.table[row] = new(tagLabel, cells, best, bar);
        }
        view.plate.SetActive(false);
        return view;

        Label Cell(string cellName, TextRole role, float textSize, float x, float y, float width, float cellHeight, Colour? colour = null)
        {
            var text = background.Box.Label(cellName, "", role, textSize, colour);
            text.Style = text.Style with { Wraps = false };
            text.Box.Place(TopLeft, TopLeft, new(x, y), new(width, cellHeight));
            return text;
        }
    }

    /// <summary>Returns the index of the hero's colour, from 0 to 3.</summary>
    public static int ColourOf(Component hero) => hero.Get<HeroNetwork>() is { } net ? Math.Min(net.Colour, 3) : 0;

    public static string Compact(float value)
    {
        var whole = MathF.Round(value);
        return whole < 10000 ? $"{whole:0}" : string.Create(UiLocalization.Numbers, $"{whole / 1000:0.#}k");
    }

    /// <summary>
    /// Updates the table four times a second. It does so by itself while it is shown; before that, callers that need it call this in
    /// every frame.
    /// </summary>
    public void Poll()
    {
        if (Clock.RealNow >= nextPoll) Refresh();
    }

    protected override void OnUpdate()
    {
        for (var row = 0; row < Math.Min(heroes.Length, MaxRows); row++)
            if (heroes[row] != null && heroes[row].Get<PlayerController>() is { } hero) table[row].Bar?.Show(hero, ColourOf(hero));
        Poll();
    }

    private static Vector2 TopLeft => new(0, 1);

    private float HeightOf(int rows) => HeaderHeight + 2 * Pad + RowHeight * rows;

    private void Refresh()
    {
        nextPoll = Clock.RealNow + .25f;
        var party = Array.FindAll(Find.All<CoopRunStats>(), static hero => hero.Get<HeroNetwork>() is not { IsSeated: false });
        // The table at the end of a run keeps its rows when a player leaves. If the host does, all heroes disappear.
        if (markBest && party.Length < heroes.Length) return;
        heroes = [.. party.OrderBy(ColourOf).ThenBy(static hero => hero.Identity.NetId)];
        plate.SetActive(heroes.Length > 0);
        if (heroes.Length == 0) return;
        var rows = heroes.Take(MaxRows).ToArray();
        Box.ExtraSize = Box.ExtraSize with { Y = HeightOf(rows.Length) };
        var pvp = PvpMatch.Active;
        for (var i = 0; i < 3; i++) LocalizedText.Set(headers[i], (pvp ? PvpHeaders : Headers)[i]);
        int kills = rows.Max(static hero => hero.Kills), revives = rows.Max(static hero => hero.Revives);
        var assists = rows.Max(static hero => hero.Assists);
        var damage = rows.Max(static hero => hero.Damage);
        var text = "";
        for (var row = 0; row < MaxRows; row++)
        {
            var line = table[row];
            line.SetVisible(row < rows.Length);
            if (row >= rows.Length) continue;
            var hero = rows[row];
            var colour = ColourOf(hero);
            LocalizedText.SetLiteral(line.Tag, $"P{colour + 1}");
            line.Tag.Colour = PlayerColours[colour];
            Set(line, 0, $"{hero.Kills}", hero.Kills > 0 && hero.Kills == kills);
            if (pvp) Set(line, 1, $"{hero.Assists}", hero.Assists > 0 && hero.Assists == assists);
            else Set(line, 1, Compact(hero.Damage), hero.Damage > 0 && hero.Damage >= damage);
            Set(line, 2, $"{(pvp ? hero.Deaths : hero.Revives)}", !pvp && hero.Revives > 0 && hero.Revives == revives);
            text += $" | P{colour + 1} kills={hero.Kills} "
                + (pvp ? $"assists={hero.Assists} deaths={hero.Deaths}" : $"dmg={MathF.Round(hero.Damage)} revives={hero.Revives}");
            if (line.Bar is not null && hero.Get<HealthComponent>() is { } health)
                text += $" hp={MathF.Ceiling(health.CurrentHealth)}/{MathF.Ceiling(health.MaxHealth)}";
        }
        Report(text);
    }

    private void Set(Row row, int column, string value, bool best)
    {
        var marked = best && markBest;
        LocalizedText.SetLiteral(row.Values[column], value);
        row.Values[column].Colour = marked ? UiFactory.Chalk : UiFactory.Ink;
        row.Best[column].Owner.SetActive(marked);
    }

    private void Report(string text)
    {
        if (text == lastReport || !markBest && Clock.RealNow < nextLiveLog) return;
        (lastReport, nextLiveLog) = (text, Clock.RealNow + 10);
        Log.Info($"[Roguelike] coop stats {(markBest ? "end" : "live")}{text}");
    }

    private sealed record Row(Label Tag, Label[] Values, Image[] Best, PartyBar? Bar)
    {
        public void SetVisible(bool on)
        {
            Tag.Owner.SetActive(on);
            foreach (var value in Values) value.Owner.SetActive(on);
            if (!on)
                foreach (var best in Best) best.Owner.SetActive(false);
            Bar?.SetVisible(on);
        }
    }
}
