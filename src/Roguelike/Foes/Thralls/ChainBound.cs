namespace Roguelike.Foes;

/// <summary>
/// A thrall on a giant's chain, who is stronger until the giant falls. He throws the chain's loose end to pull his target close.
/// </summary>
public sealed class ChainBound : ThrallAbility
{
    /// <summary>Factor for the thrall's health.</summary>
    private const float Toughness = 1.4f;

    /// <summary>Metres to the target from which he throws the hook.</summary>
    private const float HurlMin = 4, HurlMax = 10;

    /// <summary>Seconds of the wind-up for a throw.</summary>
    private const float HurlWindup = .8f;

    /// <summary>Seconds between the beginnings of two throws.</summary>
    private const float HurlCooldown = 6;

    /// <summary>Metres a second at which the hook flies, before the factor of the difficulty.</summary>
    private const float HookSpeed = 24;

    /// <summary>Metres across the lane that warns of the hook.</summary>
    private const float HookWidth = 1.2f;

    /// <summary>Metres that the hook strikes at its tip, and to the thrall up to which it pulls a victim.</summary>
    private const float HookStop = 1.6f;

    /// <summary>Share of a cut's damage that the hook does.</summary>
    private const float HookDamageScale = .5f;

    private UlmarGiant? master;
    private GiantChain? chain;
    private LineRenderer? hook;
    private float hookLength, shownThrow;
    private double nextHurlTime;

    public override float DamageFactor => Driven ? 1.25f : 1;

    public override float TakenFactor => Driven ? .75f : 1;

    public override float WindupFactor => Driven ? .85f : 1;

    public override float ThrowReach => hookLength;

    private static float FlightSpeed => HookSpeed * RunDifficulty.EnemyProjectileSpeed(RunDifficulty.Current);

    /// <summary>Whether a giant still holds the chain.</summary>
    private bool Driven => master != null && !Thrall.IsDead;

    private Vector3 Hand => At + Vector3.UnitY * 1.4f + Transform.Forward * .4f;

    public override bool TryAct(Vector3 toTarget, float distance)
    {
        if (!Driven || distance is < HurlMin or > HurlMax || Clock.Now < nextHurlTime) return false;
        nextHurlTime = Clock.Now + HurlCooldown;
        Thrall.Run(Hurl(toTarget.Unit(), distance));
        return true;
    }

    public override void ShowThrow(float range, bool released)
    {
        if (released) ShowHook();
        shownThrow = range;
        if (range > 0) Thrall.Run(AwaitHook());
    }

    /// <summary>Takes the chain off without a sound, as if he had never worn it.</summary>
    public void TakeOffChain()
    {
        ForgetMaster();
        if (chain != null) chain.Drop();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var giant = SceneQuery.Nearest<UlmarGiant>(At, static giant => !giant.IsDead);
        if (giant == null) return;
        master = giant;
        Thrall.Toughen(Toughness);
        nextHurlTime = Clock.Now + Chance.Between(1, 3);
        if (giant.Health != null) giant.Health.OnDeath += BreakFree;
        var neck = Transform.Descendant("NeckTwist01");
        chain = GiantChain.Attach(neck != null ? neck : Transform, giant.Transform, Thrall);
        Log.Info($"[Roguelike] chain-bound buff on: cut x{DamageFactor}, blows taken x{TakenFactor}, windup x{WindupFactor}");
    }

    protected override void OnDestroy() => ForgetMaster();

    private void ForgetMaster()
    {
        if (master == null) return;
        if (master.Health != null) master.Health.OnDeath -= BreakFree;
        master = null;
    }

    /// <summary>Called when the giant dies. The thrall joins the heroes against those who held him.</summary>
    private void BreakFree()
    {
        ForgetMaster();
        if (chain != null) chain.Snap();
        if (Thrall.IsDead || RoguelikeNetworkManager.IsRemoteClient) return;
        var hero = SceneQuery.Nearest<PlayerController>(At);
        if (hero == null || hero.IsConcealed || hero.Targetable == null) return;
        Thrall.ChangeSides(hero.Targetable.Team);
        JuiceKit.PlayEverywhere(SharedSound.Horn, At);
        Log.Info("[Roguelike] chain-bound freed");
    }

