using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Logs how a body holds itself, its shield and its weapon: whenever a blow lands or a stone leaves the hand, and at regular intervals.
/// </summary>
internal sealed class PostureLog(RunDriver driver, SceneObject subject, string take)
{
    private const int ShieldEvery = 60, HeroEvery = 8;

    /// <summary>Metres a second from which on a weapon's tip counts as swung.</summary>
    private const float MinSwingSpeed = 2;

    private readonly Transform actor = subject.Transform;
    private readonly RigAnimator? rig = subject.Get<RigAnimator>();
    private float standingHipHeight;
    private double lastTipTime;
    private Vector3? lastTip;

    /// <param name="floor">Height of the ground on which the body stands.</param>
    /// <param name="withProps">Whether to describe a hero's shield and weapon as well.</param>
    public void Tell(StripFrame frame, float floor, bool withProps)
    {
        standingHipHeight = MathF.Max(standingHipHeight, frame.Hips);
        if (frame.Hit && frame.Tip > -1)
            driver.LogEvent(
                $"contact {take} t={frame.T:0.000}: tip {frame.Tip:0.000} m above ground, hips {frame.Hips:0.00} of stance "
                + $"{standingHipHeight:0.00} ({frame.Hips / MathF.Max(standingHipHeight, .01f):0%}), head {frame.Head:0.00}, "
                + $"clip {frame.Clip}, scale {actor.Scale.Y:0.00}");
        var shield = actor.Descendant("Shield").OrNull();
        if (shield is not null && (frame.Hit || frame.Index % ShieldEvery == 0))
            driver.LogEvent($"shield {take} t={frame.T:0.00} [{frame.Clip}]: {DescribeHeldShield(shield)}");
        if (frame.Release)
            driver.LogEvent($"release {take} t={frame.T:0.000}: clip {frame.Clip}, projectile spawn gap to hand {frame.ReleaseGap:0.00} m");
        if (!withProps || subject.Get<PlayerController>() == null) return;
        var axe = DescribeAxe(floor);
        if (frame.Hit || frame.Index % HeroEvery == 0)
            driver.LogEvent(
                $"props {take} #{frame.Index} [{frame.Clip}]{(frame.Hit ? " HIT" : "")}: "
                + $"bend {AngleFromVertical("Hips", "Head"):0} deg (hips to head off upright), "
                + $"upper {AngleFromVertical("Spine02", "Head"):0} deg (chest to head);"
                + (shield is null ? "" : DescribeShield(shield, floor)) + axe);
    }

    /// <summary>Returns by how many degrees the line from one bone to another is off the vertical.</summary>
    private float AngleFromVertical(string low, string high) =>
        Angles.Between(actor.Descendant(high)!.Position - actor.Descendant(low)!.Position, Vector3.UnitY);

    private float AngleFromFront(Vector3 direction) => Angles.Between(Ground.Flat(direction), Ground.Flat(actor.Forward));

    private string DescribeHeldShield(Transform shield)
    {
        var arm = shield.Parent!;
        var forearmMiddle = arm.Children is [var hand, ..] ? (arm.Position + hand.Position) / 2 : arm.Position;
        return $"on {arm.Name}, {Vector3.Distance(shield.Position, forearmMiddle):0.000} m from the forearm's middle, facing "
            + $"{AngleFromFront(shield.Forward):0} deg off the body's front, centre {actor.PointToLocal(shield.Position).Y:0.00} m up";
    }

    private string DescribeShield(Transform shield, float floor)
    {
        var bounds = shield.Owner.GetInChildren<Renderer>() is { } shown ? shown.Bounds : default;
        return $" shield face {AngleFromFront(shield.Forward):0} deg off front (tilt {90 - Angles.Between(shield.Forward, Vector3.UnitY):0}), "
            + $"point {Angles.Between(shield.Right, -Vector3.UnitY):0} deg off down, "
            + $"top {bounds.High.Y - floor:0.00} m bottom {bounds.Low.Y - floor:0.00} m;";
    }

    /// <summary>Describes where the head of an axe is, and by how many degrees its edge is off the front and off the swing.</summary>
    private string DescribeAxe(float floor)
    {
        if (subject.Get<PlayerController>() is not { Class: HeroClass.Axeman } || rig == null || rig.WeaponTip is not { } tip) return "";
        var edge = actor.Descendant("RightHand")!.DirectionToWorld(rig.WeaponEdgeLocal);
        var swing = lastTip is { } previousTip && Clock.Now > lastTipTime ? (tip - previousTip) / (float)(Clock.Now - lastTipTime) : default;
        (lastTip, lastTipTime) = (tip, Clock.Now);
        var localTip = actor.PointToLocal(tip);
        return $" axe head {tip.Y - floor:0.00} m (actor right {localTip.X:0.00} fwd {localTip.Z:0.00}), edge {AngleFromFront(edge):0} deg off front"
            + (swing.Length() > MinSwingSpeed ? $", edge {Angles.Between(edge, swing):0} deg off the head's swing ({swing.Length():0.0} m/s)" : "");
    }
}
