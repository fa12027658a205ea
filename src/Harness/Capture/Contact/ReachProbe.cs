using System.Numerics;

namespace Harness.Capture;

/// <summary>Measures how near a blade is to its victim's body when its blow takes health.</summary>
[Order(32000)]
internal sealed class ReachProbe : Component
{
    /// <summary>Seconds after a blow has struck for which the blade is still followed.</summary>
    private const float FollowThrough = .15f;

    private static readonly RigAnimator.Action[] NoAttacks =
        [RigAnimator.Action.None, RigAnimator.Action.Dodge, RigAnimator.Action.Death, RigAnimator.Action.Hit];

    private string take = "";
    private SceneObject? attacker, victim;
    private RigAnimator rig = null!;
    private WeaponTrail? trail;
    private Transform? hand;
    private HealthComponent health = null!;
    private float lastHealth, startDistance, smallestGap, topTipSpeed;
    private double startedAt, smallestGapTime, topTipSpeedTime;
    private RigAnimator.Action action;
    private Vector3 victimStart;
    private Vector3? lastTip;

    /// <summary>The last blow that struck, as long as its blade is followed.</summary>
    private Blow? followed;

    /// <summary>Table with a line for every blow that struck. <see cref="Frames"/> has a line for every frame.</summary>
    public List<string> Blows { get; } =
        ["take\taction\tstart_d\tcontact_d\ttip_gap\tblade_gap\tmin_gap\tmin_at\ttip_peak_at\tfollow_min\tfacing\tvictim_moved"];

    public List<string> Frames { get; } = ["take\tt\tclip\tdistance\tblade_gap\ttip_gap\thit\thilt_local\tblade_dir_local\ttip_y"];

    /// <summary>Metres from the blade to the body it is meant for, or <see cref="StripFrame.NoGap"/>.</summary>
    public float Gap { get; private set; } = StripFrame.NoGap;

    /// <summary>Point between attacker and victim, or null while nothing is measured.</summary>
    public Vector3? Middle => attacker != null && victim != null ? (attacker.Transform.Position + victim.Transform.Position) / 2 : null;

    /// <summary>Called with a description of every blow that struck.</summary>
    public Action<string> Tell { get; set; } = static _ => { };

    public void Begin(string label, SceneObject attackerBody, SceneObject victimBody)
    {
        (take, attacker, victim) = (label, attackerBody, victimBody);
        (action, followed) = (RigAnimator.Action.None, null);
        (rig, trail, health) = (attackerBody.Get<RigAnimator>()!, attackerBody.GetInChildren<WeaponTrail>(), victimBody.Get<HealthComponent>()!);
        (hand, lastHealth) = (attackerBody.Transform.Descendant("RightHand"), health.CurrentHealth);
    }

    public void End()
    {
        Flush();
        (attacker, Gap) = (null, StripFrame.NoGap);
    }

    protected override void OnLateUpdate()
    {
        if (attacker == null || victim == null || victim.Get<CharacterBody>() is not { } body) return;
        if (Clock.Now >= followed?.StruckAt + FollowThrough) Flush();
        UpdateAction();
        if (!TryGetBlade(out var hilt, out var tip)) return;
        var (capsule, attackerTransform) = (BodyCapsule.Of(body), attacker.Transform);
        var (gap, tipGap) = (capsule.Gap(hilt, tip), capsule.Gap(tip));
        Gap = gap;
        if (followed is not null) followed.FollowThroughGap = MathF.Min(followed.FollowThroughGap, gap);
        if (action != RigAnimator.Action.None) UpdateExtremes(gap, attackerTransform.PointToLocal(tip));
        var hasHit = health.CurrentHealth < lastHealth - .01f;
        if (hasHit && action != RigAnimator.Action.None) NoteBlow(gap, tipGap);
        lastHealth = health.CurrentHealth;
        var bladeDirection = attackerTransform.DirectionToLocal((tip - hilt).Unit());
        Frames.Add($"{take}\t{Clock.Now:0.000}\t{rig.Describe()}\t{Distance():0.00}\t{gap:0.00}\t{tipGap:0.00}\t{(hasHit ? 1 : 0)}\t"
            + $"{attackerTransform.PointToLocal(hilt).Format()}\t{bladeDirection.Format()}\t{tip.Y - attackerTransform.Position.Y:0.00}");
    }

