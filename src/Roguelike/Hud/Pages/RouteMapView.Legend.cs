using Engine.Text;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

public sealed partial class RouteMapView
{
    /// <summary>Width of each of the legend's two columns, and height of its rows.</summary>
    private const float LegendWidth = 184, LegendRow = 132;

    private static readonly (RouteNode Kind, string Name, string Brings)[] Signs =
    [
        (RouteNode.Boss, "Warlord", "ends this map"), (RouteNode.Battle, "Battle", "foes, then a hoard"),
        (RouteNode.UlmarCamp, "Ulmar camp", "giants, a better hoard"), (RouteNode.Watchtower, "Watchtower", "rest, or hit harder"),
        (RouteNode.Village, "Village", "a kinsman, or bread"),
    ];

    private Box? legend, roads;

    /// <summary>Adds a legend beside the map, shown as long as the map is: what the signs mean, and where the coloured roads lead.</summary>
    public void AddLegend()
    {
        var panel = Get<Box>()!;
        legend = panel.Parent!.Group("Legend").Place(Centre, Centre, panel.Position, panel.ExtraSize with { Y = 0 });
        legend.Owner.SetActive(false);
        var signs = Column("Signs", LeftMiddle);
        for (var i = 0; i < Signs.Length; i++)
        {
            var (kind, name, brings) = Signs[i];
            var y = RowAt(i, Signs.Length);
            Token(signs, new(0, y + 36), kind, isHere: false, isNext: false, 1);
            Line(signs, name, TextRole.Emphasis, 22, y - 16);
            Line(signs, brings, TextRole.Body, 20, y - 42, UiFactory.MutedInk);
        }
        roads = Column("Roads", RightMiddle);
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
        for (var i = 0; i < alive.Length; i++)
        {
            var y = RowAt(i, alive.Length + 1);
            roads.Sprite("Ring", Glyph(EpicRouteArt.Ring), Centre, new(0, y + 36), new(TokenSize * 1.04f), alive[i].Boss.TrailColour);
            RouteSign(roads, new(0, y + 36), alive[i].Boss);
            Paragraph(alive[i].Boss.Name, TextRole.Emphasis, y);
        }
        Paragraph(
            alive[0].Nodes[^1] == alive[0].Whole[^1] ? "Never leave a coloured road, and its lord waits at the end."
                : "Never leave a coloured road, and its lord waits at the end of the next map.",
            TextRole.Body, RowAt(alive.Length, alive.Length + 1) + 40);

        void Paragraph(string english, TextRole role, float top)
        {
            var text = roads.Label("Text", english, role, 22, role == TextRole.Body ? UiFactory.MutedInk : null, TextAlignment.Top);
            text.Box.Place(Centre, Top, new(0, top), new(LegendWidth, 110));
        }
    }

    private static float RowAt(int row, int rows) => ((rows - 1) / 2f - row) * LegendRow;

    private Box Column(string name, Vector2 side)
    {
        var column = legend!.Group(name);
        return column.Place(side, Centre, new((side.X * 2 - 1) * (LegendWidth / 2 + 8), 0), new(LegendWidth, 0));
    }

    private static void Line(Box column, string english, TextRole role, float size, float y, Colour? colour = null) =>
        column.Label("Line", english, role, size, Centre, new(0, y), LegendWidth, colour).OneLine(14);
}
