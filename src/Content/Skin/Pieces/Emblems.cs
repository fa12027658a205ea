using Content.Skin.Carving;
using SkiaSharp;

namespace Content.Skin.Pieces;

/// <summary>The shields of the four difficulties: one chevron for each tier, struck in that tier's metal.</summary>
public static class Emblems
{
    public static readonly string[] Names = ["Tin", "Bronze", "Iron", "Steel"];

    private static readonly Stuff[] Metals = [Stuff.Of(0xA6BAB8, .7f), Stuff.Of(0xC98545, .8f), Stuff.Of(0x7A94AD, .7f), Stuff.Of(0xD9472A, .5f)];

    public static Picture Make(string metal)
    {
        int tier = Array.IndexOf(Names, metal) + 1;
        Relief relief = new Relief(64, 64, 2).Body(Shield(1), new(1.4f, .8f), Stuff.Of(0x171A1F)).Inlay(Shield(.86f), new(4, 3.4f, .4f), Metals[tier - 1]);
        for (var i = 0; i < tier; i++)
        {
            float arm = -.28f + .14f * i;
            var chevron = Shapes.Polygon(-.25f, arm - .01f, 0, arm + .075f, .25f, arm - .01f, .23f, arm + .045f, 0, arm + .135f, -.23f, arm + .045f);
            relief = relief.Inlay(chevron.Moved(32, 32, 64), new(1.6f, -1.6f), Stuff.Of(0x2A2622));
        }
        return relief.Light(.6f);
    }

    private static SKPath Shield(float size) =>
        Shapes.Polygon(-.45f, -.45f, .45f, -.45f, .4f, .12f, 0, .48f, -.4f, .12f).Moved(32, 32, 64 * size);
}
