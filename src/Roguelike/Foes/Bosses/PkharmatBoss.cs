namespace Roguelike.Foes;

/// <summary>
/// Pkharmat the Smith, a great boss. He fights like a giant, but his blows burn and his stones are on fire. In between he breathes
/// fire, sends rings of it over the ground and lets it rain. At two thirds and at one third of his health he bursts into flames, unless
/// a heavy blow stops him.
/// </summary>
// Before the giant, who would always begin his next slam first, and leave no time for the moves below.
[Order(-1)]
public sealed partial class PkharmatBoss : GreatBoss, IDirectionalDefense
{
    /// <summary>Share of the slam's damage that burning costs a hero each second, and burning ground each half second.</summary>
    private const float BurnShare = .06f;

    /// <summary>Seconds for which the smith reels after his forge was broken.</summary>
    private const float ReelSeconds = 2;

    /// <summary>Factor for the damage that he takes meanwhile.</summary>
    private const float ReelingTaken = 1.5f;

    /// <summary>Metres and seconds of the fires that slams and slag leave on the ground.</summary>
    private const float PoolRadius = 1.8f, PoolSeconds = 6;

    private const float SparkEvery = 3;

    /// <summary>Seconds between two breaths of fire, or fewer in the last phase.</summary>
    private const float BreathCooldown = 9;

    /// <summary>Factor for how often the smith sends out rings of fire while he rages.</summary>
    private const float RageRingRate = 1.4f;

    /// <summary>Events of the fire inside the smith. Their numbers are sent to guests.</summary>
    internal enum Forge : byte
    {
        Bursts, Breaks, GoesOut,
    }

    private DamageReceiverComponent? receiver;
    private bool transitionDue, bursting, broken, rageSeen;
    private double reelingUntil, nextRingAt, nextRainAt, nextBreathAt, nextSparkAt = double.PositiveInfinity;

    public override UltimateBoss Definition => UltimateBoss.Pkharmat;

    /// <summary>Damage of the smith's slam at the moment.</summary>
    public float Slam => Giant.AttackDamage;

    /// <summary>Damage a second of the fires that the smith sets.</summary>
    public float Burn => Slam * BurnShare * RunDifficulty.EpicBossBurn(RunDifficulty.Current) * RageFactor(1.2f);

    private Vector3 At => Transform.Position;

    private Vector3 Forward => Transform.Forward;

    private CombatTeam? Team => Giant.Self != null ? Giant.Self.Membership.Value : null;

    public static void Make(UlmarGiant giant)
    {
        var smith = giant.Add<PkharmatBoss>();
        giant.MakeSmith(smith);
        smith.Announce("slam", $"burn {smith.Burn:0.0}/s");
    }

    /// <summary>
    /// Lets a heavy blow with a hero's blade break the forge while it is about to burst. For a while he then takes more damage.
    /// </summary>
    public float MitigateFrom(Vector3 attackerPosition, CombatTargetComponent? attacker, Blow blow)
    {
        if (bursting && !broken && blow is { IsHeavy: true, Kind: DamageKind.Blade } && attacker != null && attacker.Get<PlayerController>() != null)
        {
            broken = true;
            reelingUntil = Clock.Now + ReelSeconds;
            Shield(false);
        }
        return Clock.Now < reelingUntil ? ReelingTaken : 1;
    }

    /// <summary>Called when the smith's slam lands. From the second phase on it sets the ground on fire.</summary>
    public void OnSlam(Vector3 at)
    {
        if (Phase >= 2) FireWard.Pool(at, PoolRadius, Slam * BurnShare, PoolSeconds, Team, burst: true);
    }

    public void Kindle(UlmarRock? rock)
    {
        if (rock != null) rock.MakeFiery(Burn);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        receiver = Get<DamageReceiverComponent>();
        nextRingAt = nextRainAt = Clock.Now;
        nextBreathAt = Clock.Now + 4;
    }

