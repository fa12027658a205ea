/*
 * Supplies a constant sample in the text format that TerrainMapText.TryParse reads, with roads but
 * no village or camp.
 */
namespace Domain.World.Tiles;

/// <summary>A map for authors to start from: a mountain with a crossroads on top.</summary>
public static class TerrainExample
{
    /// <summary>
    /// The first line is the northernmost row, z = 14, so the single 4R lands at x = 7, z = 7. Keep
    /// 15 tokens in each row, because the parser fills a shorter one with 0X at its eastern end.
    /// </summary>
    public const string Map =
        """
        0X 0X 0X 0X 0X 0X 0X 0R 0X 0X 0X 0X 0X 0X 0X
        0X 0X 0X 0X 0X 0X 1R 1R 1R 0X 0X 0X 0X 0X 0X
        0X 0X 0X 1X 1X 1X 1X 1R 1X 1X 1X 1X 0X 0X 0X
        0X 0X 1X 1X 1X 2R 2R 2R 2R 2R 1X 1X 1X 0X 0X
        0X 1X 1X 1X 2X 2X 2X 2R 2X 2X 2X 1X 1X 1X 0X
        0X 1X 1X 2X 2X 2X 3R 3R 3R 2X 2X 2X 1X 1X 0X
        0X 1X 2X 2X 2X 3X 3X 3R 3X 3X 2X 2X 2X 1X 0X
        0X 1X 2X 2X 3X 3R 3R 4R 3R 3R 3X 2X 2X 1X 0X
        0X 1X 2X 2X 2X 3X 3X 3R 3X 3X 2X 2X 2X 1X 0X
        0X 1X 1X 2X 2X 2X 3R 3R 3R 2X 2X 2X 1X 1X 0X
        0X 1X 1X 1X 2X 2X 2X 2R 2X 2X 2X 1X 1X 1X 0X
        0X 0X 1X 1X 1X 2R 2R 2R 2R 2R 1X 1X 1X 0X 0X
        0X 0X 0X 1X 1X 1X 1X 1R 1X 1X 1X 1X 0X 0X 0X
        0X 0X 0X 0X 0X 0X 1R 1R 1R 0X 0X 0X 0X 0X 0X
        0X 0X 0X 0X 0X 0X 0X 0R 0X 0X 0X 0X 0X 0X 0X
        """;
}