    /// <summary>Finds the blade by its trail, or else takes the line from the hand to the far end of what it holds.</summary>
    private bool TryGetBlade(out Vector3 hilt, out Vector3 tip)
    {
        if (trail != null && trail.TryGetBlade(out hilt, out tip)) return true;
        (hilt, tip) = (default, default);
        if (hand == null || hand.Owner.GetInChildren<MeshRenderer>() is not { Mesh: { } mesh } held) return false;
        var (middle, halfAxis) = (mesh.Bounds.Centre, mesh.Bounds.Extents);
        halfAxis *= halfAxis.X >= halfAxis.Y && halfAxis.X >= halfAxis.Z ? Vector3.UnitX : halfAxis.Y >= halfAxis.Z ? Vector3.UnitY : Vector3.UnitZ;
        var (end, otherEnd) = (held.Transform.PointToWorld(middle - halfAxis), held.Transform.PointToWorld(middle + halfAxis));
        hilt = hand.Position;
        tip = Vector3.Distance(end, hilt) > Vector3.Distance(otherEnd, hilt) ? end : otherEnd;
        return true;
    }

    /// <summary>Starts to measure anew when another blow begins.</summary>
    private void UpdateAction()
    {
        var currentAction = NoAttacks.Contains(rig.Current) ? RigAnimator.Action.None : rig.Current;
        if (currentAction != action && currentAction != RigAnimator.Action.None)
        {
            Flush();
            (startedAt, startDistance, victimStart) = (Clock.Now, Distance(), victim!.Transform.Position);
            (smallestGap, topTipSpeed, topTipSpeedTime, lastTip) = (float.MaxValue, 0, startedAt, null);
        }
        action = currentAction;
    }

    private void UpdateExtremes(float gap, Vector3 tip)
    {
        if (gap < smallestGap) (smallestGap, smallestGapTime) = (gap, Clock.Now);
        if (lastTip is { } previousTip && Clock.Delta > 0 && Vector3.Distance(tip, previousTip) / Clock.Delta is var speed && speed > topTipSpeed)
            (topTipSpeed, topTipSpeedTime) = (speed, Clock.Now);
        lastTip = tip;
    }

    private void NoteBlow(float gap, float tipGap)
    {
        Flush();
        var (attackerTransform, victimTransform) = (attacker!.Transform, victim!.Transform);
        var toVictim = (victimTransform.Position - attackerTransform.Position) with { Y = 0 };
        followed = new(
            take, action, Clock.Now, startDistance, Distance(), tipGap, gap, smallestGap, ClosestAt: smallestGapTime - Clock.Now,
            TipFastestAt: topTipSpeed > 0 ? topTipSpeedTime - Clock.Now : 0,
            Facing: toVictim.Length() > .01f ? Angles.Between(attackerTransform.Forward with { Y = 0 }, toVictim) : 0,
            VictimMoved: ((victimTransform.Position - victimStart) with { Y = 0 }).Length());
    }

    private void Flush()
    {
        if (followed is null) return;
        Blows.Add(followed.Row);
        Tell(followed.Sentence);
        followed = null;
    }

    private float Distance() => ((victim!.Transform.Position - attacker!.Transform.Position) with { Y = 0 }).Length();

    /// <summary>A blow that struck, measured in metres and degrees, and in seconds since then.</summary>
    private sealed record Blow(
        string Take, RigAnimator.Action Action, double StruckAt, float StartDistance, float Distance, float TipGap, float BladeGap,
        float SmallestGap, double ClosestAt, double TipFastestAt, float Facing, float VictimMoved)
    {
        /// <summary>Smallest gap from the moment it struck on.</summary>
        public float FollowThroughGap { get; set; } = BladeGap;

        public string Row => $"{Take}\t{Action}\t{StartDistance:0.00}\t{Distance:0.00}\t{TipGap:0.00}\t{BladeGap:0.00}\t{SmallestGap:0.00}\t"
            + $"{ClosestAt:+0.00;-0.00}\t{TipFastestAt:+0.00;-0.00}\t{FollowThroughGap:0.00}\t{Facing:0}\t{VictimMoved:0.00}";

        public string Sentence => $"contact gap {Take} {Action}: centres {StartDistance:0.00} m at the start, {Distance:0.00} m at contact; "
            + $"tip {TipGap:0.00} m, blade {BladeGap:0.00} m off the body; closest {SmallestGap:0.00} m at {ClosestAt:+0.00;-0.00} s; "
            + $"tip fastest at {TipFastestAt:+0.00;-0.00} s; follow-through closest {FollowThroughGap:0.00} m; "
            + $"facing {Facing:0} deg; victim moved {VictimMoved:0.00} m";
    }
}
