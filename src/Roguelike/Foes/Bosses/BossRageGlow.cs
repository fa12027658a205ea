namespace Roguelike.Foes;

/// <summary>While a great boss rages, body and weapon glow in slow pulses. The shared materials stay as they are.</summary>
public sealed class BossRageGlow : Component
{
    /// <summary>All of the hot colour's light would hide every shape under it.</summary>
    private const float PulseHz = 1.2f, Glare = .3f;

    private static readonly PropertyId Emission = "_EmissionColor";

    private readonly List<Renderer> body = [];
    private UlmarGiant? giant;
    private Colour hot;
    private float share;
    private bool shown;

    /// <param name="hot">May be brighter than white.</param>
    /// <param name="share">How far toward it the body goes; what the boss holds goes all the way.</param>
    public static void Add(UlmarGiant giant, SceneObject root, Colour hot, float share)
    {
        var glow = root.Add<BossRageGlow>();
        (glow.giant, glow.hot, glow.share) = (giant, hot, share);
        root.GetAllInChildren(glow.body, includeInactive: true);
        glow.body.RemoveAll(static part => part.Material is not { } worn || !worn.Has(Emission));
    }

    /// <summary>Between .35 and 1.</summary>
    public static float Pulse(double time) => .675f + .325f * (float)Math.Sin(MathF.Tau * PulseHz * time);

    protected override void OnLateUpdate()
    {
        var raging = giant != null && giant.IsRaging;
        if (!raging && !shown) return;
        foreach (var part in body)
        {
            if (part == null) continue;
            var reach = part is SkinnedMeshRenderer ? share : 1;
            var calm = part.Material!.Vector(Emission);
            // Colours are told as a screen shows them, light adds up as it is: the root of a share is that share of the light.
            var glows = MathF.Sqrt(Math.Clamp(Pulse(Clock.Now) * reach, 0, 1) * Glare);
            part.Write(Emission, raging ? Vector4.Lerp(calm, hot, glows) : null);
        }
        shown = raging;
    }
}
