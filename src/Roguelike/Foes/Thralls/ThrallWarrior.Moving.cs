namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>Metres a second from which a thrall runs and can't brace himself behind a shield.</summary>
    private const float BraceSpeed = 1.8f;

    /// <summary>
    /// Seconds after an obstacle in which a thrall goes straight for his target. If he fanned out at once, he would walk against it again.
    /// </summary>
    private const float StraightSeconds = 1.5f;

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
    internal void Step(Vector3 direction)
    {
        // Finding the way around obstacles costs much, so a thrall does it only in every other frame.
        if (Clock.Frame >= nextSteerFrame)
        {
            nextSteerFrame = Clock.Frame + 2;
            steerAngle = Angles.Signed(direction, SteerAssist.Around(At, direction, 2.5f), Vector3.UnitY);
            if (steerAngle != 0) fansOutAt = Clock.Now + StraightSeconds;
        }
        var steered = steerAngle == 0 ? direction : Vector3.Transform(direction, Rotations.About(Vector3.UnitY, steerAngle));
        if (steered.Length() * MoveSpeed >= BraceSpeed) runningUntil = Clock.Now + .25f;
        Walk(steered * MoveSpeed);
        FreeIfStuck(direction);
    }

    /// <summary>Circles around the target while too many thralls already swing at it.</summary>
    private void AwaitTurn(Vector3 toTarget)
    {
        Face(toTarget);
        var side = Vector3.Cross(Vector3.UnitY, toTarget).Unit();
        Step((flankAngleOffset < 0 ? -side : side) * .35f);
    }
}