    /// <summary>Shows the hook when a guest must react to it, since the news that it was thrown may arrive later.</summary>
    private IEnumerator<Wait> AwaitHook()
    {
        while (Clock.Now < Thrall.StrikeAt) yield return Wait.Frame;
        ShowHook();
    }

    private void ShowHook()
    {
        // On a guest's machine the thrall has no target, so the hook only flies.
        if (shownThrow > 0) Thrall.Run(Fly(Transform.Forward, shownThrow));
        shownThrow = 0;
    }

    private IEnumerator<Wait> Hurl(Vector3 direction, float distance)
    {
        Thrall.IsAttacking = true;
        Transform.Rotation = Rotations.Look(direction);
        hookLength = MathF.Min(distance + 1.5f, 11);
        Thrall.BeginWindup(Windup.Throw, HurlWindup, firm: true);
        if (Thrall.Rig != null) Thrall.Rig.Strike(RigAnimator.Action.Throw, HurlWindup, .3f, Hand);
        using var warning = JuiceKit.PlayEverywhere(
            Danger.Lane(At, direction, hookLength, HookWidth, hookLength / FlightSpeed + HurlWindup));
        Log.Info("[Roguelike] chain-hurler winds up");
        yield return Wait.Seconds(HurlWindup);
        Thrall.IsWindingUp = false;
        JuiceKit.PlayEverywhere(SharedSound.ChainCast, At);
        yield return Wait.For(Fly(direction, hookLength));
        Thrall.IsAttacking = false;
        Thrall.Rest(.5f);
    }

    /// <summary>Throws the hook and pulls it back, with the victim that it has caught.</summary>
    private IEnumerator<Wait> Fly(Vector3 direction, float length)
    {
        var line = HookLine();
        line.Enabled = true;
        try
        {
            var outcome = "";
            var reach = 0f;
            while (reach < length && outcome.Length == 0 && !Thrall.IsDead)
            {
                reach = MathF.Min(length, reach + FlightSpeed * Clock.Delta);
                var tip = Stretch(line, direction, reach);
                var target = Thrall.Target;
                if (target != null && target.IsAlive
                    && Ground.Distance(target.Position, tip) < MeleeStrike.BodyRadius(target) + .6f)
                    outcome = Catch(target, tip, direction);
                yield return Wait.Frame;
            }
            // A guest's machine doesn't know what the hook catches.
            if (!RoguelikeNetworkManager.IsRemoteClient)
                Log.Info($"[Roguelike] chain-hurler hook {(outcome.Length > 0 ? outcome : "missed")}");
            while (reach > 0 && !Thrall.IsDead)
            {
                reach -= 1.5f * FlightSpeed * Clock.Delta;
                Stretch(line, direction, MathF.Max(reach, 0));
                yield return Wait.Frame;
            }
        }
        finally
        {
            if (line != null) line.Enabled = false;
        }
    }

    /// <summary>Draws the chain from the hand to the hook, and returns the hook's place.</summary>
    private Vector3 Stretch(LineRenderer line, Vector3 direction, float reach)
    {
        var tip = At + direction * reach + Vector3.UnitY * 1.1f;
        line.SetPoints([Hand, tip]);
        return tip;
    }

    /// <summary>Strikes a victim with the hook and pulls it close. Returns for the log what came of it.</summary>
    private string Catch(CombatTargetComponent victim, Vector3 tip, Vector3 direction)
    {
        var dealt = MeleeStrike.ArcDamage(
            Thrall.Self, tip - direction * .6f, direction, HookStop, 120, new(Thrall.AttackDamage * DamageFactor * HookDamageScale));
        if (dealt <= 0) return "dodged";
        JuiceKit.PlayEverywhere(SharedSound.Clang, tip);
        var hero = victim.Get<PlayerController>();
        if (hero != null && hero.IsGuarding) return $"guarded: dealt {dealt:F1}";
        var offset = Ground.Flat(At - victim.Position);
        var pull = MathF.Max(offset.Length() - HookStop, 0);
        var knockback = victim.Get<KnockbackReceiver>();
        if (knockback != null) knockback.ApplyKnockback(offset, pull);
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
