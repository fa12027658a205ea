namespace Roguelike.Foes;

public sealed partial class UlmarGiant
{
    private const float MaxWindupPush = .5f, LeastPush = 18, FlinchLock = 2.5f;

    private WoundWatch wounds;
    private float flinchImmuneUntil;
    private bool flinching;

    private void HandleHealthChanged(float current)
    {
        var loss = wounds.Look(health!);
        if (loss > 0 && !dead) JuiceKit.PlayGiantPain(At + Vector3.UnitY * 1.5f, Voice);
        if (RoguelikeNetworkManager.IsRemoteClient) return;
        if (IsBoss && smith == null && !warlordEnraged && !dead && current > 0 && current <= health!.MaxHealth / 2) BeginRage();
        if (blind && !dead && loss > 0) Reacquire("struck");
        if (dead || affix is UlmarAffix.Colossus or UlmarAffix.Warlord) return;
        if (loss < (WaveManager.OldEnemyMix ? 52 : WaveManager.Tuned(Levers.GiantFlinch, FlinchThreshold))) PushWindup(loss);
        else Flinch();
    }

    /// <summary>A good hit holds a raised fist up a little longer.</summary>
    private void PushWindup(float loss)
    {
        if (!IsWindingUp || loss < LeastPush || windupPushedBy >= MaxWindupPush) return;
        var push = MathF.Min(.22f, MaxWindupPush - windupPushedBy);
        windupPushedBy += push;
        windupUntil += push;
        StrikeAt += push;
        Log.Info("[Roguelike] enemy windup delayed");
    }

    private void Flinch()
    {
        if (flinching || Clock.Now < flinchImmuneUntil) return;
        flinchImmuneUntil = Clock.Now + FlinchLock;
        if (attacking && !IsWindingUp) return;
        Log.Info("[Roguelike] enemy attack cancelled");
        StopRoutines();
        IsWindingUp = attacking = twistQueued = false;
        if (rigAnimator != null) rigAnimator.Cancel();
        Run(FlinchRoutine());
    }

    private IEnumerator<Wait> FlinchRoutine()
    {
        flinching = true;
        if (LastBlow(.3f) is { } blow) Transform.Rotation = Turns.Look(-blow);
        if (rigAnimator != null) rigAnimator.Stagger(.52f, 16);
        yield return Wait.Seconds(.52f);
        flinching = false;
    }

    /// <summary>The way the last blow went, when it is fresh.</summary>
    private Vector3? LastBlow(float within)
    {
        var knockback = Get<KnockbackReceiver>();
        return knockback != null && Clock.Now - knockback.LastHitTime < within && knockback.LastHitDirection.LengthSquared() > .01f
            ? knockback.LastHitDirection
            : null;
    }

    private void HandleDeath()
    {
        if (oneEyed) ReportVision();
        if (dead) return;
        dead = true;
        StopRoutines();
        IsWindingUp = attacking = false;
        var size = Transform.Scale.Y;
        JuiceKit.PlayGiantDeath(At + Vector3.UnitY * 2, Voice);
        JuiceKit.SlamDust(At, 1);
        ImpactFx.DeathPuff(At + Vector3.UnitY * .6f, .9f * size);
        var blow = LastBlow(.5f) ?? -Forward;
        if (Gore.Off) BloodSplats.Kill(At, blow, size);
        else Gore.GiantKilled(At, blow, targetable != null ? Math.Clamp((targetable.AimPoint.Position.Y - At.Y) / 1.2f, 1, 4) : 2.1f);
        GameFeel.ShakeAt(At, .16f, .22f, 22);
        if (!RoguelikeNetworkManager.IsRemoteClient) Run(SinkRoutine());
    }

    private IEnumerator<Wait> SinkRoutine()
    {
        if (controller != null) controller.Enabled = false;
        yield return Wait.Seconds(1.3f);
        for (var sinking = 0f; sinking < .5f; sinking += Clock.Delta)
        {
            Transform.Position -= Vector3.UnitY * (4 * Clock.Delta);
            yield return Wait.Frame;
        }
        OnDied?.Invoke(this);
        Owner.Destroy();
    }
}
