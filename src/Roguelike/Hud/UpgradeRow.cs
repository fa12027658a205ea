namespace Roguelike.Hud;

/// <summary>One line of upgrades: what it does, how far it has come, and the plate that buys the next level.</summary>
internal sealed class UpgradeRow
{
    public required Image Plate { get; init; }

    public required Label Name { get; init; }

    public required Label Value { get; init; }

    /// <summary>A gem for every level, or a bar where there are too many.</summary>
    public required Image[] Marks { get; init; }

    public required Image Track { get; init; }

    public required Image Progress { get; init; }

    public required Image Buy { get; init; }

    public required Label Cost { get; init; }

    public required Image CostGem { get; init; }

    /// <summary>Only on deeds.</summary>
    public DifficultyEmblem? Emblem { get; set; }

    public Button BuyButton { get; set; } = null!;

    public string Id { get; set; } = "";
}
