using Content.Effects;

namespace Roguelike.Hero;

public sealed partial class BladeFx
{
    /// <summary>Styles of a burning blade, as a developer chooses them by a letter. Any other letter stands for glow and flames.</summary>
    private const char OnlyFlames = 'b', OnlyGlow = 'c';

    private static char? fireStyle;
    private static Texture? hotSteel;
    private static Material? flame, blood;

    /// <summary>The first letter of the variable ROGUELIKE_BLADE_LOOK; without one, the blade has glow and flames.</summary>
    private static char FireStyle =>
        fireStyle ??= Platform.Current.GetVariable("ROGUELIKE_BLADE_LOOK") is [var first, ..] ? char.ToLowerInvariant(first) : 'a';

    private static Material FlameMaterial
    {
        get
        {
            if (flame is not null) return flame;
            flame = Burning.FlameMaterial(2.6f, Colour.White);
            flame.Set("_Speed", 2.6f);
            return flame;
        }
    }

    private static Material BloodMaterial => blood ??= new(Shader.Find("Sprites/Default"), "BladeBlood")
    {
        Texture = TexturePainter.Sheet("BladeEdge", 8, 1, static (across, _) => Colour.White with { A = BandOpacity(across, 1.2f) }),
        Colour = new(.42f, .02f, .02f, .9f),
    };

    /// <summary>Texture of hot steel: dull red at the hilt, orange in the middle, pale yellow at the tip.</summary>
    private static Texture HotSteel => hotSteel ??= TexturePainter.Sheet("HotSteel", 8, 32, static (across, along) =>
    {
        var low = MathF.Min(1, 2 * along);
        var high = Math.Clamp(2 * (along - .5f), 0, 1);
        var alpha = BandOpacity(across, 1.4f) * Smooth.Ease(4 * along);
        return along < .5f
            ? new(.45f + .55f * low, .04f + .31f * low, .01f + .03f * low, alpha)
            : new(1, .35f + .53f * high, .04f + .56f * high, alpha);
    });

    /// <summary>Returns the opacity across a band: full in the middle, none at its edges.</summary>
    private static float BandOpacity(float across, float power) => MathF.Pow(1 - MathF.Abs(2 * across - 1), power);
}
