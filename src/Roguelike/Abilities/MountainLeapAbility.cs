namespace Roguelike.Abilities;

/// <summary>A long jump over the heads of others.</summary>
public sealed class MountainLeapAbility : ActiveAbility
{
    /// <summary>Seconds that a leap lasts.</summary>
    private const float Airtime = .5f;

    /// <summary>Metres to which the visible figure rises.</summary>
    private const float Peak = 2.4f;

    private static readonly Collider[] Near = new Collider[16];

    public override string AbilityName => "Mountain Leap";

    public override float Cooldown => 7;

    /// <summary>Whether the landing hits harder, and in a wider circle.</summary>
    public bool CliffBreaker { get; set; }

    private float Distance => DistanceAt(Level);

    public static float DistanceAt(int level) => 11 + 1.5f * ExtraStacksAt(level);

    public override bool WantsAutoUse()
    {
        var nearest = Hostiles.Nearest(At, Body, 24);
        return nearest != null && Ground.Distance(nearest.Position, At) > 7;
    }

    public override IEnumerator<Wait> Execute()
    {
        var heading = Hero.Transform.Forward;
        Announce("LEAP", new(.8f, .92f, 1));
        CoopFx.Show(CoopFx.Kind.SpawnDust, At, .5f);
        CoopFx.Send(CoopFx.Kind.Leap, At, RoguelikeNetworkManager.IdOf(Hero), reliable: true);
        yield return Wait.For(LeapForward(heading));
        CoopFx.Show(CoopFx.Kind.SpawnDust, At, CliffBreaker ? 1.9f : 1.2f);
        var (range, damage, knockback) = CliffBreaker ? (4.6f, 42f, 5f) : (2.6f, 6f, 3f);
        if (CliffBreaker)
        {
            JuiceKit.PlayEverywhere(Danger.Sweep(At, heading, range, arc: 360, seconds: .25f));
            Hero.FeelOwn(hitstop: .12f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        }
        MeleeStrike.ArcDamage(Body, At, heading, range, arcAngle: 360, new(damage, Knockback: knockback, IsHeavy: true));
        CoopFx.Send(CoopFx.Kind.Slam, At);
        Log.Info(CliffBreaker ? "[Roguelike] cliff-breaker landing" : "[Roguelike] mountain leap");
    }

    /// <summary>Whether the hero leaps over an obstacle: over other bodies and hoards.</summary>
    private static bool IsLow(Collider obstacle) => obstacle is CharacterBody || obstacle.Owner.GetInParents<RewardChest>() != null;

    /// <summary>Whether the hero would overlap something that he leaps over if he stood at a place.</summary>
    private static bool Occupied(CharacterBody body, Vector3 at)
    {
        var scale = body.Transform.Scale;
        var radius = body.Radius * scale.X + .1f;
        var halfAxis = Vector3.UnitY * MathF.Max(0, scale.Y * body.Height / 2 - radius);
        var centre = at + Vector3.UnitY * (scale.Y * body.Centre.Y);
        var count = Overlap.Capsule(centre - halfAxis, centre + halfAxis, radius, Near, triggers: false);
        var isOccupied = Array.Exists(Near[..count], hit => IsLow(hit) && hit != body);
        Array.Clear(Near, 0, count);
        return isOccupied;
    }

    /// <summary>Lifts only the hero's visible figure during the leap; his body moves along the ground.</summary>
    internal static IEnumerator<Wait> LiftFigure(Transform hero)
    {
        var figure = hero.Child("Visual");
        if (figure == null) yield break;
        try
        {
            for (var elapsed = 0f; elapsed < Airtime && figure != null; elapsed += Clock.Delta)
            {
                var progress = elapsed / Airtime;
                // A parabola that reaches its peak halfway.
                figure.LocalPosition = Vector3.UnitY * (4 * Peak * progress * (1 - progress));
                yield return Wait.Frame;
            }
        }
        finally
        {
            if (figure != null) figure.LocalPosition = default;
        }
    }

    /// <summary>Moves the hero forward. Until he lands, the bodies around his way don't block him.</summary>
    private IEnumerator<Wait> LeapForward(Vector3 heading)
    {
        var body = Get<CharacterBody>()!;
        var from = At;
        List<Collider> passed = [];
        foreach (var other in Overlap.All(from + heading * (Distance / 2), Distance / 2 + 3, triggers: false))
        {
            if (!IsLow(other) || other == body || body.Ignores(other)) continue;
            body.Ignore(other);
            passed.Add(other);
        }
        var rise = Run(LiftFigure(Transform));
        var lunge = Run(Hero.PerformLunge(heading, Distance / Airtime, Airtime, evade: false));
        try
        {
            while (!lunge.IsDone) yield return Wait.Frame;
            StepOffBodies(body, heading);
        }
        finally
        {
            // Also runs when the hero is struck down in his leap: he stops here, and other bodies block him again.
            lunge.Stop();
            rise.Stop();
            foreach (var other in passed)
                if (other != null) body.Ignore(other, false);
        }
        Log.Info($"[Roguelike] leap from {from.Format(1)} to {At.Format(1)}, through {passed.Count} bodies");
    }

    /// <summary>Moves the hero up to 3 m to free ground if he has landed on another body.</summary>
    private void StepOffBodies(CharacterBody body, Vector3 heading)
    {
        if (!Occupied(body, At)) return;
        for (var distance = .5f; distance <= 3; distance += .5f)
            foreach (var angle in (ReadOnlySpan<float>)[0, -30, 30, -60, 60, -90, 90, -120, 120, -150, 150, -180])
            {
                var step = Vector3.Transform(heading, Rotations.About(Vector3.UnitY, angle)) * distance;
                if (Occupied(body, At + step)) continue;
                body.Move(step);
                return;
            }
    }
}
