using System.Numerics;
using Content.InterfaceArt.Carving;
using Content.InterfaceArt.Lettering;
using Content.Places;
using Content.Shaping;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Text;
using SkiaSharp;

namespace Content.Puzzle;

/// <summary>
/// Flat stones of the tile puzzle. Every number has a rock of its own, and its digits stand upright for a player who sits at a corner
/// of the board.
/// </summary>
public static class NumberStone
{
    /// <summary>Width and height of a stone, where the cells of the board are 1 wide.</summary>
    public const float Side = .92f, Height = .3f;

    /// <summary>Units along each edge of the picture on a stone. All its measures are in this unit.</summary>
    private const float Page = 100;

    /// <summary>Pixels for each unit of the picture.</summary>
    private const float Density = 3.84f;

    /// <summary>Width of a digit's main strokes, and how far their ends widen to both sides, in ems.</summary>
    private const float Stem = .118f, Flare = .032f;

    /// <summary>Height of a digit, in ems.</summary>
    private const float Capital = .714f;

    /// <summary>Rock and colour of the digits for each number, from limestone over fired clay to bronze. Reaching 2048 wins.</summary>
    private static readonly (int Number, PieceMaterial Rock, PieceMaterial Sign)[] Rocks =
    [
        (2, PieceMaterial.Of(0xE9E0CC), PieceMaterial.Ink), (4, PieceMaterial.Of(0xD8C294), PieceMaterial.Ink),
        (8, PieceMaterial.Of(0xC79B54), PieceMaterial.Ink), (16, PieceMaterial.Of(0xA8673C), PieceMaterial.Chalk),
        (32, PieceMaterial.Of(0x8A4436), PieceMaterial.Chalk), (64, PieceMaterial.Of(0x63303F), PieceMaterial.Chalk),
        (128, PieceMaterial.Of(0x7C8B58), PieceMaterial.Chalk), (256, PieceMaterial.Of(0x4C6746), PieceMaterial.Chalk),
        (512, PieceMaterial.Of(0x3F8C86), PieceMaterial.Chalk), (1024, PieceMaterial.Of(0x24505F), PieceMaterial.Of(0xF0C766)),
        (2048, PieceMaterial.Of(0xDDAE52, .5f), PieceMaterial.Ink), (4096, PieceMaterial.Of(0x302A22), PieceMaterial.Of(0xF0C766)),
    ];

    private static readonly Lazy<Dictionary<int, Material>> Materials = new(Paint);

    public static Mesh Mesh { get; } = Carve();

    /// <summary>Returns the material for a number's stone, or null if there is no stone for it.</summary>
    public static Material? Of(int number) => Materials.Value.GetValueOrDefault(number);

    private static Mesh Carve()
    {
        Shape shape = new();
        shape.Block(
            Matrix4x4.Identity, new(-Side / 2, 0, -Side / 2), new(Side / 2, Height, Side / 2), Vector3.One, bevel: .045f, taper: .012f,
            foot: .72f);
        var mesh = shape.ToMesh("Number stone");
        mesh.Uv0 = [.. mesh.Positions.Select(static at => new Vector4(.5f - at.X / Side, .5f - at.Z / Side, 0, 0))];
        return mesh;
    }

    private static Dictionary<int, Material> Paint()
    {
        Typeface face = new(Path.Combine(AppContext.BaseDirectory, "Fonts", "OpenSans-SemiBold.ttf"));
        // The typeface can draw for only one thread at a time.
        var signs = Array.ConvertAll(Rocks, rock => Sign($"{rock.Number}", face));
        var faces = new Texture[Rocks.Length];
        AllCores.For(0, Rocks.Length, i => faces[i] = Face(signs[i], Rocks[i].Rock, Rocks[i].Sign, i).ToTexture($"Number stone {Rocks[i].Number}"));
        return Rocks.Select((rock, i) => new Material(SharedMaterials.Masonry) { Name = $"Number stone {rock.Number}", Texture = faces[i] })
            .Zip(Rocks).ToDictionary(static made => made.Second.Number, static made => made.First);
    }

    private static Picture Face(SKPath sign, PieceMaterial rock, PieceMaterial ink, int seed)
    {
        var line = Shapes.Clipped(left: 11, top: 11, Page - 11, Page - 11, corner: 7).Line(1.5f);
        return new Relief(Page, Page, Density)
            .Body(Shapes.Box(left: -9, top: -9, Page + 9, Page + 9), Bevel.Flush, rock)
            .Weather((at, height, colour) => Grain(at + new Vector2(seed * 130, 0), height, colour))
            .Carve(line, new(Width: 1.1f, Rise: -1.2f))
            .Cover(sign, new(1.6f, -2.2f), grow: 1.5f).Inlay(sign, new(1.5f, 1.1f), ink)
            .Light(.7f);
    }

    private static (float, Vector3) Grain(Vector2 at, float height, Vector3 colour)
    {
        float broad = Noise.Layered(at.X / 26, at.Y / 26, 3) * 2 - 1, fine = Noise.Layered(at.X / 3, at.Y / 3 + 40, 2) * 2 - 1,
            pits = Math.Clamp(Noise.Layered(at.X / 5 + 9, at.Y / 5, 1) * 4 - 3.1f, 0, 1);
        // The sides repeat the colours of the rim, so the grain fades out towards it: on the sides it would become stripes.
        var (x, y) = (MathF.Abs(at.X % 130 - Page / 2), MathF.Abs(at.Y - Page / 2));
        var inside = Smooth.Step(Page / 2, Page / 2 - 7, MathF.Max(x, y));
        return (height + inside * (.5f * broad + .25f * fine - .6f * pits), colour * (1 + inside * (.09f * broad + .05f * fine - .1f * pits)));
    }

    /// <summary>
    /// Returns the number's outline in the middle of the page, turned so that it runs from the upper left to the lower right corner.
    /// </summary>
    private static SKPath Sign(string number, Typeface face)
    {
        List<SKPath> digits = [];
        var width = 0f;
        foreach (var digit in number)
        {
            digits.Add(Chisel.Open(face.Shape(digit), Stem, Flare).Moved(width, 0));
            width += face.Advance(digit);
        }
        // Longer numbers are drawn smaller, so that they end before the corners.
        var size = MathF.Min(72, 108 / (width + Capital));
        return Shapes.Beside(digits).Moved(-width / 2, Capital / 2).Moved(Page / 2, Page / 2, size, turn: 45);
    }
}
