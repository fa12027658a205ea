using Content.Props;
using Content.Shaping;

namespace Content.Tests.Places;

public class OutcropTests
{
    /// <summary>The game shows landmarks up to this scale and turned any way, and keeps passages this many metres away from them.</summary>
    private const float Largest = 2.5f, Room = 2;

    public static TheoryData<string> Kinds => [.. Shapes.Keys];

    private static readonly Dictionary<string, Func<Shape>> Shapes = new()
    {
        ["monolith"] = () => Outcrops.Monolith(700), ["broken monolith"] = () => Outcrops.Monolith(730, broken: true),
        ["columns"] = () => Outcrops.Columns(720), ["shards"] = () => Outcrops.Shards(750), ["crag"] = () => Outcrops.Crag(770),
        ["chimney"] = () => Outcrops.Chimney(780),
    };

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_landmark_stands_in_the_ground_keeps_to_its_cell_and_costs_little(string kind)
    {
        var shape = Shapes[kind]();
        var corners = shape.Vertices.ToArray();

        Assert.InRange(corners.Min(corner => corner.Place.Y), -1, 0);
        Assert.InRange(corners.Max(corner => MathF.Sqrt(corner.Place.X * corner.Place.X + corner.Place.Z * corner.Place.Z)) * Largest, .5f, Room);
        Assert.InRange(shape.Triangles, 1, 400);
    }
}
