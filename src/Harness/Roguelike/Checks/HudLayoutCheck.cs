using System.Numerics;

namespace Harness.Roguelike;

/// <summary>Compares areas of an interface. Overlaps of less than half a unit are no fault.</summary>
public static class HudLayoutCheck
{
    private const float Slack = .5f;

    public readonly record struct Area(Vector2 Low, Vector2 High)
    {
        public Area Moved(Vector2 offset) => new(Low + offset, High + offset);
    }

    public static bool Contains(Area outer, Area inner) =>
        inner.Low.X >= outer.Low.X - Slack && inner.Low.Y >= outer.Low.Y - Slack
        && inner.High.X <= outer.High.X + Slack && inner.High.Y <= outer.High.Y + Slack;

    public static bool Overlaps(Area a, Area b) =>
        a.Low.X < b.High.X - Slack && b.Low.X < a.High.X - Slack && a.Low.Y < b.High.Y - Slack && b.Low.Y < a.High.Y - Slack;

    public static string Describe(Area area) => $"({area.Low.X:0},{area.Low.Y:0})-({area.High.X:0},{area.High.Y:0})";

    /// <summary>Lists the areas that leave the canvas, and the exclusive areas that overlap.</summary>
    public static List<string> Problems(
        Area canvas, IEnumerable<(string Name, Area Area)> contained, IReadOnlyList<(string Name, Area Area)> exclusive)
    {
        List<string> problems =
        [
            .. contained.Where(inner => !Contains(canvas, inner.Area))
                .Select(static inner => $"{inner.Name} leaves the canvas {Describe(inner.Area)}"),
        ];
        for (var i = 0; i < exclusive.Count; i++)
            for (var k = i + 1; k < exclusive.Count; k++)
                if (Overlaps(exclusive[i].Area, exclusive[k].Area)) problems.Add($"{exclusive[i].Name} overlaps {exclusive[k].Name}");
        return problems;
    }
}
