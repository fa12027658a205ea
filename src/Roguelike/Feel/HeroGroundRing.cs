using Content.Effects;

namespace Roguelike.Feel;

/// <summary>The ring around the hero's feet, whose drawn part shows his stamina.</summary>
public sealed class HeroGroundRing : Component
{
    /// <summary>Metres of the ring's diameter, and of its height above the ground.</summary>
    private const float Diameter = 1.6f, Height = .16f;

    private static readonly Colour Tint = new(1, .9f, .72f, .85f), BrokenTint = new(1, .24f, .16f, .95f),
        BrokenDeepTint = new(.58f, .06f, .04f, .95f);

    private static readonly PropertyId Fill = "_Fill", CentreAngle = "_CentreAngle";

    private RoguelikeGameController? game;
    private MeshRenderer? ring;

    protected override void OnCreate()
    {
        game = Get<RoguelikeGameController>();
        ring = new SceneObject("HeroGroundRing").Add<MeshRenderer>();
        ring.Transform.Rotation = Rotations.About(Vector3.UnitX, 90);
        ring.Transform.LocalScale = new(Diameter);
        ring.Mesh = Primitives.Quad;
        ring.Shadows = ShadowMode.Off;
        ring.TakesShadows = false;
        ring.Material = new(Shader.Find("Roguelike/OrnamentRing")) { Texture = MarkerTextures.HeroRing, Colour = Tint };
        ring.Owner.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (ring != null) ring.Owner.Destroy();
    }

    protected override void OnLateUpdate()
    {
        if (ring == null) return;
        var hero = game != null ? game.Hero : null;
        var shows = hero != null && hero.Owner.Active && !hero.IsDead && game!.State is not (RunState.Title or RunState.Home);
        ring.Owner.SetActive(shows);
        if (!shows) return;
        ring.Transform.Position = hero!.Transform.Position with { Y = Height };
        var material = ring.Material!;
        material.Set(Fill, hero.GuardBroken ? 1 : Math.Clamp(hero.StaminaFraction, 0, 1));
        material.Set(CentreAngle, (hero.CameraYaw + 180) * Angles.ToRadians);
        material.Colour = hero.GuardBroken
            ? Colour.Mix(BrokenDeepTint, BrokenTint, .5f + .5f * (float)Math.Sin(12 * Clock.RealNow))
            : Tint;
    }
}
