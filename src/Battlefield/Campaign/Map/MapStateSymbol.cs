namespace Battlefield.Campaign;

/// <summary>Draws a padlock for a locked village, or an open arch.</summary>
public sealed class MapStateSymbol : Graphic
{
    private const int Steps = 12;
    private const float StrokeWidth = .14f;

    private static readonly Colour Keyhole = new(.25f, .23f, .2f);

    private readonly (Vector2 At, Colour Colour)[] corners = new (Vector2, Colour)[(Steps + 2) * 4];
    private readonly int[] triangles = new int[(Steps + 2) * 6];
    private bool locked;

    public void Configure(bool isLocked)
    {
        (locked, TakesPointers) = (isLocked, false);
        MarkChanged();
    }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size)
    {
        var (outer, height) = locked ? (.28f, .6f) : (.42f, .52f);
        for (var i = 0; i < Steps; i++)
            Quad(i, Rim(i, outer), Rim(i + 1, outer), Rim(i + 1, outer - StrokeWidth), Rim(i, outer - StrokeWidth), Colour);
        if (locked)
        {
            Block(Steps, new(.14f, .04f), new(.86f, .61f), Colour);
            Block(Steps + 1, new(.44f, .18f), new(.56f, .42f), Keyhole);
        }
        else
        {
            Block(Steps, new(.08f, .02f), new(.22f, .53f), Colour);
            Block(Steps + 1, new(.78f, .02f), new(.92f, .53f), Colour);
        }
        pen.Shape(corners, triangles, Material ?? DefaultMaterial);

        Vector2 Rim(int step, float radius)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * step / Steps);
            return new(.5f + radius * cos, height + radius * sin);
        }

        void Block(int quad, Vector2 from, Vector2 to, Colour colour) =>
            Quad(quad, from, new(from.X, to.Y), to, new(to.X, from.Y), colour);

        void Quad(int quad, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Colour colour)
        {
            var first = quad * 4;
            (corners[first], corners[first + 1]) = ((low + size * a, colour), (low + size * b, colour));
            (corners[first + 2], corners[first + 3]) = ((low + size * c, colour), (low + size * d, colour));
            ReadOnlySpan<int> order = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < order.Length; i++) triangles[quad * 6 + i] = first + order[i];
        }
    }
}
