using Battlefield.Economy;
using Content.InterfaceArt.Pieces;
using Domain.Economy.Upgrades;

namespace Battlefield.Campaign;

/// <summary>One upgrade in the tree: its icon, its level and the price of the next level.</summary>
public sealed class NodeView
{
    public const float Width = 324;

    public static readonly Colour OpenPath = new(.25f, .36f, .12f);

    private readonly Upgrade upgrade;
    private readonly Button button;
    private readonly Image icon;
    private readonly Label name, level, status;

    /// <param name="tall">Whether the node is made for a phone, with larger letters and two lines for the name.</param>
    public NodeView(Box tree, Strength strength, bool tall, Action<Strength> select)
    {
        upgrade = new(strength);
        button = tree.Button(upgrade.Node.Key, upgrade.Node.Key, PlateKind.Card, 22, scale: 1.5f);
        button.Clicked += () => select(strength);
        var box = button.Get<Box>()!;
        button.Owner.GetInChildren<Label>()!.Owner.SetActive(false);
        icon = box.Image("Icon", StoneBronzeUiTheme.Skin.Sprite($"buffIcons/{upgrade.Icon}"));
        icon.Box.Place(new(0, .5f), new(.5f), new(tall ? 52 : 56, 0), new(tall ? 70 : 72));
        name = tall ? Line("Name", 28, TextRole.Emphasis, 14, 74) : Line("Name", 25, TextRole.Emphasis, 22, 34);
        level = tall ? Line("Level", 22, TextRole.Small, 90, 28) : Line("Level", 19.5f, TextRole.Small, 53, 27);
        status = tall ? Line("Status", 25, TextRole.Emphasis, 119, 36) : Line("Status", 20, TextRole.Emphasis, 79, 28);
        LocalizedText.Set(name, upgrade.Stat.Name);

        Label Line(string part, float size, TextRole role, float top, float height)
        {
            var label = box.Label(part, "", role, size, alignment: TextAlignment.Left).BestFit(.7f * size);
            label.Style = label.Style with { Wraps = tall && part == "Name" };
            label.Box.Row(top, height, tall ? 98 : 104, 14);
            return label;
        }
    }

    public Box Box => button.Get<Box>()!;

    /// <summary>Pieces of the line that leads here from the upgrade that unlocks this one.</summary>
    public List<Image> IncomingPath { get; } = [];

    public void Render(PlayerRecord progress, bool selected)
    {
        var unlocked = progress.IsUpgradeUnlocked(upgrade.Strength);
        button.Dress(selected ? PlateKind.SelectedCard : unlocked ? PlateKind.Card : PlateKind.MutedCard, 1.5f);
        icon.Colour = unlocked ? Colour.White : new(.62f, .6f, .57f, .55f);
        LocalizedText.Set(level, $"LEVEL {upgrade.Stat.Level} / {upgrade.Stat.MaxLevel}");
        LocalizedText.Set(status, upgrade.IsMastered ? "MASTERED" : !unlocked ? $"LOCKED / LV {upgrade.Node.RequiredParentLevel}"
            : progress.GetUpgradePayment(upgrade.Strength) == UpgradePayment.Unavailable ? $"NEED {upgrade.Stat.GetUpgradeCost()} META"
                : $"{upgrade.Stat.GetUpgradeCost()} META");
        var ink = unlocked ? StoneBronzeUiTheme.Ink : Colour.Mix(StoneBronzeUiTheme.Ink, StoneBronzeUiTheme.MutedInk, .6f);
        name.Colour = selected ? StoneBronzeUiTheme.ActionLight : ink;
        level.Colour = status.Colour = selected ? StoneBronzeUiTheme.Chalk : ink;
        foreach (var piece in IncomingPath) piece.Colour = unlocked ? OpenPath : StoneBronzeUiTheme.MutedInk;
    }
}
