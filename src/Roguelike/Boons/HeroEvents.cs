namespace Roguelike.Boons;

/// <summary>Events of a hero that his skills react to, and the factors that they add to his damage.</summary>
[OnlyOne]
public sealed class HeroEvents : Component
{
    private readonly List<Func<CombatTargetComponent, float>> damageScalers = [];

    /// <summary>Health lost to the wound that is being reported, or 0 once a skill has given it back.</summary>
    private float healableLoss;

    /// <summary>
    /// Raised for each victim of a blow, an arrow or a thrown knife: the victim, the damage of the whole blow before the victim's own
    /// factors, and whether it was critical.
    /// </summary>
    public event Action<CombatTargetComponent, float, bool>? HitLanded;

    /// <summary>Raised after <see cref="HitLanded"/> if the victim is dead. Deaths by other damage, such as bleeding, aren't reported.</summary>
    public event Action<CombatTargetComponent>? Killed;

    /// <summary>Raised when the hero has lost health, also by the blow that kills him: the health that he lost.</summary>
    public event Action<float>? Wounded;

    public event Action? PerfectDodged;

    /// <summary>Raised after each light blow, even if it has no victims: its number in the combo, from 1.</summary>
    public event Action<int>? ComboLanded;

    /// <summary>
    /// Raised right after <see cref="HeavyStruck"/>, even if the blow has no victims: a place ahead of the hero, and how far the blow was
    /// charged, from 0 to 1.
    /// </summary>
    public event Action<Vector3, float>? HeavyLanded;

    /// <summary>Raised after each heavy blow: the number of its victims, which may be 0.</summary>
    public event Action<int>? HeavyStruck;

    /// <summary>Raised when the hero has helped a fallen hero to his feet.</summary>
    public event Action? RaisedPartner;

    public event Action? WaveCleared;

    public event Action? GateTraveled;

    /// <summary>Raised for each thrall whom the hero's headscarf makes stand down.</summary>
    public event Action<ThrallWarrior>? StoodDown;

    /// <summary>Raised when a foe whom the hero has challenged is dead.</summary>
    public event Action? DuelWon;

    public bool IsCritPrimed { get; private set; }

    /// <summary>Returns the hero's events, which are added if he has none.</summary>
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

    /// <summary>Returns whether <see cref="PrimeCrit"/> has made this blow critical. It counts for one blow only.</summary>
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
