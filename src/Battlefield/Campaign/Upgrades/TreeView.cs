using Battlefield.Economy;
using Domain.Economy.Upgrades;
using static Domain.Economy.Upgrades.Strength;

namespace Battlefield.Campaign;

/// <summary>The tree of all upgrades in its three branches. Lines lead from each upgrade to those that it unlocks.</summary>
public sealed class TreeView
{
    private const float HeadingHeight = 58, ColumnWidth = 336;

    /// <summary>Free space between two rows, and between two branches.</summary>
    private const float RowGap = 40, BranchGap = 14;

    /// <summary>
    /// Column of each upgrade, where .5 lies halfway between two, and its row within the branch. Lines can only lead from row 0 to row 1.
    /// </summary>
    private static readonly (Strength Strength, float Column, int Row)[] Places =
    [
        (WarriorHealth, 0, 0), (WarriorSpeed, 1, 0), (WarriorDamage, 2, 0), (WarriorArmor, 0, 1),
        (WarriorAttackSpeed, 2, 1),
        (TowerHealth, 0, 0), (TowerDamage, 1.5f, 0), (TowerRange, 1, 1), (TowerAttackSpeed, 2, 1),
        (Income, .5f, 0), (KillReward, 1.5f, 0),
    ];

    private readonly Dictionary<Strength, NodeView> nodes = [];
    private readonly Dictionary<Strength, List<Image>> paths = [];
    private readonly Box content;

    public TreeView(Box content, bool tall, Action<Strength> select)
    {
        this.content = content;
        var nodeHeight = NodeHeight(tall);
        var top = 0f;
        foreach (var branch in Enum.GetValues<MetaUpgradeBranch>())
        {
            var heading = content.Group($"{branch} heading").Row(top, HeadingHeight, 6, 6);
            Headings[branch] = heading;
            heading.Label("Text", branch.ToString(), TextRole.Caption, 25, alignment: TextAlignment.Centre).OneLine(.7f * 25);
            var places = Places.Where(place => MetaUpgradeTree.Of(place.Strength).Branch == branch).ToArray();
            // The lines are made first, so that they lie under the nodes that they join.
            foreach (var (strength, column, _) in places)
            {
                if (MetaUpgradeTree.Of(strength).Parent is not { } parent) continue;
                var from = places.First(place => place.Strength == parent).Column;
                paths[strength] = AddPath(Middle(from), Middle(column), top + HeadingHeight + nodeHeight);
            }
            foreach (var (strength, column, row) in places)
            {
                var view = nodes[strength] = new(content, strength, tall, select);
                view.Box.At(Middle(column) - NodeView.Width / 2, top + HeadingHeight + row * (nodeHeight + RowGap), NodeView.Width, nodeHeight);
                if (paths.TryGetValue(strength, out var path)) view.IncomingPath.AddRange(path);
            }
            top += HeadingHeight + (places.Max(static place => place.Row) + 1) * (nodeHeight + RowGap) - RowGap + BranchGap;
        }
    }

    public Dictionary<MetaUpgradeBranch, Box> Headings { get; } = [];

    /// <summary>
    /// Returns the height of the whole tree. Its three branches have five rows together, since two have a second one: change this along with
    /// <see cref="Places"/>.
    /// </summary>
    public static float Height(bool tall) => 3 * HeadingHeight + 5 * NodeHeight(tall) + 2 * RowGap + 2 * BranchGap;

    public Box BoxOf(Strength strength) => nodes[strength].Box;

    public void Render(PlayerRecord progress, Strength selected)
    {
        foreach (var (strength, node) in nodes) node.Render(progress, strength == selected);
    }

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
