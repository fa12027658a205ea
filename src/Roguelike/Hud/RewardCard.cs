namespace Roguelike.Hud;

/// <summary>One card of an offer.</summary>
internal sealed class RewardCard
{
    public required Image Plate { get; init; }

    /// <summary>The room for the texts, and the texts themselves, stacked in its middle.</summary>
    public required Box Field { get; init; }

    public required Box Block { get; init; }

    public required Image Glow { get; init; }

    public required Image Ribbon { get; init; }

    public required Box Divider { get; init; }

    public required Label Rarity { get; init; }

    public required Label Title { get; init; }

    public required Label Description { get; init; }

    public required Label Cost { get; init; }

    /// <summary>The key that takes it, and the button of a pad that does so now; none on glass.</summary>
    public Image? Key { get; init; }

    public Label? Button { get; init; }

    public Box Root => Plate.Box;
}
