using Content.Effects;

namespace Roguelike.Hero;

/// <summary>A slowly turning ring at the feet of the foe that the hero has locked on to. It shrinks onto each new foe.</summary>
public sealed class LockOnRing : Component
{
    /// <summary>Metres above the ground at which the ring is drawn.</summary>
    private const float Height = .17f;

    /// <summary>Metres between the foe's body and the ring.</summary>
    private const float Margin = .55f;

    /// <summary>Degrees a second.</summary>
    private const float TurnSpeed = 60;

    private const float ShrinkSeconds = .18f;

    private RoguelikeGameController? game;
    private MeshRenderer? ring;
    private CombatTargetComponent? marked;
    private double since;

    protected override void OnCreate()
    {
        game = Get<RoguelikeGameController>();
        ring = new SceneObject("LockOnRing").Add<MeshRenderer>();
        ring.Mesh = Primitives.Quad;
        ring.Shadows = ShadowMode.Off;
        ring.Material = new(Shader.Find("Sprites/Default")) { Texture = MarkerTextures.HeroRing, Colour = new(.3f, .95f, .95f) };
        ring.Owner.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (ring != null) ring.Owner.Destroy();
    }

    protected override void OnLateUpdate()
    {
        if (ring == null) return;
        var target = game != null && game.Hero != null ? game.Hero.LockedTarget : null;
        ring.Owner.SetActive(target != null);
        if (target != marked) since = Clock.RealNow;
        marked = target;
        if (target == null) return;
        var drawn = Smooth.Ease((float)(Clock.RealNow - since) / ShrinkSeconds);
        var turn = Rotations.About(Vector3.UnitY, (float)(TurnSpeed * Clock.RealNow % 360));
        ring.Transform.Place(target.Position with { Y = Height }, turn * Rotations.About(Vector3.UnitX, 90));
        ring.Transform.LocalScale = new(2 * (MeleeStrike.BodyRadius(target) + Margin) * (2 - drawn));
        ring.Material!.Colour = ring.Material.Colour with { A = drawn };
    }
}
