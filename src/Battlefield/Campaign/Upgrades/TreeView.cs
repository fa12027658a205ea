using Battlefield.Economy;
using Domain.Economy.Upgrades;
using static Domain.Economy.Upgrades.Strength;

namespace Battlefield.Campaign;

/// <summary>The tree of all upgrades in its three branches. Lines lead from each upgrade to those that it unlocks.</summary>
public sealed class TreeView
{
    private const float Heading = 58, Between = 40, Apart = 14, Column = 336;

    /// <summary>Column of each upgrade, and its row within the branch.</summary>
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
        var node = NodeHeight(tall);
        var top = 0f;
        foreach (var branch in Enum.GetValues<MetaUpgradeBranch>())
        {
            var heading = content.Group($"{branch} heading").Row(top, Heading, 6, 6);
            Headings[branch] = heading;
            heading.Label("Text", branch.ToString(), TextRole.Caption, 25, alignment: TextAlignment.Centre).OneLine(.7f * 25);
            var places = Places.Where(place => MetaUpgradeTree.Of(place.Strength).Branch == branch).ToArray();
            // The lines are made first, so that they lie under the nodes that they join.
            foreach (var (strength, column, row) in places)
            {
                if (MetaUpgradeTree.Of(strength).Parent is not { } parent) continue;
                var from = places.First(place => place.Strength == parent).Column;
                paths[strength] = Path(Middle(from), Middle(column), top + Heading + node);
            }
            foreach (var (strength, column, row) in places)
            {
                var view = nodes[strength] = new(content, strength, tall, select);
                view.Box.At(Middle(column) - NodeView.Width / 2, top + Heading + row * (node + Between), NodeView.Width, node);
                if (paths.TryGetValue(strength, out var path)) view.IncomingPath.AddRange(path);
            }
            top += Heading + (places.Max(static place => place.Row) + 1) * (node + Between) - Between + Apart;
        }
    }

    public Dictionary<MetaUpgradeBranch, Box> Headings { get; } = [];

    public static float Height(bool tall) => 3 * Heading + 5 * NodeHeight(tall) + 2 * Between + 2 * Apart;

    public void Render(PlayerRecord progress, Strength selected)
    {
        foreach (var (strength, node) in nodes) node.Render(progress, strength == selected);
    }

    private static float NodeHeight(bool tall) => tall ? 168 : 128;

    private static float Middle(float column) => column * Column + Column / 2;

    private List<Image> Path(float from, float to, float top)
    {
        const float wide = 7;
        List<Image> pieces = [];
        Piece(from, top - 6, wide, Between / 2 + 6 + wide / 2);
        if (from != to) Piece((from + to) / 2, top + Between / 2 - wide / 2, MathF.Abs(to - from) + wide, wide);
        Piece(to, top + Between / 2 - wide / 2, wide, Between / 2 + 6 + wide / 2);
        return pieces;

        void Piece(float middle, float high, float width, float height)
        {
            var piece = content.Image("Path", null, StoneBronzeUiTheme.MutedInk);
            piece.Box.At(middle - width / 2, high, width, height);
            pieces.Add(piece);
        }
    }
}
