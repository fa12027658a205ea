namespace Roguelike.Network;

/// <summary>Tells guests how much health a body has.</summary>
public sealed class NetworkHealthWire : NetworkBehaviour
{
    // The maximum goes first, so that the current health already meets the new one.
    private readonly Synced<float> maxHealth, currentHealth;
    private HealthComponent? health;
    private bool isKnown;

    public NetworkHealthWire()
    {
        maxHealth = Share(0f, (_, most) =>
        {
            // A maximum that grows comes with healing, so that the current health brings it along. It comes alone if the hero has fallen,
            // and one that shrinks if he is wounded.
            if (health != null && (most < health.MaxHealth || health.CurrentHealth <= 0)) health.SetMaxHealth(most, preserveHealthRatio: false);
        });
        currentHealth = Share(0f, (_, current) =>
        {
            if (health == null) return;
            // What a body lacks when it appears is no new wound. A player who comes back gets his earlier health in the moment in which he
            // is seated.
            if (!isKnown || Get<HeroNetwork>() is { IsSeated: false }) health.Restore(current, maxHealth!.Value);
            else health.SetCurrentAndMaxHealth(current, maxHealth!.Value);
            isKnown = true;
        });
    }

    protected override void OnCreate() => health = Get<HealthComponent>();

    protected override void OnServerStart()
    {
        if (health == null) return;
        (maxHealth.Value, currentHealth.Value) = (health.MaxHealth, health.CurrentHealth);
        health.OnHealthChanged += Tell;
    }

    protected override void OnServerStop()
    {
        if (health != null) health.OnHealthChanged -= Tell;
    }

    private void Tell(float _)
    {
        // Read anew, since another listener may have healed the body in the meantime, which has been sent already.
        var (current, most, known) = (health!.CurrentHealth, health.MaxHealth, currentHealth.Value);
        // A body that recovers does so in every frame. Hundreds of messages a second would delay all others, so small steps aren't
        // sent.
        if (most == maxHealth.Value && current < most && known > 0 && current - known is > 0 and < 1) return;
        (currentHealth.Value, maxHealth.Value) = (current, most);
    }
}
