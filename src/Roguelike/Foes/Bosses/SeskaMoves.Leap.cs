namespace Roguelike.Foes;

public sealed partial class SeskaMoves
{
    /// <summary>Metres: a leap's shortest and longest way, its height, its reach on landing, and how far before the target it ends.</summary>
    private const float LeapMin = 8, LeapMax = 14, LeapApex = 3.2f, LandRadius = 3.4f, LandShort = 1.8f;

    /// <summary>Metres: a hop's longest way and its reach on landing. Its weight is a share of a leap's.</summary>
    private const float HopMax = 6, HopRadius = 2.6f, HopWeight = .55f;

    /// <summary>Shares of Seska's damage that a landing does.</summary>
    private const float LeapDamage = 2.25f, HopDamage = .8f;

    /// <summary>Seconds before the landing at which the sword comes down.</summary>
    private const float SwingAhead = .14f;

    /// <summary>Metres above the ground at which rings are drawn.</summary>
    private const float RingHeight = .16f;

    /// <summary>The burning crack of a landing in rage: shares of the landing's radius and of Seska's damage, and its seconds.</summary>
    private const float CrackShare = .8f, CrackTick = .06f, CrackSeconds = 4;

    /// <summary>Indices in <see cref="Jumps"/>.</summary>
    private const byte FarLeap = 0, AfterFeint = 1, ShortHop = 2;

    /// <summary>Kinds of jumps. Their indices are sent to guests.</summary>
    private static readonly JumpKind[] Jumps =
    [
        new("leap", Move.Leap, LeapMin, LeapMax, LandRadius, Weight: 1), new("leap", Move.Leap, 0, LeapMax, LandRadius, 1),
        new("hop", Move.Hop, 0, HopMax, HopRadius, HopWeight),
    ];

    private int hopChain = 1;
    private float landingRadius;
    private double landingAt = -1;
    private Vector3 landingPoint;

    /// <summary>Leaps far and high, and lands hard.</summary>
    public IEnumerator<Wait> Leap() => Jump(FarLeap);

    /// <summary>Jumps a short way after a hero who has escaped the last leap.</summary>
    public IEnumerator<Wait> HopIfEscaped()
    {
        var distance = ToTarget().Length();
        if (distance is > .9f * LandRadius and < HopMax + HopRadius)
            yield return Wait.For(Jump(ShortHop));
        else Tell("hop-skipped", $"target {distance:0.0} m away");
    }

    /// <summary>Shows on any machine where Seska is about to land.</summary>
    internal static void ShowAim(Vector3 at, float seconds, byte jump)
    {
        var she = SceneQuery.Nearest<SeskaMoves>(at);
        if (she == null) return;
        if (RoguelikeNetworkManager.IsRemoteClient) she.Target = SeskaBoss.FindTarget(she);
        she.Run(she.ShowLandingRing(Jumps[jump % Jumps.Length], seconds));
    }

    /// <summary>Shows on any machine that Seska lands.</summary>
    internal static void ShowLanding(Vector3 at, byte jump)
    {
        var (_, _, _, _, radius, weight) = Jumps[jump % Jumps.Length];
        JuiceKit.SlamDust(at, 2.2f * weight);
        ImpactFx.GroundSlam(at, radius);
        ImpactFx.RockImpact(at, 2.4f * weight);
        GameFeel.ShakeAt(at, .6f * weight, .7f, 26);
        var she = SceneQuery.Nearest<SeskaMoves>(at);
        if (she != null) she.Run(Shockwave(at, 1.25f * radius, .4f));
    }

    /// <summary>Crouches while the target moves on, jumps to where it is then, and strikes all around the landing.</summary>
    private IEnumerator<Wait> Jump(byte jump)
    {
        var (name, move, shortest, longest, radius, weight) = Jumps[jump];
        var timing = TimingOf(move);
        yield return Wait.For(Reel());
        Busy = true;
        if (rig != null) rig.Windup(RigAnimator.Action.Slam, timing.Windup);
        var aim = LandingPoint(shortest, longest);
        CoopFx.Show(CoopFx.Kind.SeskaAims, At, timing.Windup, jump, reliable: true);
        Tell($"{name}-crouch", $"ring at {Spot(aim)}");
        for (var until = Clock.Now + timing.Windup; Clock.Now < until;)
        {
            aim = LandingPoint(shortest, longest);
            Face(aim - At, 2 * TurnSpeed);
            yield return Wait.Frame;
        }
        using var warning = JuiceKit.PlayEverywhere(Danger.Ring(aim, radius, timing.Active));
        var from = At;
        Tell($"{name}-launch", $"{Ground.Distance(aim, from):0.0} m to {Spot(aim)}");
        (landingAt, landingPoint, landingRadius) = (Clock.Now + timing.Active, aim, radius);
        Sound("leap", () => JuiceKit.PlayEverywhere(SharedSound.SeskaLeap, from));
        if (body != null) body.Enabled = false;
        var released = false;
        for (var elapsed = 0f; elapsed < timing.Active; elapsed += Clock.Delta)
        {
            var progress = elapsed / timing.Active;
            Transform.Position = Vector3.Lerp(from, aim, progress) with { Y = from.Y + 4 * LeapApex * weight * progress * (1 - progress) };
            if (!released && timing.Active - elapsed <= SwingAhead)
            {
                released = true;
                if (rig != null) rig.Release(timing.Active - elapsed, timing.Recover + .2f);
            }
            yield return Wait.Frame;
        }
        Transform.Position = aim with { Y = from.Y };
        if (body != null) body.Enabled = true;
        landingAt = -1;
        Land(jump, aim);
        yield return Wait.Seconds(timing.Recover);
        Busy = false;
    }

