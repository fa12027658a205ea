using Content.Effects;
using Engine.Text;

namespace Roguelike.Feel;

/// <summary>A line of text in the world, centred on its object.</summary>
public sealed class PopupText : BatchRenderer
{
    /// <summary>Metres of an em at character size 1.</summary>
    private const float Em = 5.12f;

    private static Material? shared;

    private readonly TextLayout layout = new();
    private string text = "";

    public string Text
    {
        get => text;
        set
        {
            text = value;
            TextStyle style = new(PopupFont.Font, 1) { Alignment = TextAlignment.Centre, Wraps = false, Tags = false };
            layout.Lay(text, style, default);
            Material ??= shared ??= new(Shader.Find("Particles/Lettering")) { Texture = PopupFont.Font.Sheet };
        }
    }

    public Colour Colour { get; set; } = Colour.White;

    public float CharacterSize { get; set; } = 1;

    /// <summary>Width and height of the line in local metres.</summary>
    public Vector2 Size => layout.Size * (CharacterSize * Em);

    public override Bounds Bounds
    {
        get
        {
            var halfSize = new Vector3(Size / 2, 0);
            return new Bounds(-halfSize, halfSize).Transformed(Transform.ToWorld);
        }
    }

    protected override void Fill(Camera view, BatchBuffer corners)
    {
        if (Colour.A <= 0) return;
        var toWorld = Matrix4x4.CreateScale(CharacterSize * Em) * Transform.ToWorld;
        var letters = layout.Glyphs;
        var vertices = corners.Quads(letters.Length);
        for (var i = 0; i < letters.Length; i++)
        {
            ref readonly var letter = ref letters[i];
            Vector4 start = new(letter.X, letter.Baseline, letter.X, letter.Baseline);
            var (letterBox, textureCell) = (start + letter.Glyph.Box * letter.Size, letter.Glyph.Cell);
            vertices[4 * i] = new(At(letterBox.X, letterBox.Y), Colour, new(textureCell.X, textureCell.Y, 0, 0));
            vertices[4 * i + 1] = new(At(letterBox.X, letterBox.W), Colour, new(textureCell.X, textureCell.W, 0, 0));
            vertices[4 * i + 2] = new(At(letterBox.Z, letterBox.W), Colour, new(textureCell.Z, textureCell.W, 0, 0));
            vertices[4 * i + 3] = new(At(letterBox.Z, letterBox.Y), Colour, new(textureCell.Z, textureCell.Y, 0, 0));
        }

        Vector3 At(float x, float y) => Vector3.Transform(new(x, y, 0), toWorld);
    }
}
