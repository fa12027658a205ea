namespace Battlefield.Campaign;

/// <summary>A dark gradient that deepens towards one side, so that text over a landscape is easy to read.</summary>
public sealed class TextBackdrop : Graphic
{
    /// <summary>Number of bands. Colours change evenly within a band, so it takes several to follow the eased gradient.</summary>
    private const int Bands = 12;

    private readonly (Vector2 At, Colour Colour)[] corners = new (Vector2, Colour)[(Bands + 1) * 2];

    /// <summary>Two triangles for each band, between its two corners and those of the next one.</summary>
    private readonly int[] triangles = [.. Enumerable.Range(0, Bands)
        .SelectMany(static band => new[] { band * 2, band * 2 + 1, band * 2 + 3, band * 2, band * 2 + 3, band * 2 + 2 })];

    /// <summary>Direction from the gradient's middle to its darkest side: a unit vector along one of the axes.</summary>
    public Vector2 Towards { get; set; } = new(0, -1);

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size)
    {
        for (var band = 0; band <= Bands; band++)
        {
            var share = (float)band / Bands;
            var colour = Colour.Faded(Smooth.Ease(Towards.X + Towards.Y > 0 ? share : 1 - share));
            // The corners' order winds the triangles alike for both axes.
            var (first, second) = Towards.X != 0 ? (new Vector2(share, 0), new Vector2(share, 1))
                : (new Vector2(1, share), new Vector2(0, share));
            (corners[band * 2], corners[band * 2 + 1]) = ((low + size * first, colour), (low + size * second, colour));
        }
        pen.Shape(corners, triangles, Material ?? DefaultMaterial);
    }
}
