using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Shields of the difficulties, with one chevron for each tier. They are tinted in the tier's metal.</summary>
public static class Emblems
{
    /// <summary>The emblems are named by their number of chevrons.</summary>
    public static readonly string[] Names = ["0", "1", "2", "3", "4"];

    private static readonly PieceMaterial Iron = PieceMaterial.Of(0x2A2C30), Silver = PieceMaterial.Of(0xF0F0F0, .25f);

    public static Picture Make(string chevrons)
    {
        var relief = new Relief(width: 64, height: 64, density: 2)
            .Body(Shield(1), new(Width: 1.4f, Rise: .8f), Iron).Inlay(Shield(.86f), new(4, 3.4f, .4f), Silver);
        for (var i = 0; i < int.Parse(chevrons); i++)
        {
            var height = -.28f + .14f * i;
            var chevron = Shapes.Polygon(
                -.25f, height - .01f, 0, height + .075f, .25f, height - .01f, .23f, height + .045f, 0, height + .135f, -.23f, height + .045f);
            relief.Inlay(chevron.Moved(32, 32, 64), new(1.6f, -1.6f), Iron);
        }
        return relief.Light(.6f);
    }

    private static SKPath Shield(float size) =>
        Shapes.Polygon(-.45f, -.45f, .45f, -.45f, .4f, .12f, 0, .48f, -.4f, .12f).Moved(32, 32, 64 * size);
}
