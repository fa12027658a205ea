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
    private const float Swung = 2;

    private readonly Transform actor = subject.Transform;
    private readonly RigAnimator? rig = subject.Get<RigAnimator>();
    private float stance;
    private double headAt;
    private Vector3? head;

    /// <param name="floor">Height of the ground on which the body stands.</param>
    /// <param name="withProps">Whether to describe a hero's shield and weapon as well.</param>
    public void Tell(StripFrame frame, float floor, bool withProps)
    {
        stance = MathF.Max(stance, frame.Hips);
        var when = $"{take} t={frame.T:0.00} [{frame.Clip}]";
        if (frame.Hit && frame.Tip > -1)
            driver.LogEvent(
                $"contact {when}: tip {frame.Tip:0.00} m above ground, hips {frame.Hips:0.00} of stance {stance:0.00} "
                + $"({frame.Hips / MathF.Max(stance, .01f):0%}), head {frame.Head:0.00}, scale {actor.Scale.Y:0.00}");
        var shield = actor.Descendant("Shield").OrNull();
        if (shield is not null && (frame.Hit || frame.Index % ShieldEvery == 0)) driver.LogEvent($"shield {when}: {Held(shield)}");
        if (frame.Release) driver.LogEvent($"release {when}: the stone appears {frame.ReleaseGap:0.00} m from the hand");
        if (!withProps || subject.Get<PlayerController>() == null) return;
        var weapon = DescribeWeapon(floor);
        if (frame.Hit || frame.Index % HeroEvery == 0)
            driver.LogEvent(
                $"props {when}{(frame.Hit ? " HIT" : "")}: bend {AngleFromVertical("Hips", "Head"):0} deg, chest to head {AngleFromVertical("Spine02", "Head"):0} deg"
                + (shield is null ? "" : $"; shield {DescribeShield(shield, floor)}") + weapon);
    }

    /// <summary>Returns by how many degrees the line from one bone to another is off the vertical.</summary>
    private float AngleFromVertical(string low, string high) =>
        Angles.Between(actor.Descendant(high)!.Position - actor.Descendant(low)!.Position, Vector3.UnitY);

    private float AngleFromFront(Vector3 way) => Angles.Between(Ground.Flat(way), Ground.Flat(actor.Forward));

    private string Held(Transform shield)
    {
        var arm = shield.Parent!;
        var middle = arm.Children is [var hand, ..] ? (arm.Position + hand.Position) / 2 : arm.Position;
        return $"on {arm.Name}, {Vector3.Distance(shield.Position, middle):0.00} m from the forearm's middle, facing "
            + $"{AngleFromFront(shield.Forward):0} deg off the body's front, centre {actor.PointToLocal(shield.Position).Y:0.00} m up";
    }

    private string DescribeShield(Transform shield, float floor)
    {
        var box = shield.Owner.GetInChildren<Renderer>() is { } shown ? shown.Bounds : default;
        return $"{AngleFromFront(shield.Forward):0} deg off front, tilt {90 - Angles.Between(shield.Forward, Vector3.UnitY):0}, "
            + $"from {box.Low.Y - floor:0.00} to {box.High.Y - floor:0.00} m";
    }

    /// <summary>Describes where the weapon's tip is, and by how many degrees its edge is off the direction of the swing.</summary>
    private string DescribeWeapon(float floor)
    {
        if (rig == null || rig.WeaponTip is not { } tip || rig.WeaponEdgeLocal == default) return "";
        var edge = actor.Descendant("RightHand")!.DirectionToWorld(rig.WeaponEdgeLocal);
        var swing = head is { } before && Clock.Now > headAt ? (tip - before) / (float)(Clock.Now - headAt) : default;
        (head, headAt) = (tip, Clock.Now);
        var at = actor.PointToLocal(tip);
        return $"; weapon's head {tip.Y - floor:0.00} m up, {at.X:0.00} right, {at.Z:0.00} ahead"
            + (swing.Length() > Swung ? $", edge {Angles.Between(edge, swing):0} deg off its swing of {swing.Length():0.0} m/s" : "");
    }
}