    /// <summary>Shows a ring that follows the target until Seska leaves the ground.</summary>
    private IEnumerator<Wait> ShowLandingRing(JumpKind jump, float seconds)
    {
        var ring = GroundRing("SeskaLeapRing", new(1, .35f, .2f, .55f));
        try
        {
            for (var until = Clock.Now + seconds; Clock.Now < until && (health == null || !health.IsDead);)
            {
                Lay(ring, LandingPoint(jump.Shortest, jump.Longest), 2 * jump.Radius);
                yield return Wait.Frame;
            }
        }
        finally
        {
            ring.Owner.Destroy();
        }
    }

    /// <summary>Returns the place just before the target, or as near to it as a jump of this length can come.</summary>
    private Vector3 LandingPoint(float shortest, float longest)
    {
        var offset = Target != null ? ToTarget() : Forward * shortest;
        var direction = offset.LengthSquared() > .01f ? offset.Unit() : Ground.Flat(Forward).Unit();
        return At + direction * Math.Clamp(offset.Length() - LandShort, shortest, longest);
    }

    private void Land(byte jump, Vector3 point)
    {
        var (name, _, _, _, radius, weight) = Jumps[jump];
        var heavy = weight >= 1;
        Tell($"{name}-land", $"at {Spot(point)}, {Within(point, radius)}");
        Strike($"{name}-land", point, Forward, radius, 360, heavy ? LeapDamage : HopDamage, heavy ? 4 : 1.6f, unblockable: true);
        Sound("land", () => JuiceKit.PlayEverywhere(SharedSound.SeskaLand, point));
        CoopFx.Show(CoopFx.Kind.SeskaLands, point, flags: jump);
        if (!Raging || !UlmarGiant.RageMechanics || Damage <= 0 || RoguelikeNetworkManager.IsRemoteClient) return;
        FireWard.Pool(
            point, CrackShare * radius, CrackTick * Damage, CrackSeconds, self != null ? self.Membership.Value : null);
        Log.Info(
            $"[Seska] rage crack: {CrackShare * radius:0.0} m burning at {Spot(point)} for {CrackSeconds:0}s, t={Clock.Now:0.00}");
    }

    /// <summary>Shows a ring that spreads over the ground and fades.</summary>
    private static IEnumerator<Wait> Shockwave(Vector3 point, float radius, float seconds)
    {
        var ring = GroundRing("SeskaShockwave", default);
        try
        {
            for (var elapsed = 0f; elapsed < seconds; elapsed += Clock.Delta)
            {
                var remaining = 1 - elapsed / seconds;
                Lay(ring, point, float.Lerp(.6f, 2 * radius, 1 - remaining * remaining));
                ring.Material!.Colour = new(1, .85f, .6f, .5f * remaining * remaining);
                yield return Wait.Frame;
            }
        }
        finally
        {
            ring.Owner.Destroy();
        }
    }

    private static MeshRenderer GroundRing(string name, Colour colour)
    {
        var ring = JuiceKit.MarkerCard(name, null, JuiceKit.GetDangerRingTexture(), colour);
        ring.Transform.Rotation = Rotations.About(Vector3.UnitX, 90);
        return ring;
    }

    private static void Lay(MeshRenderer ring, Vector3 at, float width)
    {
        ring.Transform.Position = at with { Y = RingHeight };
        ring.Transform.LocalScale = new(width);
    }

    /// <summary>Metres that a jump may cover at least and at most, the radius of its landing, and how hard it is.</summary>
    private readonly record struct JumpKind(string Name, Move Move, float Shortest, float Longest, float Radius, float Weight);
}
