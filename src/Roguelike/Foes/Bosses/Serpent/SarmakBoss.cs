namespace Roguelike.Foes;

/// <summary>
/// Sartal Sarmak, the fire serpent, a great boss. An invisible giant carries his health, while heroes fight the serpent's body. Its
/// coils halve the damage of every blow. Its throat takes far more, but can only be hit while fire gathers there, or after a bite that
/// a hero has dodged.
/// </summary>
public sealed partial class SarmakBoss : GreatBoss, IDirectionalDefense
{
    /// <summary>Metres from the base of the neck to the farthest hero beyond which the serpent may throw a volley.</summary>
    private const float VolleyRange = 10;

    /// <summary>Metres that a ring of fire spreads.</summary>
    private const float RingReach = 12;

    /// <summary>Degrees that a sweep covers in the third phase.</summary>
    private const float WideSweep = 220;

    /// <summary>Factors for damage to the bared throat and to all other parts.</summary>
    private const float ThroatFactor = 3, CoilFactor = .5f;

    /// <summary>Share of <see cref="Damage"/> that burning costs a hero each second.</summary>
    private const float BurnShare = .04f;

    /// <summary>Seconds after which the sweeping fire hurts again. Where it turns fast, it does so sooner.</summary>
    private const float SweepTick = .2f;

    private SerpentRig rig = null!;
    private SarmakMoves moves = null!;
    private float closeDamage, throatReach;
    private double nextAttackAt, nextFlameTick, nextSweepTick, nextRingAt, nextTailAt, throatUntil = -1;
    // Direction in which the sweeping fire hurt last.
    private Vector3 sweptTo;
    private string? lastMove;
    private int openings, throatHits, coilHits, healthChanges;

    public override UltimateBoss Definition => UltimateBoss.Sarmak;

    public bool ThroatBared => (moves.ThroatBared || Clock.Now < throatUntil) && !Health.IsDead;

    protected override string FightSummary => $"; throat {openings} openings, {throatHits} hits, coil {coilHits} hits";

    /// <summary>Factor for the pauses between attacks while the serpent rages.</summary>
    private static float RagePause => WaveManager.Tuned(BalanceNumbers.SarmakRagePause, .5f * UlmarGiant.EpicRage(.7f, 1));

    /// <summary>Factor for how often the serpent sends rings of fire while it rages.</summary>
    private static float RageRingRate => UlmarGiant.EpicRage(1.4f, 1);

    /// <summary>Damage of which each of the serpent's moves does a share.</summary>
    private float Damage => Giant.AttackDamage * (moves.Raging ? UlmarGiant.EpicRage(UlmarGiant.BossRageDamage, 1) : 1);

    public static void Make(UlmarGiant giant) => giant.Add<SarmakBoss>().BecomeSerpent();

    /// <summary>Finds the first exposed throat in the scene.</summary>
    public static bool BaredThroat(out Vector3 at)
    {
        foreach (var boss in SceneQuery.All<SarmakBoss>())
        {
            var throat = boss.rig.Throat;
            if (throat == null || !boss.ThroatBared) continue;
            at = throat.Position;
            return true;
        }
        at = default;
        return false;
    }

    /// <summary>Returns the factor for a blow's damage.</summary>
    /// <param name="toThroat">Metres from the attacker to the throat, which he can strike within <paramref name="reach"/>.</param>
    public static float HitMultiplier(bool bared, float toThroat, float reach) => bared && toThroat <= reach ? ThroatFactor : CoilFactor;

    public float MitigateFrom(Vector3 attackerPosition, CombatTargetComponent? attacker, Blow blow)
    {
        var throat = rig.Throat;
        if (throat == null) return 1;
        var distance = Vector3.Distance(attackerPosition + Vector3.UnitY * 1.1f, throat.Position);
        var factor = HitMultiplier(ThroatBared, distance, throatReach);
        if (factor > 1)
        {
            throatHits++;
            JuiceKit.PlayEverywhere(SharedSound.WeakSpot, throat.Position);
        }
        else coilHits++;
        if (ThroatBared)
            Log.Info(
                $"[Sarmak] blow while bared: {distance:0.0} m from the throat (throat {throat.Position.Y:0.0} m up), x{factor}");
        return factor;
    }

    protected override void OnUpdate()
    {
        ShowThroat();
        if (Health.IsDead || moves.Busy || Clock.Now < nextAttackAt) return;
        var (nearest, near, far) = FindHeroes();
        if (nearest == null) return;
        rig.Target = nearest.Transform;
        CheckRage();
        var coilDistance = Ground.Distance(nearest.Transform.Position, Transform.Position);
        lastMove = Choose(coilDistance, near, far);
        Log.Info($"[Sarmak] picks {lastMove}: nearest hero {near:0.0} m from the neck base, {coilDistance:0.0} m from the coil");
        Run(Attack(lastMove));
    }

