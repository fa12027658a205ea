namespace Roguelike.Foes;

/// <summary>Counts how a kinsman fares in a wave, and logs it in one line when the wave is won.</summary>
public sealed class KinsmanTally : Component
{
    /// <summary>Metres from a chain-bound thrall beyond which only his hook can hurt.</summary>
    private const float ChainReach = 3.46f;

    private readonly SortedDictionary<string, (float Damage, int Blows)> wounds = new(StringComparer.Ordinal);
    private readonly HashSet<CombatTargetComponent> attackers = [];
    private HealthComponent? health;
    private WaveManager? waves;
    private Counts counts;
    private float absorbed, lastHealth;
    private double begunAt = -1, downedAt = -1;

    public double LastHurtAt { get; private set; } = double.NegativeInfinity;

    public void Parried() => counts.Parries++;

    public void CountGuard() => counts.Guarded++;

    public void Raised() => counts.Raises++;

    /// <summary>Counts a moment with more bodies around the kinsman than he can look at.</summary>
    public void CountOverlooked() => counts.Overlooked++;

    /// <summary>Counts a blow that got through, and why it did.</summary>
    public void Struck(bool guarding, bool crowded, bool fleeing, bool meantForAnother)
    {
        counts.Full++;
        if (guarding) counts.Flank++;
        else counts.Open++;
        if (crowded) counts.Crowd++;
        if (fleeing) counts.Fleeing++;
        if (meantForAnother) counts.Cleave++;
    }

    protected override void OnCreate()
    {
        health = Get<HealthComponent>();
        if (health == null) return;
        lastHealth = health.CurrentHealth;
        health.OnHealthChanged += TrackHurt;
        health.OnDeath += () => downedAt = Clock.Now;
    }

    protected override void OnStart()
    {
        waves = Find.First<WaveManager>();
        if (waves == null) return;
        waves.OnWaveStarted += BeginWave;
        waves.OnWaveCleared += LogWave;
    }

    protected override void OnDestroy()
    {
        if (waves == null) return;
        waves.OnWaveStarted -= BeginWave;
        waves.OnWaveCleared -= LogWave;
    }

    private void BeginWave(int wave, int foes)
    {
        // Kinsmen who stayed at home when a shared run began took no part in the wave.
        if (!Owner.Active) return;
        (begunAt, downedAt, absorbed, counts) = (Clock.Now, -1, 0, default);
        wounds.Clear();
        attackers.Clear();
    }

    private void TrackHurt(float current)
    {
        var loss = lastHealth - current;
        lastHealth = current;
        if (loss <= 0) return;
        absorbed += loss;
        LastHurtAt = Clock.Now;
        var attacker = MeleeStrike.Resolving;
        if (attacker != null) attackers.Add(attacker);
        var source = WoundSource(attacker);
        var (damage, blows) = wounds.GetValueOrDefault(source);
        wounds[source] = (damage + loss, blows + 1);
    }

    private string WoundSource(CombatTargetComponent? attacker)
    {
        if (attacker == null)
        {
            var fire = Get<Burning>();
            return fire != null && fire.IsBurning ? "burn" : "other";
        }
        var kind = FoeKind.Of(attacker);
        if (kind is not { IsGiant: true })
            return kind == FoeKind.BloodSworn ? "berserker"
                : kind == FoeKind.Pyromaniac ? "pyro"
                : kind == FoeKind.ChainBound ? Vector3.Distance(attacker.Position, Transform.Position) > ChainReach ? "hook" : "chain"
                : kind == FoeKind.Slinger ? "slinger"
                : kind != null ? "thrall" : attacker.Name.Replace("(Clone)", "");
        foreach (var rock in UlmarRock.Active)
            if (Vector3.Distance(rock.Transform.Position, Transform.Position) <= 3) return "giantStone";
        return "giant";
    }

    private void LogWave(int wave)
    {
        if (begunAt < 0 || health == null || RoguelikeNetworkManager.IsRemoteClient) return;
        var fate = downedAt >= 0 ? $"down@{downedAt - begunAt:0.0}" : "stood";
        Log.Info(
            $"[Roguelike] kinsman wave {wave}: {Name} {fate} of {Clock.Now - begunAt:0.0}s, maxHp {health.MaxHealth:0}, "
            + $"absorbed {absorbed:0}, attackers {attackers.Count}, parries {counts.Parries}, tank {(AllyFollower.Tank ? 1 : 0)}, "
            + $"miss open {counts.Open} flank {counts.Flank} cleave {counts.Cleave} crowd {counts.Crowd} fleeing {counts.Fleeing} "
            + $"sat {counts.Overlooked}, raises {counts.Raises}, blows {counts.Full} full/{counts.Guarded} guarded, wounds "
            + string.Join(' ', wounds.Select(static wound => $"{wound.Key} {wound.Value.Damage:0}/{wound.Value.Blows:0}")));
        begunAt = -1;
    }

    private struct Counts
    {
        // How often he raised his guard, and how many blows it parried or stopped.
        public int Raises, Parries, Guarded;
        // Blows that got through. Each met either no guard or came past it.
        public int Full, Open, Flank;
        // Those among them that were meant for another, or that came while he was crowded or fell back.
        public int Cleave, Crowd, Fleeing;
        // Moments with more bodies around him than he can look at.
        public int Overlooked;
    }
}
