namespace Roguelike.Foes;

public sealed partial class UlmarGiant
{
    /// <summary>Health that a blow must cost to delay the giant's own.</summary>
    private const float MinDelayingLoss = 18;

    /// <summary>Seconds by which all blows together can delay it.</summary>
    private const float MaxWindupPush = .5f;

    /// <summary>Seconds after a flinch in which the giant doesn't flinch again.</summary>
    private const float FlinchLock = 2.5f;

    private double flinchImmuneUntil;

    protected override void HandleWound(float loss)
    {
        var current = Health!.CurrentHealth;
        // At a deadly blow only its death is heard.
        if (loss > 0 && current > 0) JuiceKit.PlayGiantPain(At + Vector3.UnitY * 1.5f, VoiceSeed);
        if (RoguelikeNetworkManager.IsRemoteClient) return;
        if (IsBoss && smith == null && !warlordEnraged && !IsDead && current > 0 && current <= Health.MaxHealth / 2) BeginRage();
        if (blind && !IsDead && loss > 0) Reacquire("struck");
        if (IsDead || affix is UlmarAffix.Colossus or UlmarAffix.Warlord) return;
        if (loss < (WaveManager.OldEnemyMix ? 52 : WaveManager.Tuned(BalanceNumbers.GiantFlinch, FlinchThreshold)))
        {
            if (loss >= MinDelayingLoss) DelayWindup(.22f, MaxWindupPush);
        }
        else Flinch();
    }

    private void DropEverything()
    {
        StopRoutines();
        IsWindingUp = IsAttacking = IsFlinching = twistQueued = false;
        if (Rig != null) Rig.Cancel();
    }

    private void Flinch()
    {
        if (IsFlinching || Clock.Now < flinchImmuneUntil) return;
        flinchImmuneUntil = Clock.Now + FlinchLock;
        if (IsAttacking && !IsWindingUp) return;
        Log.Info(LogMarkers.AttackCancelled);
        DropEverything();
        Run(FlinchRoutine());
    }

    private IEnumerator<Wait> FlinchRoutine()
    {
        IsFlinching = true;
        if (LastBlow(.3f) is { } blow) Transform.Rotation = Rotations.Look(-blow);
        if (Rig != null) Rig.Stagger(.52f, 16);
        yield return Wait.Seconds(.52f);
        IsFlinching = false;
    }

    /// <summary>Returns the direction of the last blow, or null if it is too long ago.</summary>
    private Vector3? LastBlow(float seconds)
    {
        var knockback = Get<KnockbackReceiver>();
        return knockback != null && Clock.Now - knockback.LastHitTime < seconds && knockback.LastHitDirection.LengthSquared() > .01f
            ? knockback.LastHitDirection
            : null;
    }

    protected override void Fall()
    {
        if (oneEyed) ReportVision();
        var size = Transform.Scale.Y;
        JuiceKit.PlayGiantDeath(At + Vector3.UnitY * 2, VoiceSeed);
        JuiceKit.SlamDust(At, 1);
        ImpactFx.DeathPuff(At + Vector3.UnitY * .6f, .9f * size);
        var blow = LastBlow(.5f) ?? -Forward;
        if (Gore.Off) BloodSplats.Kill(At, blow, size);
        else Gore.GiantKilled(At, blow, Self != null ? Math.Clamp((Self.AimPoint.Position.Y - At.Y) / MeleeStrike.ManAimHeight, 1, 4) : 2.1f);
        GameFeel.ShakeAt(At, .16f, .22f, 22);
        if (RoguelikeNetworkManager.IsRemoteClient) return;
        if (raging) CoolDown();
        Run(SinkRoutine());
    }

    private IEnumerator<Wait> SinkRoutine()
    {
        if (Walker != null) Walker.Enabled = false;
        // He may die in the middle of a leap.
        for (float rested = 0, fallSpeed = 0; rested < 1.3f; rested += Clock.Delta)
        {
            fallSpeed -= PhysicsSpace.Main.Gravity.Y * Clock.Delta;
            Transform.Position = At with { Y = MathF.Max(At.Y - fallSpeed * Clock.Delta, MathF.Min(At.Y, 0)) };
            yield return Wait.Frame;
        }
        for (var sinking = 0f; sinking < .5f; sinking += Clock.Delta)
        {
            Transform.Position -= Vector3.UnitY * (4 * Clock.Delta);
            yield return Wait.Frame;
        }
        Vanish();
    }
}