    /// <summary>Returns the move that follows at once while the serpent rages, or null.</summary>
    internal static string? RageFollowUp(string move) => move is "bite" or "sweep" or "tail" or "flame" ? "flame" : null;

    /// <summary>Returns the nearest living hero, and how far he and the farthest hero stand from the base of the neck.</summary>
    private (PlayerController? Nearest, float Near, float Far) FindHeroes()
    {
        PlayerController? nearest = null;
        float near = float.MaxValue, far = 0;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (hero.Targetable == null || !hero.Targetable.IsAlive) continue;
            var distance = Ground.Distance(hero.Transform.Position, rig.NeckBasePosition);
            if (distance < near) (nearest, near) = (hero, distance);
            far = MathF.Max(far, distance);
        }
        return (nearest, near, far);
    }

    /// <summary>Chooses the next move by chance, from those that reach a hero.</summary>
    /// <param name="coilDistance">Metres from the coil to the nearest hero.</param>
    /// <param name="near">Metres from the base of the neck to the nearest hero; <paramref name="far"/> to the farthest.</param>
    private string Choose(float coilDistance, float near, float far)
    {
        var roll = Chance.Value;
        var sweepOrFlame = lastMove == "sweep" ? "flame" : "sweep";
        if (Phase >= 2 && Clock.Now >= nextRingAt && coilDistance <= 9) return "ring";
        if (TailCooldown > 0 && Clock.Now >= nextTailAt && coilDistance <= SarmakMoves.TailReach - .5f && roll < .5f) return "tail";
        if (far > VolleyRange && lastMove != "volley" && Chance.Value < (near > VolleyRange ? .6f : .3f)) return "volley";
        if (near <= .95f * rig.Reach)
            return roll < .55f && lastMove != "bite" ? "bite" : roll < .85f ? sweepOrFlame : "flame";
        return near <= SarmakMoves.SweepReach && roll < .6f ? sweepOrFlame : "flame";
    }

    /// <summary>Seconds between two lashes of the tail. They are 0 unless a developer sets them, and the serpent then never lashes.</summary>
    private static float TailCooldown => WaveManager.Tuned(BalanceNumbers.SarmakTailCooldown, 0);

    private IEnumerator<Wait> Attack(string move)
    {
        // No other attack begins before this one is over, which sets the time anew.
        nextAttackAt = float.MaxValue;
        Log.Info($"[Sarmak] attack: {move}, phase {Phase}, t={Clock.Now:0.00}{(moves.Raging ? ", raging" : "")}");
        if (move == "tail") nextTailAt = Clock.Now + TailCooldown;
        if (move == "ring")
            nextRingAt = Clock.Now
                + WaveManager.Tuned(BalanceNumbers.SarmakRingCooldown, 10) * (Phase == 3 ? .7f : 1) / (moves.Raging ? RageRingRate : 1);
        yield return Wait.For(Perform(move));
        if (moves.Raging && UlmarGiant.RageMechanics && !Health.IsDead && RageFollowUp(move) is { } next)
        {
            Log.Info($"[Sarmak] attack: {next}, rage follow-up to the {move}, t={Clock.Now:0.00}, raging");
            yield return Wait.For(Perform(next));
        }
        nextAttackAt = Clock.Now
            + Chance.Between(WaveManager.Tuned(BalanceNumbers.SarmakPauseMin, .5f), WaveManager.Tuned(BalanceNumbers.SarmakPauseMax, 1))
            * (Giant.IsRaging ? RagePause : 1);
    }

    /// <summary>Begins a move, here and on every guest's machine.</summary>
    private Routine Perform(string move)
    {
        Get<NetworkSerpentWire>()?.Play(new(move, moves.Raging, moves.SweepArc, RoguelikeNetworkManager.IdOf(rig.Target), Clock.RealNow));
        return moves.Run(moves.Play(move));
    }

    private void CheckRage()
    {
        if (moves.Raging == Giant.IsRaging) return;
        moves.Raging = Giant.IsRaging;
        Log.Info(moves.Raging
            ? $"[Sarmak] rage at t={Clock.Now:0.00}: windups x{SarmakMoves.RageWindupFactor:0.##} (at least 0.35s), "
                + $"pauses x{RagePause:0.##}, volley +{SarmakMoves.RageVolleyBalls} balls, ring cooldown /{RageRingRate:0.##}, "
                + $"damage x{UlmarGiant.EpicRage(UlmarGiant.BossRageDamage, 1):0.##}"
            : $"[Sarmak] rage ends at t={Clock.Now:0.00}");
    }
}
