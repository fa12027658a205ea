namespace Roguelike.World;

/// <summary>
/// A soft dark spot under every walker, since a body on the ground keeps the light of the sky from it. Without the spots, bodies seem
/// to float in large shadows and on snow.
/// </summary>
public sealed class FootShadows : BatchRenderer
{
    /// <summary>Metres above the ground at which the spots lie, so that uneven turf doesn't cover them.</summary>
    private const float Height = .045f;

    /// <summary>Metres from the place that is looked at within which walkers have a spot.</summary>
    private const float Reach = 34;

    private static readonly Colour Shade = new(.4f, .43f, .52f, .95f);

    private readonly List<(Vector3 At, float Radius)> spots = new(64);

    public override Bounds Bounds
    {
        get
        {
            var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
            foreach (var (at, radius) in spots)
                (low, high) = (Vector3.Min(low, at - new Vector3(radius, 0, radius)), Vector3.Max(high, at + new Vector3(radius, 0, radius)));
            return spots.Count == 0 ? default : new(low, high);
        }
    }

    /// <summary>Places the spots under all walkers. A body that leaps or is thrown has a wider one.</summary>
    /// <param name="focus">The place that is looked at.</param>
    public void Gather(List<CharacterBody> walkers, Vector3 focus)
    {
        spots.Clear();
        foreach (var walker in walkers)
        {
            if (walker == null || !walker.IsActiveAndEnabled) continue;
            var at = walker.Transform.Position;
            if (at.Y is > -1 and < 1.2f && Vector3.DistanceSquared(at, focus) < Reach * Reach)
                spots.Add((at with { Y = Height }, walker.Radius * walker.Transform.Scale.X * 1.25f + .12f + .4f * MathF.Max(at.Y, 0)));
        }
    }

    protected override void OnCreate() => Material = new(Shader.Find("Particles/Multiply")) { Texture = Spot() };

    protected override void Fill(Camera view, BatchBuffer corners)
    {
        if (spots.Count == 0) return;
        var vertices = corners.Quads(spots.Count);
        for (var i = 0; i < spots.Count; i++)
        {
            var (at, radius) = spots[i];
            for (var corner = 0; corner < 4; corner++)
            {
                Vector2 uv = new(corner is 1 or 2 ? 1 : 0, corner > 1 ? 1 : 0);
                var offset = (uv * 2 - Vector2.One) * radius;
                vertices[i * 4 + corner] = new(at + new Vector3(offset.X, 0, offset.Y), Shade, new(uv, 0, 0));
            }
        }
    }

    /// <summary>Returns a disc that fades to its rim.</summary>
    private static Texture Spot()
    {
        const int size = 32;
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            Vector2 offset = new Vector2(i % size + .5f, i / size + .5f) * (2f / size) - Vector2.One;
            pixels.AsSpan(i * 4, 3).Fill(255);
            pixels[i * 4 + 3] = (byte)(255 * Smooth.Ease(Math.Clamp(1.1f - offset.Length() * 1.1f, 0, 1)));
        }
        return new(size, size, pixels, name: "FootShade") { Repeats = false, Mipmaps = false };
    }
}
