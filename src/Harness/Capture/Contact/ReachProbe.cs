using System.Globalization;
using System.Numerics;

namespace Harness.Capture;

/// <summary>Measures how near a blade is to its victim's body when its blow takes health.</summary>
[Order(32000)]
internal sealed class ReachProbe : Component
{
    private const float FollowThrough = .15f;

    private static readonly RigAnimator.Action[] NoAttacks =
        [RigAnimator.Action.None, RigAnimator.Action.Dodge, RigAnimator.Action.Death, RigAnimator.Action.Hit];

    private string take = "";
    private SceneObject? attacker, victim;
    private RigAnimator rig = null!;
    private WeaponTrail? trail;
    private Transform? hand;
    private HealthComponent health = null!;
    private float lastHealth, startDistance, least, fastest, follow;
    private double startedAt, leastAt, fastestAt, writeAt;
    private RigAnimator.Action action;
    private Vector3 victimStart;
    private Vector3? lastTip;
    private string? pending;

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

    public void Begin(string label, SceneObject by, SceneObject on)
    {
        (take, attacker, victim, action, pending) = (label, by, on, RigAnimator.Action.None, null);
        (rig, trail, health) = (by.Get<RigAnimator>()!, by.GetInChildren<WeaponTrail>(), on.Get<HealthComponent>()!);
        (hand, lastHealth) = (by.Transform.Descendant("RightHand"), health.CurrentHealth);
    }

    public void End()
    {
        Flush();
        (attacker, Gap) = (null, StripFrame.NoGap);
    }

    protected override void OnLateUpdate()
    {
        if (attacker == null || victim == null || victim.Get<CharacterBody>() is not { } body) return;
        if (Clock.Now >= writeAt) Flush();
        Follow();
        if (!TryGetBlade(out var hilt, out var tip)) return;
        var (capsule, me) = (BodyCapsule.Of(body), attacker.Transform);
        var (gap, tipGap) = (capsule.Gap(hilt, tip), capsule.Gap(tip));
        Gap = gap;
        if (pending is not null) follow = MathF.Min(follow, gap);
        if (action != RigAnimator.Action.None) Approach(gap, me.PointToLocal(tip));
        var hit = health.CurrentHealth < lastHealth - .01f;
        if (hit && action != RigAnimator.Action.None) Strike(gap, tipGap);
        lastHealth = health.CurrentHealth;
        var way = me.DirectionToLocal((tip - hilt).Unit());
        Frames.Add(Row($"{take}\t{Clock.Now:0.000}\t{rig.Describe()}\t{Distance():0.00}\t{gap:0.00}\t{tipGap:0.00}\t{(hit ? 1 : 0)}\t")
            + Row($"{Written(me.PointToLocal(hilt))}\t{Written(way)}\t{tip.Y - me.Position.Y:0.00}"));
    }

    /// <summary>Finds the blade by its trail, or else takes the line from the hand to the far end of what it holds.</summary>
    private bool TryGetBlade(out Vector3 hilt, out Vector3 tip)
    {
        if (trail != null && trail.TryGetBlade(out hilt, out tip)) return true;
        (hilt, tip) = (default, default);
        if (hand == null || hand.Owner.GetInChildren<MeshRenderer>() is not { Mesh: { } mesh } held) return false;
        var (middle, reach) = (mesh.Bounds.Centre, mesh.Bounds.Extents);
        reach *= reach.X >= reach.Y && reach.X >= reach.Z ? Vector3.UnitX : reach.Y >= reach.Z ? Vector3.UnitY : Vector3.UnitZ;
        var (one, other) = (held.Transform.PointToWorld(middle - reach), held.Transform.PointToWorld(middle + reach));
        hilt = hand.Position;
        tip = Vector3.Distance(one, hilt) > Vector3.Distance(other, hilt) ? one : other;
        return true;
    }

    private static string Row(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);

    private static string Written(Vector3 point) => Row($"({point.X:0.00}, {point.Y:0.00}, {point.Z:0.00})");

    private static string Since(double moment) => moment.ToString("+0.00;-0.00", CultureInfo.InvariantCulture);

    /// <summary>Starts to measure anew when another blow begins.</summary>
    private void Follow()
    {
        var now = NoAttacks.Contains(rig.Current) ? RigAnimator.Action.None : rig.Current;
        if (now != action && now != RigAnimator.Action.None)
        {
            Flush();
            (startedAt, startDistance, victimStart) = (Clock.Now, Distance(), victim!.Transform.Position);
            (least, fastest, fastestAt, lastTip) = (float.MaxValue, 0, startedAt, null);
        }
        action = now;
    }

    private void Approach(float gap, Vector3 tip)
    {
        if (gap < least) (least, leastAt) = (gap, Clock.Now);
        if (lastTip is { } before && Clock.Delta > 0 && Vector3.Distance(tip, before) / Clock.Delta is var speed && speed > fastest)
            (fastest, fastestAt) = (speed, Clock.Now);
        lastTip = tip;
    }

    private void Strike(float gap, float tipGap)
    {
        Flush();
        var (me, him) = (attacker!.Transform, victim!.Transform);
        var way = (him.Position - me.Position) with { Y = 0 };
        var facing = way.Length() > .01f ? Angles.Between(me.Forward with { Y = 0 }, way) : 0;
        var moved = ((him.Position - victimStart) with { Y = 0 }).Length();
        (follow, writeAt) = (gap, Clock.Now + FollowThrough);
        pending = Row($"{take}\t{action}\t{startDistance:0.00}\t{Distance():0.00}\t{tipGap:0.00}\t{gap:0.00}\t{least:0.00}\t")
            + $"{Since(leastAt - Clock.Now)}\t{Since(fastest > 0 ? fastestAt - Clock.Now : 0)}\t{{0}}\t" + Row($"{facing:0}\t{moved:0.00}");
    }

    private void Flush()
    {
        if (pending is null) return;
        var row = pending.Replace("{0}", Row($"{follow:0.00}"));
        pending = null;
        Blows.Add(row);
        var f = row.Split('\t');
        Tell($"contact gap {f[0]} {f[1]}: centres {f[2]} m at the start, {f[3]} m at contact; tip {f[4]} m, blade {f[5]} m off the body; "
            + $"closest {f[6]} m at {f[7]} s; tip fastest at {f[8]} s; follow-through closest {f[9]} m; facing {f[10]} deg; victim moved {f[11]} m");
    }

    private float Distance() => ((victim!.Transform.Position - attacker!.Transform.Position) with { Y = 0 }).Length();
}
