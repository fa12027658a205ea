using Engine;
using Engine.Graphics;

namespace Content.Strongholds.Fire;

/// <summary>Lets flames and smoke come up and burn down, instead of being there or gone at once.</summary>
internal static class Kindling
{
    private static readonly PropertyId Lit = "_Lit", Burns = "_Burns";

    /// <summary>Lights flames, or the fire under a column of smoke.</summary>
    /// <param name="at">Game time from which it burns.</param>
    /// <param name="seconds">Seconds for which it burns, or null if that isn't known yet.</param>
    public static void Kindle(this Renderer fire, double at, float? seconds = null)
    {
        fire.Write(Lit, new(Clock.ToShaderTime(at)));
        fire.Write(Burns, seconds is { } known ? new(known) : null);
    }
}
