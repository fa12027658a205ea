using System.Globalization;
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
    private float lastHealth, startDistance, smallestGap, topTipSpeed, followThroughGap;
    private double startedAt, smallestGapTime, topTipSpeedTime, rowDueAt;
    private RigAnimator.Action action;
    private Vector3 victimStart;
    private Vector3? lastTip;
    private string? pendingRow;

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
        (take, attacker, victim, action, pendingRow) = (label, attackerBody, victimBody, RigAnimator.Action.None, null);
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
        if (Clock.Now >= rowDueAt) Flush();
        UpdateAction();
        if (!TryGetBlade(out var hilt, out var tip)) return;
        var (capsule, attackerTransform) = (BodyCapsule.Of(body), attacker.Transform);
        var (gap, tipGap) = (capsule.Gap(hilt, tip), capsule.Gap(tip));
        Gap = gap;
        if (pendingRow is not null) followThroughGap = MathF.Min(followThroughGap, gap);
        if (action != RigAnimator.Action.None) UpdateExtremes(gap, attackerTransform.PointToLocal(tip));
        var hasHit = health.CurrentHealth < lastHealth - .01f;
        if (hasHit && action != RigAnimator.Action.None) PrepareRow(gap, tipGap);
        lastHealth = health.CurrentHealth;
        var bladeDirection = attackerTransform.DirectionToLocal((tip - hilt).Unit());
        Frames.Add(Row($"{take}\t{Clock.Now:0.000}\t{rig.Describe()}\t{Distance():0.00}\t{gap:0.00}\t{tipGap:0.00}\t{(hasHit ? 1 : 0)}\t")
            + Row($"{attackerTransform.PointToLocal(hilt).Format()}\t{bladeDirection.Format()}\t{tip.Y - attackerTransform.Position.Y:0.00}"));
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

    private static string Row(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);

    private static string Since(double moment) => moment.ToString("+0.00;-0.00", CultureInfo.InvariantCulture);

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

    private void PrepareRow(float gap, float tipGap)
    {
        Flush();
        var (attackerTransform, victimTransform) = (attacker!.Transform, victim!.Transform);
        var toVictim = (victimTransform.Position - attackerTransform.Position) with { Y = 0 };
        var facing = toVictim.Length() > .01f ? Angles.Between(attackerTransform.Forward with { Y = 0 }, toVictim) : 0;
        var victimStep = ((victimTransform.Position - victimStart) with { Y = 0 }).Length();
        (followThroughGap, rowDueAt) = (gap, Clock.Now + FollowThrough);
        pendingRow = Row($"{take}\t{action}\t{startDistance:0.00}\t{Distance():0.00}\t{tipGap:0.00}\t{gap:0.00}\t{smallestGap:0.00}\t")
            + $"{Since(smallestGapTime - Clock.Now)}\t{Since(topTipSpeed > 0 ? topTipSpeedTime - Clock.Now : 0)}\t{{0}}\t"
            + Row($"{facing:0}\t{victimStep:0.00}");
    }

    private void Flush()
    {
        if (pendingRow is null) return;
        var row = pendingRow.Replace("{0}", Row($"{followThroughGap:0.00}"));
        pendingRow = null;
        Blows.Add(row);
        var cells = row.Split('\t');
        Tell($"contact gap {cells[0]} {cells[1]}: centres {cells[2]} m at the start, {cells[3]} m at contact; "
            + $"tip {cells[4]} m, blade {cells[5]} m off the body; "
            + $"closest {cells[6]} m at {cells[7]} s; tip fastest at {cells[8]} s; follow-through closest {cells[9]} m; facing {cells[10]} deg; "
            + $"victim moved {cells[11]} m");
    }

    private float Distance() => ((victim!.Transform.Position - attacker!.Transform.Position) with { Y = 0 }).Length();
}
