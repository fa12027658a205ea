namespace Roguelike.Foes;

/// <summary>
/// A thrall in a frenzy: he strikes five times without being interrupted, and is then exhausted. He charges at a hero who kills one of
/// his own nearby.
/// </summary>
public sealed class BloodSworn : ThrallAbility
{
    private const int CutCount = 5;

    /// <summary>Seconds of the wind-up for the first cut of a frenzy, and for each of the others.</summary>
    private const float FirstWindup = .7f, CutWindup = .22f;

    /// <summary>Seconds of rest after each cut.</summary>
    private const float CutRecovery = .18f;

    /// <summary>Seconds for which the thrall is exhausted after the last cut.</summary>
    private const float SpentSeconds = 1.6f;

    /// <summary>Share of the thrall's damage that each cut does.</summary>
    private const float CutScale = .8f;

    /// <summary>Metres within which the death of another thrall enrages him.</summary>
    private const float AvengeRadius = 20;

    /// <summary>Seconds for which he roars before he charges at a killer.</summary>
    private const float RoarSeconds = .5f;

    /// <summary>Metres a second at which he charges.</summary>
    private const float ChargeSpeed = 9;

    private const float MaxChargeSeconds = 2.2f;

    /// <summary>Seconds that he loses until he runs at full speed. Without them his blow would end a metre before his prey.</summary>
    private const float RunUpSeconds = .2f;

    /// <summary>Seconds before the blow at the end of a long charge at which he raises his blade again.</summary>
    private const float LeapSeconds = .35f;

    /// <summary>Seconds of rest after the blow at the end of a charge.</summary>
    private const float ChargeRecovery = .25f;

    private bool frenzied, raised;
    private double spentUntil;
    private WoundWatch wounds;

    public override bool IsUnstoppable => frenzied || Spent;

    public override float TakenFactor => frenzied ? .5f : Spent ? 1.75f : 1;

    private bool Spent => Clock.Now < spentUntil;

    public override void Cancel()
    {
        frenzied = false;
        spentUntil = 0;
        SetUnstoppable(false);
    }

    public override IEnumerator<Wait> Attack()
    {
        Thrall.IsAttacking = frenzied = true;
        SetUnstoppable(true);
        JuiceKit.PlayEverywhere(SharedSound.WarCry, At + Vector3.UnitY * 1.6f, Owner.Id);
        Log.Info("[Roguelike] berserker roars");
        int landed = 0, guarded = 0;
        for (var cut = 1; cut <= CutCount; cut++)
        {
            var windup = cut == 1 ? FirstWindup : CutWindup;
            Raise(windup);
            while (Clock.Now < Thrall.StrikeAt)
            {
                Pursue(Thrall.Target, cut > 1 ? 1 : 0);
                Swing(CutRecovery);
                yield return Wait.Frame;
            }
            Thrall.IsWindingUp = false;
            var hero = SceneQuery.Nearest<PlayerController>(At);
            var isGuarded = hero != null && hero.IsGuarding;
            var dealt = Thrall.LandCut(CutRecovery, CutScale);
            if (dealt > 0) landed++;
            if (isGuarded) guarded++;
            Log.Info($"[Roguelike] berserker cut {cut}/{CutCount}: dealt {dealt:F1}{(isGuarded ? " guarded" : "")}");
            yield return Wait.Seconds(CutRecovery);
        }
        frenzied = false;
        SetUnstoppable(false);
        if (Thrall.Rig != null) Thrall.Rig.Cancel();
        spentUntil = Clock.Now + SpentSeconds;
        Log.Info($"[Roguelike] berserker spent: {landed}/{CutCount} cuts landed, {guarded} met by a raised guard");
        yield return Wait.For(Thrall.Bow(24, SpentSeconds));
        Thrall.IsAttacking = false;
        Thrall.Rest();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (RoguelikeNetworkManager.IsRemoteClient) return;
        ThrallWarrior.AnyFell += HandleKinFell;
        if (Thrall.Health == null) return;
        wounds = new(Thrall.Health);
        Thrall.Health.OnHealthChanged += LogPunishment;
    }

    protected override void OnDestroy() => ThrallWarrior.AnyFell -= HandleKinFell;