    protected override void OnDestroy()
    {
        BurnZone.Clear();
        base.OnDestroy();
    }

    protected override void OnUpdate()
    {
        if (Health.IsDead) return;
        CheckRage();
        if (Giant.IsRaging && Clock.Now >= nextSparkAt && UlmarGiant.RageMechanics)
        {
            nextSparkAt = Clock.Now + WaveManager.Tuned(BalanceNumbers.PkSparkEvery, SparkEvery);
            ThrowSlag();
        }
        if (Giant.Busy) return;
        if (transitionDue)
        {
            transitionDue = false;
            Giant.RunSpecial(Transition());
        }
        else if (Clock.Now >= nextBreathAt && TargetWithin(8, offFacing: 50))
        {
            nextBreathAt = Clock.Now + (Phase == 3 ? .7f : 1) * BreathCooldown;
            Giant.RunSpecial(Breath());
        }
        else if (Phase >= 2 && Clock.Now >= nextRingAt && TargetWithin(12, offFacing: 180)) Giant.RunSpecial(Ring());
        else if (Phase == 3 && Clock.Now >= nextRainAt) Giant.RunSpecial(Rain());
    }

    /// <summary>Whether the target stands so near, and so few degrees to either side of where the smith faces.</summary>
    private bool TargetWithin(float distance, float offFacing)
    {
        if (Giant.Target == null || !Giant.Target.IsAlive) return false;
        var offset = Ground.Flat(Giant.Target.Position - At);
        return offset.Length() <= distance && offset.LengthSquared() > .01f && Angles.Between(Forward, offset) <= offFacing;
    }

    /// <summary>Returns a factor while the smith rages, and 1 otherwise.</summary>
    private float RageFactor(float factor) => Giant.IsRaging ? UlmarGiant.EpicRage(factor, 1) : 1;

    /// <summary>Protects the smith from all damage, or ends that.</summary>
    private void Shield(bool on)
    {
        if (receiver != null) receiver.SetDamageEnabled(!on);
    }

    private void CheckRage()
    {
        if (Giant.IsRaging == rageSeen) return;
        rageSeen = Giant.IsRaging;
        nextSparkAt = rageSeen ? Clock.Now + 1.5f : float.PositiveInfinity;
        // Burns grow by 1.5 in all, since they are a share of the slam, which grows by 1.25 itself.
        Log.Info(rageSeen
            ? $"[Pkharmat] rage at t={Clock.Now:0.0}: the Elder's tempo, damage x{RageFactor(UlmarGiant.BossRageDamage):0.##}, "
                + $"burns x{RageFactor(1.5f):0.##}, ring cooldown /{RageFactor(RageRingRate):0.##} (burn now {Burn:0.0}/s)"
            : $"[Pkharmat] rage ends at t={Clock.Now:0.0}");
    }

    /// <summary>
    /// Begins a phase when health falls to its threshold. Health stops there however hard the blow was, and the smith can't be hurt
    /// until the phase has begun.
    /// </summary>
    protected override void HandleHealth(float current)
    {
        if (current <= 0 || transitionDue || Phase == 3) return;
        var maxHealth = MathF.Max(Health!.MaxHealth, 1);
        var threshold = Phase == 1 ? SecondPhaseHealth : ThirdPhaseHealth;
        if (current / maxHealth > threshold) return;
        Phase++;
        transitionDue = true;
        Shield(true);
        Log.Info($"[Pkharmat] phase {Phase} at {current / maxHealth:P0} health, t={Clock.Now:0.0}");
        if (current / maxHealth < threshold - .01f) Health.SetCurrentAndMaxHealth(threshold * maxHealth, Health.MaxHealth);
    }

    protected override void Fall()
    {
        BurnZone.Clear();
        SetHeat(0);
        CoopFx.Show(CoopFx.Kind.Forge, At, flags: (byte)Forge.GoesOut);
    }
}
