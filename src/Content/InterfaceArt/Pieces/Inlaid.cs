using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Small coloured pictures, composed of parts in a square of 100 by 100. Later parts lie on top.</summary>
public static class Inlaid
{
    /// <param name="margin">Margin around the picture; broad ones need more of it to stay inside a round frame.</param>
    public static Picture Make(float margin, params Part[] parts) => Make(margin, PieceMaterial.Ink, 2.6f, parts);

    /// <param name="rim">
    /// Material of the edge around the whole picture: a dark one keeps it readable on pale stone, a pale one on the world.
    /// </param>
    public static Picture Make(float margin, PieceMaterial rim, float rimWidth, Part[] parts)
    {
        Relief relief = new(width: 100, height: 100, density: 128 / (100 + 2 * margin), margin);
        foreach (var part in parts)
            relief.Body(part.Shape, Bevel.Flush, rim, grow: rimWidth);
        foreach (var part in parts)
            if (part.Bevel == Bevel.Flush)
                relief.Inlay(part.Shape, part.Bevel, part.Material);
            else
                relief.Cover(part.Shape, part.Bevel, part.Material);
        return relief.Light(.6f);
    }

    /// <summary>Raises the part, with a broad chamfer.</summary>
    public static Part Cut(this SKPath shape, PieceMaterial material) => new(shape, material, new Bevel(Width: 3, Rise: 2.4f, Round: .3f));

    /// <summary>Makes the part nearly flat.</summary>
    public static Part Flat(this SKPath shape, PieceMaterial material) => new(shape, material, new Bevel(1.2f, .8f));

    /// <summary>Gives the part only a colour, as for doors, eyes and shadows.</summary>
    public static Part Drawn(this SKPath shape, PieceMaterial material) => new(shape, material, Bevel.Flush);

    /// <summary>Swells the part like muscle or a boulder.</summary>
    public static Part Full(this SKPath shape, PieceMaterial material, float depth = 8) => new(shape, material, new Bevel(depth * 1.3f, depth, .7f));
}
