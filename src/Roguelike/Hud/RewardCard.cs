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

    public Box Root => Plate.Box;
}
