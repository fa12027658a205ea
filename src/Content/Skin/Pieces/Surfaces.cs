using Content.Skin.Carving;
using SkiaSharp;

namespace Content.Skin.Pieces;

/// <summary>
/// Plates that every panel and button is cut from. They hold only what may be stretched: rims, lines, an even face. The surface
/// material adds the grain of the stone, at the same size on every plate.
/// </summary>
public static class Surfaces
{
    /// <summary>Margin around a plate, on which its shadow falls.</summary>
    private const float Margin = 4;

    private enum Corner { Clipped, Round, Stepped }

    /// <summary>Line or field that follows the plate's outline inside it.</summary>
    /// <param name="Width">Width of the line; 0 fills everything inside.</param>
    private readonly record struct Course(float Inset, float Width, Bevel Bevel, Stuff? Stuff = null, Corner Corner = Corner.Clipped, float Cut = 4);

    private sealed record Plan(float Size, float Border, Stuff Face, Bevel Rim, Corner Corner, float Cut, params Course[] Courses);

    private static readonly Bevel Groove = new(1, -1.1f), Thread = new(.8f, .7f), Sunk = new(3, -2.6f, .3f);

    private static readonly Dictionary<Surface, Plan> Plans = new()
    {
        [Surface.Panel] = new(120, 40, Stuff.Limestone, new(5, 4, .5f), Corner.Clipped, 6, new Course(9.5f, 1.8f, Groove)),
        [Surface.TreePanel] = new(120, 40, Stuff.PaleStone, new(5, 4, .5f), Corner.Clipped, 6, new Course(9.5f, 1.8f, Groove),
            new Course(14, 2, Thread, Stuff.Moss)),
        [Surface.Dock] = new(120, 40, Stuff.Limestone, new(6, 5, .5f), Corner.Clipped, 10,
            new Course(12, 3, Thread, Stuff.Bronze, Cut: 8)),
        [Surface.ModalPanel] = new(208, 88, Stuff.DeepLimestone, new(9, 7, .55f), Corner.Clipped, 11,
            new Course(23, 3, new(1.5f, -2), null, Corner.Stepped, 16)),
        [Surface.Card] = new(112, 36, Stuff.Of(0xE9E1CE), new(4, 3, .5f), Corner.Clipped, 5,
            new Course(9, 2.2f, Thread, Stuff.Bronze, Cut: 5)),
        [Surface.MutedCard] = new(112, 36, Stuff.PaleStone, new(3, 1.6f, .5f), Corner.Clipped, 5, new Course(11, 1.6f, Groove)),
        [Surface.Disabled] = new(112, 36, Stuff.GreyStone, new(3, 1.6f, .5f), Corner.Clipped, 5),
        [Surface.SelectedCard] = new(112, 36, Stuff.Umber, new(4, 3, .5f), Corner.Clipped, 5,
            new Course(9, 3, new(1.2f, 1.2f), Stuff.Bronze, Cut: 5), new Course(15, 1.4f, Groove)),
        [Surface.Primary] = new(120, 40, Stuff.Bronze, new(5, 4, .8f), Corner.Clipped, 8,
            new Course(12, 0, Sunk, Stuff.DeepMoss, Corner.Stepped, 6), new Course(17.5f, 1.4f, Thread, Stuff.Bronze, Corner.Stepped, 6)),
        [Surface.Selection] = new(120, 40, Stuff.Bronze, new(4, 3, .8f), Corner.Clipped, 8,
            new Course(10, 0, Sunk, Stuff.Slate, Corner.Clipped, 6)),
        [Surface.Ability] = new(120, 40, Stuff.Slate, new(5, 4, .6f), Corner.Round, 14,
            new Course(11, 2.4f, Thread, Stuff.Bronze, Corner.Round, 9)),
        [Surface.Counter] = new(112, 42, Stuff.Bronze, new(4, 3, .9f), Corner.Round, 34,
            new Course(11, 0, new(3, -2, .4f), Stuff.Chalk, Corner.Round, 28)),
        [Surface.Input] = new(112, 36, Stuff.Of(0xCBBEA4), new(3, 1.5f, .8f), Corner.Round, 12,
            new Course(10, 0, new(7, -7, .2f), Stuff.Of(0xB9AC92), Corner.Round, 9)),
        [Surface.Bronze] = new(128, 42, Stuff.DarkBronze, new(15, 13, .9f), Corner.Round, 26,
            new Course(20, 0, new(9, -3.5f, .5f), null, Corner.Round, 18)),
    };

    public static Picture Make(Surface surface, float density)
    {
        if (surface == Surface.Note)
            return Ribbon(density);
        Plan plan = Plans[surface];
        Relief relief = new Relief(plan.Size, plan.Size, density).Body(Frame(plan.Size, Margin, plan.Corner, plan.Cut), plan.Rim, plan.Face);
        foreach (var course in plan.Courses)
        {
            var way = Frame(plan.Size, course.Inset, course.Corner, course.Cut);
            var shape = course.Width == 0 ? way : way.Line(course.Width);
            relief = course.Stuff is { } stuff ? relief.Inlay(shape, course.Bevel, stuff) : relief.Carve(shape, course.Bevel);
        }
        // Bronze plates are brighter at the top, as if they mirrored the sky. Stone faces stay even, since a gradient would show where
        // they are stretched.
        if (surface == Surface.Bronze)
            relief = relief.Weather((at, height, colour) => (height, colour * (1.14f - .34f * at.Y / plan.Size)));
        if (surface == Surface.ModalPanel)
            foreach ((int x, int y) in new[] { (26, 26), (182, 26), (26, 182), (182, 182) })
                relief = relief.Carve(Shapes.Disc(x, y, 7.2f), new(1.6f, -1.6f)).Inlay(Shapes.Disc(x, y, 5.6f), new(4.5f, 4.5f, 1), Stuff.Bronze);
        return relief.Light(shadow: .55f) with { Border = plan.Border };
    }

    /// <summary>Returns a cloth band with notched ends. It is nearly white, since it is tinted when shown.</summary>
    private static Picture Ribbon(float density)
    {
        const float Width = 192, Height = 126;
        var band = Shapes.Polygon(
            Margin, 8, Width - Margin, 8, Width - 30, Height / 2, Width - Margin, Height - 8, Margin, Height - 8, 30, Height / 2);
        var seams = Shapes.Box(0, 19, Width, 23).With(Shapes.Box(0, Height - 23, Width, Height - 19)).Within(band);
        Relief relief = new Relief(Width, Height, density).Body(band, new(5, 3, .8f), Stuff.Of(0xE9E6E0)).Inlay(seams, new(2, 1.4f), Stuff.White);
        return relief.Light(shadow: .5f) with { Border = 60 };
    }

    private static SKPath Frame(float size, float inset, Corner corner, float cut) => corner switch
    {
        Corner.Round => Shapes.Rounded(inset, inset, size - inset, size - inset, cut),
        Corner.Stepped => Shapes.Stepped(inset, inset, size - inset, size - inset, cut),
        _ => Shapes.Clipped(inset, inset, size - inset, size - inset, cut),
    };
}
