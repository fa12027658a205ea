using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>
/// Plates that every panel and button is cut from. They hold only what may be stretched: rims, lines, an even face. The surface
/// material adds the grain of the stone, at the same size on every plate.
/// </summary>
public static class PlatePictures
{
    /// <summary>Margin around a plate, on which its shadow falls.</summary>
    private const float Margin = 4;

    private enum Corner { Clipped, Round, Stepped }

    /// <summary>Line or field that follows the plate's outline inside it.</summary>
    /// <param name="Width">Width of the line; 0 fills everything inside.</param>
    private readonly record struct InnerLine(
        float Inset, float Width, Bevel Bevel, PieceMaterial? Material = null, Corner Corner = Corner.Clipped, float Cut = 4);

    /// <summary>How a plate is made.</summary>
    /// <param name="Size">Length of its sides, with the margin.</param>
    /// <param name="Border">Width of the edges that keep their size when it is stretched.</param>
    /// <param name="Cut">Size of its corners.</param>
    private sealed record Plan(float Size, float Border, PieceMaterial Face, Bevel Rim, Corner Corner, float Cut, params InnerLine[] InnerLines);

    private static readonly Bevel Groove = new(Width: 1, Rise: -1.1f), Thread = new(.8f, .7f), Sunk = new(3, -2.6f, .3f);

    private static readonly Dictionary<PlateKind, Plan> Plans = new()
    {
        [PlateKind.Panel] = new(Size: 120, Border: 40, PieceMaterial.Limestone, Rim: new(5, 4, .5f), Corner.Clipped, Cut: 6,
            new InnerLine(Inset: 9.5f, Width: 1.8f, Groove)),
        [PlateKind.TreePanel] = new(120, 40, PieceMaterial.PaleStone, new(5, 4, .5f), Corner.Clipped, 6, new InnerLine(9.5f, 1.8f, Groove),
            new InnerLine(14, 2, Thread, PieceMaterial.Moss)),
        [PlateKind.Dock] = new(120, 40, PieceMaterial.Limestone, new(6, 5, .5f), Corner.Clipped, 10,
            new InnerLine(12, 3, Thread, PieceMaterial.Bronze, Cut: 8)),
        [PlateKind.ModalPanel] = new(208, 88, PieceMaterial.DeepLimestone, new(9, 7, .55f), Corner.Clipped, 11,
            new InnerLine(23, 3, new(1.5f, -2), null, Corner.Stepped, 16)),
        [PlateKind.Card] = new(112, 36, PieceMaterial.Of(0xE9E1CE), new(4, 3, .5f), Corner.Clipped, 5,
            new InnerLine(9, 2.2f, Thread, PieceMaterial.Bronze, Cut: 5)),
        [PlateKind.MutedCard] = new(112, 36, PieceMaterial.PaleStone, new(3, 1.6f, .5f), Corner.Clipped, 5, new InnerLine(11, 1.6f, Groove)),
        [PlateKind.Disabled] = new(112, 36, PieceMaterial.GreyStone, new(3, 1.6f, .5f), Corner.Clipped, 5),
        [PlateKind.SelectedCard] = new(112, 36, PieceMaterial.Umber, new(4, 3, .5f), Corner.Clipped, 5,
            new InnerLine(9, 3, new(1.2f, 1.2f), PieceMaterial.Bronze, Cut: 5), new InnerLine(15, 1.4f, Groove)),
        [PlateKind.Primary] = new(120, 40, PieceMaterial.Bronze, new(5, 4, .8f), Corner.Clipped, 8,
            new InnerLine(12, 0, Sunk, PieceMaterial.DeepMoss, Corner.Stepped, 6),
            new InnerLine(17.5f, 1.4f, Thread, PieceMaterial.Bronze, Corner.Stepped, 6)),
        [PlateKind.Selection] = new(120, 40, PieceMaterial.Bronze, new(4, 3, .8f), Corner.Clipped, 8,
            new InnerLine(10, 0, Sunk, PieceMaterial.Slate, Corner.Clipped, 6)),
        [PlateKind.Ability] = new(120, 40, PieceMaterial.Slate, new(5, 4, .6f), Corner.Round, 14,
            new InnerLine(11, 2.4f, Thread, PieceMaterial.Bronze, Corner.Round, 9)),
        [PlateKind.Counter] = new(112, 42, PieceMaterial.Bronze, new(4, 3, .9f), Corner.Round, 34,
            new InnerLine(11, 0, new(3, -2, .4f), PieceMaterial.Chalk, Corner.Round, 28)),
        [PlateKind.Input] = new(112, 36, PieceMaterial.Of(0xCBBEA4), new(3, 1.5f, .8f), Corner.Round, 12,
            new InnerLine(10, 0, new(7, -7, .2f), PieceMaterial.Of(0xB9AC92), Corner.Round, 9)),
        [PlateKind.Bronze] = new(128, 42, PieceMaterial.DarkBronze, new(15, 13, .9f), Corner.Round, 26,
            new InnerLine(20, 0, new(9, -3.5f, .5f), null, Corner.Round, 18)),
    };

