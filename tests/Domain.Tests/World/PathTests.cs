using System.Numerics;
using Domain.World.Pathfinding;

namespace Domain.Tests.World;

public class PathTests
{
    [Theory]
    [InlineData("S..E", "0 1 2 3")]
    [InlineData("S#E", "2")]
    [InlineData("S#. .#. ..E", "0 3 6 7 8")]
    [InlineData("S9E .9. ...", "0 3 6 7 8 5 2")]
    [InlineData("S3E .9. ...", "0 1 2")]
    [InlineData("S..... .####. .....E", "0 1 2 3 4 5 11 17")]
    public void The_cheapest_way_around_is_found(string rows, string path)
    {
        var (nodes, costs, start, end) = Field(rows.Split(' '));
        var search = new AStar((to, _) => costs[to], (from, goal) => Vector2.Distance(from.Position, goal.Position));

        for (var run = 0; run < 2; run++)
            Assert.Equal(path, string.Join(' ', search.FindShortestPath(nodes, start, end).Select(node => nodes.IndexOf(node))));
        Assert.Equal([start], search.FindShortestPath(nodes, start, start));
    }

    [Fact]
    public void A_better_way_that_is_found_late_still_counts()
    {
        Node[] nodes = [new(), new(), new(), new()];
        var costs = new Dictionary<(Node, Node), float>
        {
            [(nodes[0], nodes[1])] = 5, [(nodes[0], nodes[2])] = 1, [(nodes[2], nodes[1])] = 1, [(nodes[1], nodes[3])] = 9,
        };
        foreach (var (from, to) in costs.Keys) from.AddNeighbourNode(to);

        var path = new AStar((to, from) => costs[(from, to)], (_, _) => 0).FindShortestPath(nodes, nodes[0], nodes[3]);

        Assert.Equal([nodes[0], nodes[2], nodes[1], nodes[3]], path);
        Assert.Equal(11, nodes[3].Weight);
    }

    /// <summary>
    /// Reads a field of cells: S is the start, E the end, # a wall, a digit the cost of entering the cell, and a dot a cost of 1.
    /// </summary>
    private static (List<Node> Nodes, Dictionary<Node, float> Costs, Node Start, Node End) Field(string[] rows)
    {
        var cells = rows.SelectMany((row, i) => row.Select((letter, j) => (Letter: letter, Node: new Node
        {
            I = i, J = j, Position = new(j, i), IsWalkable = letter != '#',
        }))).ToList();
        foreach (var (_, node) in cells)
            foreach (var (_, other) in cells)
                if (Math.Abs(node.I - other.I) + Math.Abs(node.J - other.J) == 1) node.AddNeighbourNode(other);
        Node At(char letter) => cells.Single(cell => cell.Letter == letter).Node;
        return (
            [.. cells.Select(cell => cell.Node)],
            cells.ToDictionary(cell => cell.Node, cell => char.IsDigit(cell.Letter) ? cell.Letter - '0' : 1f),
            At('S'), At('E'));
    }
}
