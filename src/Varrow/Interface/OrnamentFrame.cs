using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Keeps the ornamental bands of a panel as long as its edges.</summary>
public sealed class OrnamentFrame : Component
{
    private readonly List<(Band Strip, bool Vertical)> strips = [];
    private Vector2 fittedFor;

    /// <summary>Length that the corners take at both ends of a band, and length of the piece that the band repeats.</summary>
    private float corner, unit = 1;

    public void Init(float cornerSize, float repeatLength) => (corner, unit) = (cornerSize, repeatLength);

    public void Add(Band strip, bool vertical) => strips.Add((strip, vertical));

    /// <summary>Fits each band to a whole number of repeats and a half, so that both ends look alike.</summary>
    public void Refit()
    {
        var size = Get<Box>()!.Size;
        fittedFor = size;
        foreach (var (strip, vertical) in strips)
        {
            var length = (vertical ? size.Y : size.X) - 2 * corner;
            var count = MathF.Max(1, MathF.Round(length / unit - .5f));
            strip.Enabled = length >= unit;
            strip.Box.ExtraSize = strip.Box.ExtraSize with { X = MathF.Max(length, 0) };
            strip.Uv = new(.25f, 0, count + .75f, 1);
        }
    }

    protected override void OnLateUpdate()
    {
        if (strips.Count > 0 && fittedFor != Get<Box>()!.Size) Refit();
    }
}