    private void LogPunishment(float current)
    {
        var loss = wounds.Look(Thrall.Health!);
        if (loss > 0 && Spent) Log.Info($"[Roguelike] berserker punished while spent: {loss:F1}{(current <= 0 ? " (slain)" : "")}");
    }

    private void SetUnstoppable(bool on)
    {
        if (Thrall.Rig != null) Thrall.Rig.ShrugsOffHits = on;
    }

    /// <summary>Raises the blade for a blow that lands after some seconds.</summary>
    /// <param name="firm">Whether hits can't delay the blow.</param>
    private void Raise(float seconds, bool firm = false)
    {
        Thrall.BeginWindup(Windup.Strike, seconds, firm);
        if (Thrall.Rig != null) Thrall.Rig.Windup(RigAnimator.Action.Lunge, seconds);
        raised = true;
    }

    /// <summary>Releases the raised blade shortly before the blow lands, so that it is seen moving.</summary>
    private void Swing(float recovery)
    {
        if (!raised || Clock.Now < Thrall.StrikeAt - ThrallWarrior.Whip) return;
        raised = false;
        if (Thrall.Rig != null) Thrall.Rig.Release((float)(Thrall.StrikeAt - Clock.Now), recovery);
    }

    /// <param name="speedFactor">Factor for the thrall's usual speed; at 0 he only turns.</param>
    private void Pursue(CombatTargetComponent? prey, float speedFactor)
    {
        if (prey == null) return;
        var offset = Ground.Flat(prey.Position - At);
        Thrall.Face(offset);
        if (speedFactor > 0 && offset.Length() > Thrall.AttackRange) Thrall.Step(offset.Unit() * speedFactor);
    }

    private void HandleKinFell(ThrallWarrior fallen)
    {
        if (Thrall.IsDead || fallen == Thrall || IsUnstoppable || Thrall.IsPacified || Thrall.IsStaggered) return;
        var (body, kin) = (Thrall.Self, fallen.Self);
        if (body == null || kin == null || body.Team != kin.Team) return;
        if (Ground.DistanceSquared(At, fallen.Transform.Position) > AvengeRadius * AvengeRadius) return;
        var hero = SceneQuery.Nearest<PlayerController>(fallen.Transform.Position);
        if (hero == null || !Hostiles.AreHostile(hero.Targetable, body)) return;
        Thrall.CancelAction();
        Thrall.Run(Avenge(hero.Targetable));
    }

    private IEnumerator<Wait> Avenge(CombatTargetComponent prey)
    {
        Thrall.IsAttacking = true;
        Thrall.Target = prey;
        var distance = Ground.Distance(prey.Position, At);
        var charge = Math.Clamp((distance - Thrall.AttackRange) / ChargeSpeed, .1f, MaxChargeSeconds) + RunUpSeconds;
        var started = Clock.Now;
        Raise(RoarSeconds + charge, firm: true);
        JuiceKit.PlayEverywhere(SharedSound.WarCry, At + Vector3.UnitY * 1.6f, Owner.Id);
        Log.Info("[Roguelike] blood-sworn avenges");
        // His legs stand still while he holds up the blade, which shows only on a long way.
        var runsUntil = charge > 2 * LeapSeconds ? Thrall.StrikeAt - LeapSeconds : started;
        var runs = false;
        while (Clock.Now < Thrall.StrikeAt && prey != null)
        {
            var charges = Clock.Now - started > RoarSeconds;
            if (Thrall.Rig != null && runs != (charges && Clock.Now < runsUntil))
            {
                runs = !runs;
                if (runs) Thrall.Rig.Cancel();
                else Thrall.Rig.Windup(RigAnimator.Action.Lunge, LeapSeconds - ThrallWarrior.Whip);
            }
            Pursue(prey, charges ? ChargeSpeed / MathF.Max(Thrall.MoveSpeed, .1f) : 0);
            Swing(ChargeRecovery);
            yield return Wait.Frame;
        }
        Thrall.IsWindingUp = false;
        if (!Thrall.IsDead && prey != null && prey.IsAlive) Thrall.LandCut(ChargeRecovery);
        else if (Thrall.Rig != null) Thrall.Rig.Cancel();
        yield return Wait.Seconds(ChargeRecovery);
        Thrall.IsAttacking = false;
        Thrall.Rest();
    }
}
