namespace Roguelike.Foes;

public sealed partial class SeskaMoves
{
    /// <summary>Metres that a leap covers at least and at most. After a feint it may be shorter.</summary>
    private const float LeapMin = 8, LeapMax = 14;

    /// <summary>Metres that Seska rises in a leap. In a hop they are fewer, by <see cref="HopWeight"/>.</summary>
    private const float LeapApex = 3.2f;

    /// <summary>Metres around the landing of a leap in which it strikes.</summary>
    private const float LandRadius = 3.4f;

    /// <summary>Metres before the target at which a jump ends.</summary>
    private const float LandShort = 1.8f;

    /// <summary>Metres that a hop covers at most.</summary>
    private const float HopMax = 6;

    /// <summary>Metres around the landing of a hop in which it strikes.</summary>
    private const float HopRadius = 2.6f;

    /// <summary>Share of a leap's height, dust and shaking that a hop has.</summary>
    private const float HopWeight = .55f;

    /// <summary>Shares of Seska's damage that the landings of a leap and of a hop do.</summary>
    private const float LeapDamage = 2.25f, HopDamage = .8f;

    /// <summary>Seconds before the landing at which the sword comes down.</summary>
    private const float SwingAhead = .14f;

    /// <summary>Metres above the ground at which rings are drawn.</summary>
    private const float RingHeight = .16f;

    /// <summary>Share of the landing's radius in which the ground burns afterwards while Seska rages.</summary>
    private const float CrackShare = .8f;

    /// <summary>Share of Seska's damage that this fire does in each tick.</summary>
    private const float CrackTick = .06f;

    private const float CrackSeconds = 4;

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
        var kind = Jumps[jump % Jumps.Length];
        JuiceKit.SlamDust(at, 2.2f * kind.Weight);
        ImpactFx.GroundSlam(at, kind.Radius);
        ImpactFx.RockImpact(at, 2.4f * kind.Weight);
        GameFeel.ShakeAt(at, .6f * kind.Weight, .7f, 26);
        var she = SceneQuery.Nearest<SeskaMoves>(at);
        if (she != null) she.Run(Shockwave(at, 1.25f * kind.Radius, .4f));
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
        // Until she lands, her place is set directly and nothing stands in her way.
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
                PlaceRing(ring, LandingPoint(jump.Shortest, jump.Longest), 2 * jump.Radius);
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
        var kind = Jumps[jump];
        var (name, radius) = (kind.Name, kind.Radius);
        var isLeap = kind.Weight >= 1;
        Tell($"{name}-land", $"at {Spot(point)}, {Within(point, radius)}");
        Strike($"{name}-land", point, Forward, radius, 360, isLeap ? LeapDamage : HopDamage, knockback: isLeap ? 4 : 1.6f, unblockable: true);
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
                PlaceRing(ring, point, float.Lerp(.6f, 2 * radius, 1 - remaining * remaining));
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

    private static void PlaceRing(MeshRenderer ring, Vector3 at, float width)
    {
        ring.Transform.Position = at with { Y = RingHeight };
        ring.Transform.LocalScale = new(width);
    }

    /// <summary>Metres that a jump may cover at least and at most, the radius of its landing, and how hard it is.</summary>
    private readonly record struct JumpKind(string Name, Move Move, float Shortest, float Longest, float Radius, float Weight);
}
