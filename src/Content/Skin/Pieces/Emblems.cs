using Content.Skin.Carving;
using SkiaSharp;

namespace Content.Skin.Pieces;

/// <summary>The shields of the four difficulties: one chevron for each tier, struck in that tier's metal.</summary>
public static class Emblems
{
    public static readonly string[] Names = ["Tin", "Bronze", "Iron", "Steel"];

    private static readonly Stuff[] Metals = [Stuff.Of(0xA6BAB8, 0.7f), Stuff.Of(0xC98545, 0.8f), Stuff.Of(0x7A94AD, 0.7f), Stuff.Of(0xD9472A, 0.5f)];

    public static Picture Make(string metal)
    {
        int tier = Array.IndexOf(Names, metal) + 1;
        Relief relief = new Relief(64, 64, 2).Body(Shield(1), new(1.4f, 0.8f), Stuff.Of(0x171A1F)).Inlay(Shield(0.86f), new(4, 3.4f, 0.4f), Metals[tier - 1]);
        for (int i = 0; i < tier; i++)
        {
            float arm = -0.28f + 0.14f * i;
            SKPath chevron = Shapes.Polygon(-0.25f, arm - 0.01f, 0, arm + 0.075f, 0.25f, arm - 0.01f, 0.23f, arm + 0.045f, 0, arm + 0.135f, -0.23f, arm + 0.045f);
            relief = relief.Inlay(chevron.Moved(32, 32, 64), new(1.6f, -1.6f), Stuff.Of(0x2A2622));
        }
        return relief.Light(0.6f);
    }

    private static SKPath Shield(float size) =>
        Shapes.Polygon(-0.45f, -0.45f, 0.45f, -0.45f, 0.4f, 0.12f, 0, 0.48f, -0.4f, 0.12f).Moved(32, 32, 64 * size);
}
