namespace Battlefield.Forces;

/// <summary>A village's health, for those who tell its story.</summary>
[OnlyOne]
[Requires(typeof(DamageReceiverComponent))]
public sealed class VillageHealthComponent : Component
{
    private HealthComponent? health;

    public event Action<float>? OnHealthChanged;

    public event Action? OnDeath;

    public float CurrentHealth => health != null ? health.CurrentHealth : 0;

    public float MaxHealth => health != null ? health.MaxHealth : 0;

    public void TakeDamage(float amount) => Add<DamageReceiverComponent>().ApplyDamage(new(amount));

    public void Heal(float amount)
    {
        if (health != null) health.Heal(amount);
    }

    protected override void OnEnable()
    {
        health = Add<DamageReceiverComponent>().Get<HealthComponent>();
        if (health == null) return;
        health.OnHealthChanged += TellChange;
        health.OnDeath += TellDeath;
    }

    protected override void OnDisable()
    {
        if (health == null) return;
        health.OnHealthChanged -= TellChange;
        health.OnDeath -= TellDeath;
    }

    private void TellChange(float current) => OnHealthChanged?.Invoke(current);

    private void TellDeath() => OnDeath?.Invoke();
}
