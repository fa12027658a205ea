namespace Roguelike.Boons;

/// <summary>Events of a hero that his skills react to, and the factors that they add to his damage.</summary>
[OnlyOne]
public sealed class HeroEvents : Component
{
    private readonly List<Func<CombatTargetComponent, float>> damageScalers = [];

    /// <summary>Health lost to the wound that is being reported, or 0 once a skill has given it back.</summary>
    private float healableLoss;

    /// <summary>Raised when a blow of the hero hits: the victim, the damage, and whether it was critical.</summary>
    public event Action<CombatTargetComponent, float, bool>? HitLanded;

    public event Action<CombatTargetComponent>? Killed;

    public event Action<float>? Wounded;

    public event Action? PerfectDodged;

    /// <summary>Raised when a step of the hero's combo hits: its number, from 1.</summary>
    public event Action<int>? ComboLanded;

    /// <summary>Raised when a heavy blow comes down: the place, and how far the blow was charged.</summary>
    public event Action<Vector3, float>? HeavyLanded;

    public event Action<int>? HeavyStruck;

    public event Action? RaisedPartner;

    public event Action? WaveCleared;

    public event Action? GateTraveled;

    public event Action<ThrallWarrior>? StoodDown;

    public event Action? DuelWon;

    public bool IsCritPrimed { get; private set; }

    public static HeroEvents For(SceneObject host) => host.Add<HeroEvents>();

    public static void BroadcastWaveCleared()
    {
        foreach (var hero in SceneQuery.All<PlayerController>()) For(hero.Owner).WaveCleared?.Invoke();
    }

    public static void BroadcastGateTraveled()
    {
        foreach (var hero in SceneQuery.All<PlayerController>()) For(hero.Owner).GateTraveled?.Invoke();
    }

    /// <summary>Adds a factor for the damage of the hero's blows, which may depend on the victim.</summary>
    public void AddDamageScaler(Func<CombatTargetComponent, float> scaler)
    {
        if (!damageScalers.Contains(scaler)) damageScalers.Add(scaler);
    }

    public void RemoveDamageScaler(Func<CombatTargetComponent, float> scaler) => damageScalers.Remove(scaler);

    public float DamageScaleFor(CombatTargetComponent victim)
    {
        var scale = 1f;
        foreach (var scaler in damageScalers) scale *= scaler(victim);
        return scale;
    }

    /// <summary>Makes the hero's next blow critical.</summary>
    public void PrimeCrit() => IsCritPrimed = true;

    public bool ConsumePrimedCrit()
    {
        var primed = IsCritPrimed;
        IsCritPrimed = false;
        return primed;
    }

    public void RaiseHitLanded(CombatTargetComponent victim, float damage, bool crit)
    {
        HitLanded?.Invoke(victim, damage, crit);
        if (victim != null && !victim.IsAlive) Killed?.Invoke(victim);
    }

    public void RaiseWounded(float damage)
    {
        healableLoss = damage;
        Wounded?.Invoke(damage);
        healableLoss = 0;
    }

    /// <summary>Heals the wound that <see cref="Wounded"/> is reporting. Returns false if another skill has already done so.</summary>
    public bool HealWound(HealthComponent health)
    {
        if (healableLoss <= 0) return false;
        var lost = healableLoss;
        healableLoss = 0;
        health.Heal(lost);
        return true;
    }

    public void RaisePerfectDodged() => PerfectDodged?.Invoke();

    public void RaiseComboLanded(int step) => ComboLanded?.Invoke(step);

    public void RaiseHeavyLanded(Vector3 point, float charge) => HeavyLanded?.Invoke(point, charge);

    public void RaiseHeavyStruck(int victims) => HeavyStruck?.Invoke(victims);

    public void RaiseRaisedPartner() => RaisedPartner?.Invoke();

    public void RaiseStoodDown(ThrallWarrior thrall) => StoodDown?.Invoke(thrall);

    public void RaiseDuelWon() => DuelWon?.Invoke();
}
