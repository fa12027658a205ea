namespace Roguelike.Foes;

/// <summary>Makes a great boss's body and weapon glow in slow pulses while he rages. The shared materials stay as they are.</summary>
public sealed class BossRageGlow : Component
{
    /// <summary>Pulses in a second.</summary>
    private const float PulseHz = 1.2f;

    /// <summary>
    /// Largest shares of the colour's light that are added. A body gets less than a weapon, since it would lose its own colours.
    /// </summary>
    private const float MaxBodyShare = .06f, MaxWeaponShare = .3f;

    /// <summary>Seconds in which the glow fades after the rage, or after the boss's death.</summary>
    private const float FadeSeconds = 1.2f;

    private static readonly PropertyId Emission = "_EmissionColor";

    private readonly List<Renderer> renderers = [];
    private UlmarGiant? giant;
    private Colour glowColour;
    private float bodyShare, heat;

    /// <param name="glowColour">Colour of the glow, which may be brighter than white.</param>
    /// <param name="bodyShare">Share of the glow that the body shows. The boss's weapon shows all of it.</param>
    public static void Add(UlmarGiant giant, SceneObject root, Colour glowColour, float bodyShare)
    {
        var glow = root.Add<BossRageGlow>();
        (glow.giant, glow.glowColour, glow.bodyShare) = (giant, glowColour, bodyShare);
        root.GetAllInChildren(glow.renderers, includeInactive: true);
        glow.renderers.RemoveAll(static part => part.Material is not { } material || !material.Has(Emission));
    }

    /// <summary>Returns the strength of the glow, from .35 to 1.</summary>
    public static float Pulse(double time) => .675f + .325f * (float)Math.Sin(MathF.Tau * PulseHz * time);

    protected override void OnLateUpdate()
    {
        var raging = giant != null && giant.IsRaging;
        if (!raging && heat == 0) return;
        heat = raging ? 1 : MathF.Max(heat - Clock.Delta / FadeSeconds, 0);
        foreach (var part in renderers)
        {
            if (part == null) continue;
            var lightShare = part is SkinnedMeshRenderer ? bodyShare * MaxBodyShare : MaxWeaponShare;
            var usualColour = part.Material!.Vector(Emission);
            // Colours are stored as a screen shows them, while light adds up linearly: the square root of a share gives that share of
            // the light.
            var glowShare = MathF.Sqrt(Pulse(Clock.Now) * lightShare * heat);
            part.Write(Emission, heat > 0 ? Vector4.Lerp(usualColour, glowColour, glowShare) : null);
        }
    }
}
