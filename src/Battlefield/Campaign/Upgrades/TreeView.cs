using Battlefield.Economy;
using Domain.Economy.Upgrades;

namespace Battlefield.Campaign;

/// <summary>The tree of all upgrades in its three branches. Lines lead from each upgrade to those that it unlocks.</summary>
public sealed class TreeView
{
    private const float HeadingHeight = 58, ColumnWidth = 336;

    /// <summary>Free space between two rows, and between two branches.</summary>
    private const float RowGap = 40, BranchGap = 14;

    private static readonly IGrouping<MetaUpgradeBranch, Upgrade>[] Branches =
        [.. MetaUpgradeTree.Nodes.Select(static node => new Upgrade(node.Strength)).GroupBy(static upgrade => upgrade.Node.Branch)];

    private readonly Dictionary<Strength, NodeView> nodes = [];
    private readonly Dictionary<Strength, List<Image>> paths = [];
    private readonly Box content;

    public TreeView(Box content, bool tall, Action<Strength> select)
    {
        this.content = content;
        var nodeHeight = NodeHeight(tall);
        var top = 0f;
        foreach (var upgrades in Branches)
        {
            var branch = upgrades.Key;
            var heading = content.Group($"{branch} heading").Row(top, HeadingHeight, 6, 6);
            Headings[branch] = heading;
            heading.Label("Text", branch.ToString(), TextRole.Caption, 25, alignment: TextAlignment.Centre).OneLine();
            // The lines are made first, so that they lie under the nodes that they join.
            foreach (var upgrade in upgrades)
                if (upgrade.Node.Parent is { } parent)
                    paths[upgrade.Strength] =
                        AddPath(Middle(new Upgrade(parent).Column), Middle(upgrade.Column), top + HeadingHeight + nodeHeight);
            foreach (var upgrade in upgrades)
            {
                var view = nodes[upgrade.Strength] = new(content, upgrade.Strength, tall, select);
                view.Box.At(
                    Middle(upgrade.Column) - NodeView.Width / 2, top + HeadingHeight + upgrade.Row * (nodeHeight + RowGap), NodeView.Width,
                    nodeHeight);
                if (paths.TryGetValue(upgrade.Strength, out var path)) view.IncomingPath.AddRange(path);
            }
            top += HeightOf(upgrades, tall) + BranchGap;
        }
    }

    public Dictionary<MetaUpgradeBranch, Box> Headings { get; } = [];

    /// <summary>Returns the height of the whole tree.</summary>
    public static float Height(bool tall) => Branches.Sum(upgrades => HeightOf(upgrades, tall) + BranchGap) - BranchGap;

    public Box BoxOf(Strength strength) => nodes[strength].Box;

    public void Render(PlayerRecord progress, Strength selected)
    {
        foreach (var (strength, node) in nodes) node.Render(progress, strength == selected);
    }

    private static float HeightOf(IEnumerable<Upgrade> branch, bool tall) =>
        HeadingHeight + (branch.Max(static upgrade => upgrade.Row) + 1) * (NodeHeight(tall) + RowGap) - RowGap;

    private static float NodeHeight(bool tall) => tall ? 168 : 128;

    private static float Middle(float column) => column * ColumnWidth + ColumnWidth / 2;

    private List<Image> AddPath(float from, float to, float top)
    {
        const float lineWidth = 7;
        List<Image> pieces = [];
        AddPiece(from, top - 6, lineWidth, RowGap / 2 + 6 + lineWidth / 2);
        if (from != to) AddPiece((from + to) / 2, top + RowGap / 2 - lineWidth / 2, MathF.Abs(to - from) + lineWidth, lineWidth);
        AddPiece(to, top + RowGap / 2 - lineWidth / 2, lineWidth, RowGap / 2 + 6 + lineWidth / 2);
        return pieces;

        void AddPiece(float middle, float top, float width, float height)
        {
            var piece = content.Image("Path", null, StoneBronzeUiTheme.MutedInk);
            piece.Box.At(middle - width / 2, top, width, height);
            pieces.Add(piece);
        }
    }
}
