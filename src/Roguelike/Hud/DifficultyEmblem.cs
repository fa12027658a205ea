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
        List<(Vector2, Colour)> points = [];
        foreach (var (scale, colour) in (ReadOnlySpan<(float, Colour)>)[(1, Dark), (.86f, Colour)])
            for (var i = 0; i < Outline.Length; i++)
                points.AddRange([(default, colour), (Outline[i] * size * scale, colour), (Outline[(i + 1) % Outline.Length] * size * scale, colour)]);
        for (var i = 0; i < tier; i++)
        {
            var height = .28f - .14f * i;
            Vector2 deep = new(0, (height - .1f) * size.Y), shallow = new(0, (height - .045f) * size.Y);
            points.AddRange([(new(-.23f * size.X, height * size.Y), Dark), (deep, Dark), (shallow, Dark)]);
            points.AddRange([(new(.23f * size.X, height * size.Y), Dark), (shallow, Dark), (deep, Dark)]);
        }
        pen.Triangles(points.ToArray(), Material ?? PictureMaterial);
    }
}
