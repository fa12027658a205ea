namespace Roguelike.Network;

/// <summary>Tells clients how much health someone has.</summary>
public sealed class NetworkHealthWire : NetworkBehaviour
{
    // The maximum goes first, so that the current health already meets the new one.
    private readonly Synced<float> maxHealth, currentHealth;
    private HealthComponent? health;

    public NetworkHealthWire()
    {
        maxHealth = Share(0f, (_, most) =>
        {
            // Whoever gets more of it is healed as well and so tells of both; who swears some away while he is hurt tells of this alone.
            if (health != null && most < health.MaxHealth) health.SetMaxHealth(most, preserveHealthRatio: false);
        });
        currentHealth = Share(0f, (_, current) =>
        {
            if (health != null) health.SetCurrentAndMaxHealth(current, maxHealth!.Value);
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
        // Asked for anew: another listener may have healed him since, and that has been told already.
        var (current, most, known) = (health!.CurrentHealth, health.MaxHealth, currentHealth.Value);
        // Who mends does so in every frame: told of each, a guest would hear of hundreds a second, and of all else the later.
        if (most == maxHealth.Value && current < most && known > 0 && current - known is > 0 and < 1) return;
        (currentHealth.Value, maxHealth.Value) = (current, most);
    }
}
