namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>From this speed on he runs and can't brace behind a shield.</summary>
    private const float BraceSpeed = 1.8f;

    private float steerAngle, baseMoveSpeed = -1, baseAttackCooldown = -1;
    private double runningUntil;
    private int nextSteerFrame;

    /// <summary>Slows him to a share of his own pace; 1 gives it back.</summary>
    public void SlowTo(float fraction)
    {
        if (baseMoveSpeed < 0) baseMoveSpeed = MoveSpeed;
        MoveSpeed = baseMoveSpeed * Math.Clamp(fraction, .15f, 1);
    }

    /// <summary>How eagerly he attacks; 1 is his own way.</summary>
    public void SetUrgency(float multiplier)
    {
        if (baseAttackCooldown < 0) baseAttackCooldown = AttackCooldown;
        AttackCooldown = baseAttackCooldown / MathF.Max(multiplier, .2f);
    }

    /// <summary>One frame of walking; a longer direction is a faster step.</summary>
    internal void Step(Vector3 direction)
    {
        if (Clock.Frame >= nextSteerFrame)
        {
            nextSteerFrame = Clock.Frame + 2;
            steerAngle = Angles.Signed(direction, SteerAssist.Around(At, direction, 2.5f), Vector3.UnitY);
        }
        var steered = steerAngle == 0 ? direction : Vector3.Transform(direction, Turns.About(Vector3.UnitY, steerAngle));
        if (steered.Length() * MoveSpeed >= BraceSpeed) runningUntil = Clock.Now + .25f;
        Walk(steered * MoveSpeed);
        WatchForWedges(direction);
    }

    /// <summary>Too many already swing at him: he circles until one has struck.</summary>
    private void AwaitTurn(Vector3 toTarget)
    {
        Face(toTarget);
        var side = Vector3.Cross(Vector3.UnitY, toTarget).Unit();
        Step((flankAngleOffset < 0 ? -side : side) * .35f);
    }
}
