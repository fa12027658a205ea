using Content.Bodies;
using Content.Effects;
using Content.Props;

namespace Roguelike.Feel;

public static partial class BowVisual
{
    /// <summary>Metres from an arrow's middle, along its flight, to its burning head and to the start of its streak.</summary>
    private const float HeadAt = .4f, TailAt = -.38f;

    /// <summary>Metres from a knife's middle to the start of its streak.</summary>
    private const float KnifeTail = -.1f;

    /// <summary>Metres from the nock, where an arrow's mesh has its origin, to the arrow's middle.</summary>
    private const float ArrowHalf = .46f;

    private static Material? streak;

    /// <summary>Material of a missile's streak, which is soft at the sides.</summary>
    private static Material StreakMaterial => streak ??= Burning.HeatMaterial(
        TexturePainter.Sheet("Streak", 1, 16, static (_, across) => Colour.White with { A = MathF.Pow(1 - MathF.Abs(2 * across - 1), 1.6f) }),
        Colour.White, 2.4f);

    /// <summary>Adds an arrow or a throwing knife that points forward. The caller moves it.</summary>
    /// <param name="heavy">Whether it leaves a bright streak.</param>
    public static SceneObject MakeArrow(bool heavy, bool fire, Vector3 at, Quaternion facing, bool knife)
    {
        SceneObject missile = new(knife ? "Knife" : "Arrow");
        missile.Transform.Place(at, facing);
        var renderer = new SceneObject("Shaft", missile.Transform).Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material, renderer.Shadows) = (knife ? ThrowingKnife.Mesh : Bowgear.Archer.Arrow, AnimatedBody.Skin, ShadowMode.Off);
        if (!knife) renderer.Transform.LocalPosition = new(0, 0, -ArrowHalf);
        if (heavy) Streak(missile.Transform, TailAt, seconds: .2f, width: .2f, new(1, .97f, .86f), new(1, .62f, .22f));
        else if (knife) Streak(missile.Transform, KnifeTail, seconds: .25f, width: .16f, new(.92f, .95f, 1), new(.55f, .62f, .75f));
        if (fire) Kindle(missile.Transform);
        return missile;
    }

    /// <summary>Leaves a missile's streak behind, which then fades by itself. Called before the missile is destroyed.</summary>
    public static void LeaveStreak(SceneObject missile)
    {
        foreach (var trail in missile.GetAllInChildren<TrailRenderer>())
        {
            trail.Add(trail.Transform.Position);
            trail.Emitting = false;
            trail.DestroysWhenFaded = true;
            trail.Transform.SetParent(null);
        }
    }

    private static void Streak(Transform missile, float tailAt, float seconds, float width, Colour head, Colour tail)
    {
        var trail = new SceneObject("Streak", missile).Add<TrailRenderer>();
        trail.Transform.LocalPosition = new(0, 0, tailAt);
        (trail.Material, trail.Seconds, trail.LeastStep) = (StreakMaterial, seconds, .4f);
        (trail.Width, trail.Colours) = (Curve.Line(width, 0), Gradient.Line(head, tail with { A = 0 }));
        trail.Add(trail.Transform.Position);
    }

    /// <summary>Adds a burning head, whose flame leans back against the flight.</summary>
    private static void Kindle(Transform arrow)
    {
        var head = new SceneObject("FireHead", arrow).Transform;
        head.LocalPosition = new(0, 0, HeadAt);
        var flame = Burning.MakeFlame(head, width: .3f, height: .6f, count: 2);
        // This component would turn the flame upright again in every frame.
        flame.Get<FlameCards>()!.DestroyNow();
        flame.Transform.LocalRotation = Rotations.FromTo(Vector3.UnitY, new(0, 1, -.7f));
        var sparks = Burning.MakeSparks(head, 1.6f);
        sparks.Transform.LocalPosition = default;
        (sparks.Rate, sparks.RatePerMetre) = (0, 1.2f);
        sparks.Play();
    }
}
