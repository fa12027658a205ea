namespace Roguelike.Hero;

/// <summary>What a drawn bow does.</summary>
public static partial class BowShot
{
    public static float DrawT(float drawn, float speed) => Math.Clamp((drawn * speed - .7f) / .8f, 0, 1);

    public static float Blow(float lightBlow, float drawT) => 0;
}
