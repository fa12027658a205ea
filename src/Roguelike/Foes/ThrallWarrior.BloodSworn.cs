namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    private const int BarrageCuts = 5;

    private const float BarrageRoar = .7f, BarrageCutWindup = .22f, BarrageAfterCut = .18f, BarrageCutScale = .8f, SpentSeconds = 1.6f,
        AvengeRadius = 20, RoarSeconds = .5f, ChargeSpeed = 9, MaxChargeSeconds = 2.2f;

    private bool frenzied;
    private float spentUntil;

    /// <summary>He raves, or pays for it.</summary>
    public bool InBarrage => frenzied || Spent;

    public bool Spent => Clock.Now < spentUntil;

    public float BerserkWardScale => frenzied ? .5f : Spent ? 1.75f : 1;

    /// <summary>Whoever slays one of his own will have him coming.</summary>
    public void SwearRevenge()
    {
        if (!RoguelikeNetworkManager.IsRemoteClient) AnyFell += HandleKinFell;
    }

    private void EndFrenzy()
    {
        frenzied = false;
        spentUntil = 0;
        if (Rig != null) Rig.ShrugsOffHits = false;
    }

    /// <summary>Five cuts in a row that no blow interrupts, and then no breath left.</summary>
    private IEnumerator<Wait> BarrageRoutine()
    {
        Attacking = frenzied = true;
        if (Rig != null) Rig.ShrugsOffHits = true;
        JuiceKit.PlayWarCry(At + Vector3.UnitY * 1.6f, Voice);
        Log.Info("[Roguelike] berserker roars");
        int landed = 0, guarded = 0;
        for (var cut = 1; cut <= BarrageCuts; cut++)
        {
            var windup = cut == 1 ? BarrageRoar : BarrageCutWindup;
            BeginWindup(Windup.Strike, windup);
            if (Rig != null) Rig.Windup(RigAnimator.Action.Lunge, windup);
            while (Clock.Now < StrikeAt)
            {
                Pursue(Target, cut > 1 ? 1 : 0);
                yield return Wait.Frame;
            }
            IsWindingUp = false;
            var hero = SceneQuery.Nearest<PlayerController>(At);
            var met = hero != null && hero.IsGuarding;
            var dealt = LandCut(-1, BarrageAfterCut, BarrageCutScale);
            if (dealt > 0) landed++;
            if (met) guarded++;
            Log.Info($"[Roguelike] berserker cut {cut}/{BarrageCuts}: dealt {dealt:F1}{(met ? " guarded" : "")}");
            yield return Wait.Seconds(BarrageAfterCut);
        }
        frenzied = false;
        if (Rig != null)
        {
            Rig.ShrugsOffHits = false;
            Rig.Cancel();
        }
        spentUntil = Clock.Now + SpentSeconds;
        Bow(24);
        Log.Info($"[Roguelike] berserker spent: {landed}/{BarrageCuts} cuts landed, {guarded} met by a raised guard");
        yield return Wait.For(RestorePosture(SpentSeconds));
        Attacking = false;
        nextAttackTime = Clock.Now + AttackCooldown;
    }

    private void Pursue(CombatTargetComponent? prey, float pace)
    {
        if (prey == null) return;
        var way = WayTo(prey.Position);
        Face(way);
        if (pace > 0 && way.Length() > AttackRange) Step(way.Unit() * pace);
    }

    private void HandleKinFell(ThrallWarrior fallen)
    {
        if (IsDead || fallen == this || InBarrage || IsPacified || Clock.Now < staggeredUntil) return;
        if (Self == null || fallen.Self == null || Self.Team != fallen.Self.Team) return;
        if (Ground.DistanceSquared(At, fallen.At) > AvengeRadius * AvengeRadius) return;
        var hero = SceneQuery.Nearest<PlayerController>(fallen.At);
        if (hero == null || hero.Targetable == null || !hero.Targetable.IsAlive || !hero.Targetable.IsHostileTo(Self.Team)) return;
        BreakOff();
        Run(AvengeRoutine(hero.Targetable));
    }

    private IEnumerator<Wait> AvengeRoutine(CombatTargetComponent prey)
    {
        Attacking = true;
        Target = prey;
        var distance = WayTo(prey.Position).Length();
        var charge = Math.Clamp((distance - AttackRange) / ChargeSpeed, .1f, MaxChargeSeconds);
        var started = Clock.Now;
        BeginWindup(Windup.Strike, RoarSeconds + charge, firm: true);
        if (Rig != null) Rig.Windup(RigAnimator.Action.Lunge, RoarSeconds + charge);
        JuiceKit.PlayWarCry(At + Vector3.UnitY * 1.6f, Voice);
        Log.Info("[Roguelike] blood-sworn avenges");
        while (Clock.Now < StrikeAt && prey != null)
        {
            Pursue(prey, Clock.Now - started > RoarSeconds ? ChargeSpeed / MathF.Max(MoveSpeed, .1f) : 0);
            yield return Wait.Frame;
        }
        IsWindingUp = false;
        if (!IsDead && prey != null && prey.IsAlive) LandCut(-1, .25f, 1);
        else if (Rig != null) Rig.Cancel();
        yield return Wait.Seconds(.25f);
        Attacking = false;
        nextAttackTime = Clock.Now + AttackCooldown;
    }
}
