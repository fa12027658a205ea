namespace Roguelike.Hud;

/// <summary>A shield of a tier's metal with a chevron for every tier.</summary>
public sealed class DifficultyEmblem : Graphic
{
    private static readonly Colour Dark = new(.09f, .1f, .12f);
    private static readonly Vector2[] Outline = [new(-.45f, .45f), new(.45f, .45f), new(.4f, -.12f), new(0, -.48f), new(-.4f, -.12f)];

    private int tier = 1;

    public void SetTier(int shown, Colour metal)
    {
        (tier, Colour) = (shown, metal);
        Touch();
    }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size)
    {
        const int shield = 3 * 5;
        Span<(Vector2, Colour)> points = stackalloc (Vector2, Colour)[2 * shield + 6 * Math.Max(tier, 0)];
        for (var i = 0; i < Outline.Length; i++)
        {
            Vector2 from = Outline[i] * size, to = Outline[(i + 1) % Outline.Length] * size;
            ReadOnlySpan<(Vector2, Colour)> rim = [(default, Dark), (from, Dark), (to, Dark)];
            ReadOnlySpan<(Vector2, Colour)> face = [(default, Colour), (from * .86f, Colour), (to * .86f, Colour)];
            rim.CopyTo(points[(3 * i)..]);
            face.CopyTo(points[(shield + 3 * i)..]);
        }
        for (var i = 0; i < tier; i++)
        {
            var height = .28f - .14f * i;
            Vector2 deep = new(0, (height - .1f) * size.Y), shallow = new(0, (height - .045f) * size.Y);
            ReadOnlySpan<(Vector2, Colour)> chevron =
            [
                (new(-.23f * size.X, height * size.Y), Dark), (deep, Dark), (shallow, Dark),
                (new(.23f * size.X, height * size.Y), Dark), (shallow, Dark), (deep, Dark),
            ];
            chevron.CopyTo(points[(2 * shield + 6 * i)..]);
        }
        pen.Triangles(points, Material ?? PictureMaterial);
    }
}
