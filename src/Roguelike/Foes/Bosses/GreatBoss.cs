namespace Roguelike.Foes;

/// <summary>What a great boss does with the giant who carries his health and his rage. Only the host has it.</summary>
public abstract class GreatBoss : Component
{
    public abstract UltimateBoss Definition { get; }

    /// <summary>1 to 3; it never goes back.</summary>
    public int Phase { get; protected set; } = 1;

    protected UlmarGiant Giant { get; private set; } = null!;

    protected HealthComponent Health { get; private set; } = null!;

    protected override void OnCreate()
    {
        Giant = Get<UlmarGiant>()!;
        Health = Get<HealthComponent>()!;
        Health.OnHealthChanged += HandleHealth;
        Health.OnDeath += HandleDeath;
        ThirdPersonCamera.FrameBoss(true);
    }

    protected override void OnDestroy() => ThirdPersonCamera.FrameBoss(false);

    protected abstract void HandleHealth(float current);

    protected virtual void Fall() { }

    /// <summary>Says who has come, with whatever is worth knowing about this one.</summary>
    protected void Announce(string details) => Log.Info(
        $"[{Definition.Id}] rises: health {Health.MaxHealth:0}, blow {Giant.AttackDamage:0}, {details}, glory {Definition.Glory}");

    private void HandleDeath()
    {
        Fall();
        ThirdPersonCamera.FrameBoss(false);
        Log.Info($"[{Definition.Id}] felled at t={Clock.Now:0.0} in phase {Phase}");
        MetaProgress.AwardUltimate(Definition);
    }
}
