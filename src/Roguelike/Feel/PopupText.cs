using Content.Effects;

namespace Roguelike.Feel;

/// <summary>A line of letters in the world, centred on its object.</summary>
public sealed class PopupText : BatchRenderer
{
    /// <summary>How many metres a letter's pixel is at character size 1.</summary>
    private const float Metres = .1f;

    private static Material? shared;
    private string text = "";
    private float width;

    public string Text
    {
        get => text;
        set
        {
            text = value;
            width = 0;
            foreach (var letter in text) width += PopupLetters.Of(letter).Advance;
        }
    }

    public Colour Colour { get; set; } = Colour.White;

    public float CharacterSize { get; set; } = 1;

    public override Bounds Bounds
    {
        get
        {
            var half = new Vector3(width, PopupLetters.Height, 0) * (CharacterSize * Metres / 2);
            return new Bounds(-half, half).Moved(Transform.ToWorld);
        }
    }

    protected override void OnCreate() =>
        Material = shared ??= new(Shader.Find("Particles/Lettering")) { Texture = PopupLetters.Sheet };

    protected override void Fill(Camera view, BatchBuffer corners)
    {
        if (Colour.A <= 0) return;
        var place = Transform.ToWorld;
        var pixel = CharacterSize * Metres;
        var half = PopupLetters.Letter.Size * pixel / 2;
        var room = corners.Quads(text.Length);
        var left = -width / 2;
        for (var i = 0; i < text.Length; i++)
        {
            var letter = PopupLetters.Of(text[i]);
            var middle = (left + letter.Advance / 2) * pixel;
            left += letter.Advance;
            room[4 * i] = new(At(middle - half, -half), Colour, new(letter.Low.X, letter.Low.Y, 0, 0));
            room[4 * i + 1] = new(At(middle - half, half), Colour, new(letter.Low.X, letter.High.Y, 0, 0));
            room[4 * i + 2] = new(At(middle + half, half), Colour, new(letter.High.X, letter.High.Y, 0, 0));
            room[4 * i + 3] = new(At(middle + half, -half), Colour, new(letter.High.X, letter.Low.Y, 0, 0));
        }

        Vector3 At(float x, float y) => Vector3.Transform(new(x, y, 0), place);
    }
}
