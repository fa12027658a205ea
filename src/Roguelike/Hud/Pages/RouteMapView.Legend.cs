using Engine.Text;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

public sealed partial class RouteMapView
{
    /// <summary>Width of each of the legend's two columns, and height of its rows.</summary>
    private const float LegendWidth = 184, LegendRow = 132;

    /// <summary>How much larger letters are on an upright screen, where rows are higher, so that a text can take more lines.</summary>
    private const float UprightLetters = 1.24f, UprightRow = 164, UprightRoadRow = 180;

    private static readonly (RouteNode Kind, string Name, string Brings)[] Signs =
    [
        (RouteNode.Boss, "Warlord", "ends this map"), (RouteNode.Battle, "Battle", "foes, then a hoard"),
        (RouteNode.UlmarCamp, "Ulmar camp", "giants, a better hoard"), (RouteNode.Watchtower, "Watchtower", "rest, or hit harder"),
        (RouteNode.Village, "Village", "a kinsman, or bread"),
    ];

    private Box? legend, signs, roads;
    private bool isUpright;

    /// <summary>Adds a legend beside the map, shown as long as the map is: what the signs mean, and where the coloured roads lead.</summary>
    public void AddLegend()
    {
        var panel = Get<Box>()!;
        legend = panel.Parent!.Group("Legend").Place(Centre, Centre, panel.Position, panel.ExtraSize with { Y = 0 });
        legend.Owner.SetActive(false);
        LayLegend(upright: false);
    }

    /// <summary>Lays the legend out for a wide or an upright screen.</summary>
    public void LayLegend(bool upright)
    {
        isUpright = upright;
        signs.OrNull()?.Owner.DestroyNow();
        signs = Column("Signs", LeftMiddle);
        for (var i = 0; i < Signs.Length; i++)
        {
            var (kind, name, brings) = Signs[i];
            var y = RowAt(i, Signs.Length, isUpright ? UprightRow : LegendRow);
            // The boss's sign is larger than the others.
            Token(signs, new(0, y + (isUpright ? 50 : 36) + (kind == RouteNode.Boss ? 8 : 0)), kind, isHere: false, isNext: false, 1);
            Line(signs, name, TextRole.Emphasis, isUpright ? 22 * UprightLetters : 22, y + (isUpright ? 2 : -16));
            if (isUpright) Paragraph(signs, brings, TextRole.Body, 20 * UprightLetters, y - 14);
            else Line(signs, brings, TextRole.Body, 20, y - 42, UiFactory.MutedInk);
        }
        roads.OrNull()?.Owner.DestroyNow();
        roads = Column("Roads", RightMiddle);
        // The map is drawn anew with the next frame, and names the roads.
        builtAt = new(-1, -1);
    }

    protected override void OnEnable()
    {
        if (legend != null) legend.Owner.SetActive(true);
    }

    protected override void OnDisable()
    {
        if (legend != null) legend.Owner.SetActive(false);
    }

    /// <summary>Lists the great bosses that can still be met, each with the colour of its road.</summary>
    private void NameRoads(EpicRoute[] alive)
    {
        roads!.Owner.DestroyNow();
        roads = Column("Roads", RightMiddle);
        if (alive.Length == 0) return;
        var row = isUpright ? UprightRoadRow : LegendRow;
        for (var i = 0; i < alive.Length; i++)
        {
            var y = RowAt(i, alive.Length + 1, row);
            roads.Sprite("Ring", Glyph(EpicRouteArt.Ring), Centre, new(0, y + 36), new(TokenSize * 1.04f), alive[i].Boss.TrailColour);
            RouteSign(roads, new(0, y + 36), alive[i].Boss);
            Paragraph(roads, alive[i].Boss.Name, TextRole.Emphasis, isUpright ? 22 * UprightLetters : 22, y);
        }
        Paragraph(
            roads, alive[0].Nodes[^1] == alive[0].Whole[^1] ? UltimateRoute.RoutePromise
                : "Never leave a coloured road, and its lord waits at the end of the next map.",
            TextRole.Body, 22, RowAt(alive.Length, alive.Length + 1, row) + 40);
    }

    private static float RowAt(int row, int rows, float height) => ((rows - 1) / 2f - row) * height;

    private Box Column(string name, Vector2 side)
    {
        var column = legend!.Group(name);
        return column.Place(side, Centre, new((side.X * 2 - 1) * (LegendWidth / 2 + 8), 0), new(LegendWidth, 0));
    }

    /// <summary>Adds a text that takes as many lines as it needs.</summary>
    private static void Paragraph(Box column, string english, TextRole role, float size, float top) =>
        column.Label("Text", english, role, size, role == TextRole.Body ? UiFactory.MutedInk : null, TextAlignment.Top)
            .Box.Place(Centre, Top, new(0, top), new(LegendWidth, 110));

    private static void Line(Box column, string english, TextRole role, float size, float y, Colour? colour = null) =>
        column.Label("Line", english, role, size, Centre, new(0, y), LegendWidth, colour).OneLine(14);
}