    public static Picture Make(PlateKind surface, float density)
    {
        if (surface == PlateKind.Note)
            return Ribbon(density);
        Plan plan = Plans[surface];
        Relief relief = new Relief(plan.Size, plan.Size, density).Body(Frame(plan.Size, Margin, plan.Corner, plan.Cut), plan.Rim, plan.Face);
        foreach (var line in plan.InnerLines)
        {
            var outline = Frame(plan.Size, line.Inset, line.Corner, line.Cut);
            var shape = line.Width == 0 ? outline : outline.Line(line.Width);
            relief = line.Material is { } material ? relief.Inlay(shape, line.Bevel, material) : relief.Carve(shape, line.Bevel);
        }
        // Bronze plates are brighter at the top, as if they mirrored the sky. Stone faces stay even, since a gradient would show where
        // they are stretched.
        if (surface == PlateKind.Bronze)
            relief = relief.Weather((at, height, colour) => (height, colour * (1.14f - .34f * at.Y / plan.Size)));
        if (surface == PlateKind.ModalPanel)
            foreach ((int x, int y) in new[] { (26, 26), (182, 26), (26, 182), (182, 182) })
                relief = relief.Carve(Shapes.Disc(x, y, 7.2f), new(1.6f, -1.6f))
                    .Inlay(Shapes.Disc(x, y, 5.6f), new(4.5f, 4.5f, 1), PieceMaterial.Bronze);
        return relief.Light(shadow: .55f) with { Border = plan.Border };
    }

    /// <summary>Returns a cloth band with notched ends. It is nearly white, since it is tinted when shown.</summary>
    private static Picture Ribbon(float density)
    {
        const float Width = 192, Height = 126;
        var band = Shapes.Polygon(
            Margin, 8, Width - Margin, 8, Width - 30, Height / 2, Width - Margin, Height - 8, Margin, Height - 8, 30, Height / 2);
        var seams = Shapes.Box(0, 19, Width, 23).With(Shapes.Box(0, Height - 23, Width, Height - 19)).Within(band);
        Relief relief = new Relief(Width, Height, density).Body(band, new(5, 3, .8f), PieceMaterial.Of(0xE9E6E0))
            .Inlay(seams, new(2, 1.4f), PieceMaterial.White);
        return relief.Light(shadow: .5f) with { Border = 60 };
    }

    private static SKPath Frame(float size, float inset, Corner corner, float cut) => corner switch
    {
        Corner.Round => Shapes.Rounded(inset, inset, size - inset, size - inset, cut),
        Corner.Stepped => Shapes.Stepped(inset, inset, size - inset, size - inset, cut),
        _ => Shapes.Clipped(inset, inset, size - inset, size - inset, cut),
    };
}
