namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>Metres a second from which a thrall runs and can't brace himself behind a shield.</summary>
    private const float BraceSpeed = 1.8f;

    /// <summary>
    /// Seconds after an obstacle in which one of the last few thralls goes straight for his target. If he fanned out at once, he would walk
    /// against it again.
    /// </summary>
    private const float StraightSeconds = 1.5f;

    /// <summary>Most thralls who do so. If a crowd did, it would come from one side.</summary>
    private const int LastFew = 3;

    private float steerAngle, baseMoveSpeed = -1, baseAttackCooldown = -1;
    private double runningUntil, fansOutAt;
    private int nextSteerFrame;

    /// <summary>Slows the thrall to a share of his usual speed; 1 restores it.</summary>
    public void SlowTo(float fraction)
    {
        if (baseMoveSpeed < 0) baseMoveSpeed = MoveSpeed;
        MoveSpeed = baseMoveSpeed * Math.Clamp(fraction, .15f, 1);
    }

    /// <summary>Sets how often the thrall attacks, as a multiple of his usual rate.</summary>
    public void SetUrgency(float multiplier)
    {
        if (baseAttackCooldown < 0) baseAttackCooldown = AttackCooldown;
        AttackCooldown = baseAttackCooldown / MathF.Max(multiplier, .2f);
    }

    /// <summary>Walks for one frame: the longer the direction, the faster.</summary>
    /// <param name="isFree">Whether the thrall needn't look for obstacles, since none is in the way.</param>
    internal void Step(Vector3 direction, bool isFree = false)
    {
        if (isFree) steerAngle = 0;
        // Finding the way around obstacles costs much, so a thrall does it only in every other frame.
        else if (Clock.Frame >= nextSteerFrame)
        {
            nextSteerFrame = Clock.Frame + 2;
            steerAngle = Angles.Signed(direction, SteerAssist.Around(At, direction, 2.5f), Vector3.UnitY);
            if (steerAngle != 0 && Living.Count(static thrall => !thrall.HasChangedSides) <= LastFew) fansOutAt = Clock.Now + StraightSeconds;
        }
        var steered = steerAngle == 0 ? direction : Vector3.Transform(direction, Rotations.About(Vector3.UnitY, steerAngle));
        if (steered.Length() * MoveSpeed >= BraceSpeed) runningUntil = Clock.Now + .25f;
        Walk(steered * MoveSpeed);
        FreeIfStuck(direction);
    }

    /// <summary>Walks nearer to the target.</summary>
    /// <param name="reach">Metres from the target from which he needn't get nearer.</param>
    /// <param name="fansOut">Whether the thrall bends his way aside, so that a crowd comes from several sides.</param>
    private void Approach(Vector3 toTarget, float reach, bool fansOut)
    {
        var free = WayPastObstacles(toTarget, reach);
        var direction = free ?? ArenaPassage.WayTo(At, toTarget);
        // Nobody fans out on his way into a gorge or out of it.
        if (fansOut && free is null && Clock.Now >= fansOutAt && direction == toTarget && !ArenaPassage.IsInAny(Target!.Position))
            direction = Vector3.Transform(toTarget, Rotations.About(Vector3.UnitY, flankAngleOffset));
        Face(direction);
        Step(direction.Unit(), isFree: free is not null);
    }

    /// <summary>Circles around the target while too many thralls already swing at it.</summary>
    private void AwaitTurn(Vector3 toTarget)
    {
        Face(toTarget);
        var side = Vector3.Cross(Vector3.UnitY, toTarget).Unit();
        Step((flankAngleOffset < 0 ? -side : side) * .35f);
    }
}
