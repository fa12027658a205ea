namespace Roguelike.Boons;

/// <summary>What happens to a hero, for the skills that live by it; and what they make of his blows.</summary>
[OnlyOne]
public sealed partial class HeroEvents : Component
{
    public event Action<CombatTargetComponent, float, bool>? HitLanded;

    public event Action<CombatTargetComponent>? Killed;

    public event Action<float>? Wounded;

    public event Action? PerfectDodged;

    public event Action? Parried;

    public event Action<int>? ComboLanded;

    public event Action<Vector3, float>? HeavyLanded;

    public event Action<int>? HeavyStruck;

    public event Action? RaisedPartner;

    public event Action? WaveCleared;

    public event Action? GateTraveled;

    public static HeroEvents For(SceneObject host) => host.Add<HeroEvents>();

    public static void BroadcastWaveCleared()
    {
        foreach (var hero in SceneQuery.All<PlayerController>()) For(hero.Owner).WaveCleared?.Invoke();
    }

    public static void BroadcastGateTraveled()
    {
        foreach (var hero in SceneQuery.All<PlayerController>()) For(hero.Owner).GateTraveled?.Invoke();
    }

    public float DamageScaleFor(CombatTargetComponent victim) => 1;

    public bool ConsumePrimedCrit() => false;

    public void RaiseHitLanded(CombatTargetComponent victim, float damage, bool crit)
    {
        HitLanded?.Invoke(victim, damage, crit);
        if (victim != null && !victim.IsAlive) Killed?.Invoke(victim);
    }

    public void RaiseWounded(float damage) => Wounded?.Invoke(damage);

    public void RaisePerfectDodged() => PerfectDodged?.Invoke();

    public void RaiseParried() => Parried?.Invoke();

    public void RaiseComboLanded(int step) => ComboLanded?.Invoke(step);

    public void RaiseHeavyLanded(Vector3 point, float charge) => HeavyLanded?.Invoke(point, charge);

    public void RaiseHeavyStruck(int victims) => HeavyStruck?.Invoke(victims);

    public void RaiseRaisedPartner() => RaisedPartner?.Invoke();
}
