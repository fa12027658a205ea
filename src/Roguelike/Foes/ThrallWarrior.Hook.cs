namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    private const float HurlMin = 4, HurlMax = 10, HurlWindup = .8f, HookSpeed = 24, HookWidth = 1.2f, HurlCooldown = 6,
        HookDamageScale = .5f, HookStop = 1.6f;

    private LineRenderer? hook;
    private float hookLength, nextHurlTime;

    private static float HookFlightSpeed => HookSpeed * RunDifficulty.EnemyProjectileSpeed(RunDifficulty.Current);

    private Vector3 SlingOrigin => At + Vector3.UnitY * 1.4f + Forward * .4f;

    private bool TryHurl(Vector3 toTarget, float distance)
    {
        if (!Driven || distance is < HurlMin or > HurlMax || Clock.Now < nextHurlTime) return false;
        nextHurlTime = Clock.Now + HurlCooldown;
        Run(HurlRoutine(toTarget.Unit(), distance));
        return true;
    }

    private IEnumerator<Wait> HurlRoutine(Vector3 direction, float distance)
    {
        Attacking = true;
        Transform.Rotation = Turns.Look(direction);
        hookLength = MathF.Min(distance + 1.5f, 11);
        BeginWindup(Windup.Throw, HurlWindup);
        if (Rig != null) Rig.Strike(RigAnimator.Action.Throw, HurlWindup, .3f, SlingOrigin);
        JuiceKit.DangerLane(At, direction, hookLength, HookWidth, hookLength / HookFlightSpeed + HurlWindup);
        Log.Info("[Roguelike] chain-hurler winds up");
        yield return Wait.Seconds(HurlWindup);
        IsWindingUp = false;
        JuiceKit.PlayChainCast(At);
        yield return Wait.For(FlyHook(direction, hookLength));
        Attacking = false;
        nextAttackTime = Clock.Now + AttackCooldown * .5f;
    }

    private IEnumerator<Wait> FlyHook(Vector3 direction, float length)
    {
        var line = HookLine();
        line.Enabled = true;
        try
        {
            var outcome = "";
            var reach = 0f;
            while (reach < length && outcome.Length == 0 && !IsDead)
            {
                reach = MathF.Min(length, reach + HookFlightSpeed * Clock.Delta);
                var tip = Stretch(line, direction, reach);
                if (HasLivingTarget && Ground.Distance(Target!.Position, tip) < MeleeStrike.BodyRadius(Target) + .6f)
                    outcome = Catch(Target, tip, direction);
                yield return Wait.Frame;
            }
            Log.Info($"[Roguelike] chain-hurler hook {(outcome.Length > 0 ? outcome : "missed")}");
            while (reach > 0 && !IsDead)
            {
                reach -= 1.5f * HookFlightSpeed * Clock.Delta;
                Stretch(line, direction, MathF.Max(reach, 0));
                yield return Wait.Frame;
            }
        }
        finally
        {
            if (line != null) line.Enabled = false;
        }
    }

    private Vector3 Stretch(LineRenderer line, Vector3 direction, float reach)
    {
        var tip = At + direction * reach + Vector3.UnitY * 1.1f;
        line.SetPoints([SlingOrigin, tip]);
        return tip;
    }

    private string Catch(CombatTargetComponent victim, Vector3 tip, Vector3 direction)
    {
        var dealt = MeleeStrike.ArcDamage(
            Self, tip - direction * .6f, direction, HookStop, 120, AttackDamage * ChainDamageScale * HookDamageScale);
        if (dealt <= 0) return "dodged";
        JuiceKit.PlayClang(tip);
        var hero = victim.Get<PlayerController>();
        if (hero != null && hero.IsGuarding) return $"guarded: dealt {dealt:F1}";
        var way = -WayTo(victim.Position);
        var pull = MathF.Max(way.Length() - HookStop, 0);
        var knockback = victim.Get<KnockbackReceiver>();
        if (knockback != null) knockback.ApplyKnockback(way, pull);
        return $"caught: dealt {dealt:F1}, pulled {(knockback != null ? pull : 0):F1} m";
    }

    private LineRenderer HookLine()
    {
        if (hook != null) return hook;
        hook = new SceneObject("ChainHook", Transform).Add<LineRenderer>();
        hook.Material = new(Shader.Find("Sprites/Default"));
        hook.Width = Curve.Level(.07f);
        hook.Colours = Gradient.Line(GiantChain.Iron, GiantChain.Ember);
        return hook;
    }
}
