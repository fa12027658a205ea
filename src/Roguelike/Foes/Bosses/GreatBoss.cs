namespace Roguelike.Foes;

/// <summary>
/// Base of the components that turn a giant into a great boss. Health and rage stay the giant's. Guests don't have these components.
/// </summary>
public abstract class GreatBoss : Component
{
    /// <summary>Shares of the boss's health at which his second and his third phase begin.</summary>
    protected const float SecondPhaseHealth = .66f, ThirdPhaseHealth = .33f;

    public abstract UltimateBoss Definition { get; }

    /// <summary>Phase of the fight, from 1 to 3. It never goes back.</summary>
    public int Phase { get; protected set; } = 1;

    protected UlmarGiant Giant { get; private set; } = null!;

    protected HealthComponent Health { get; private set; } = null!;

    /// <summary>End of the line in the log that tells of the boss's death.</summary>
    protected virtual string FightSummary => $" in phase {Phase}";

    /// <summary>Beginning of the boss's lines in the log, such as "[Seska] seska".</summary>
    private string LogName => $"[{char.ToUpperInvariant(Definition.Id[0])}{Definition.Id[1..]}] {Definition.Id}";

    protected override void OnCreate()
    {
        Giant = Get<UlmarGiant>()!;
        Health = Get<HealthComponent>()!;
        Health.OnHealthChanged += HandleHealth;
        Health.OnDeath += HandleDeath;
        ThirdPersonCamera.FrameBoss(true);
    }

    protected override void OnDestroy() => ThirdPersonCamera.FrameBoss(false);

    /// <summary>Called when the boss's health has changed, to begin the phase that follows from it.</summary>
    protected abstract void HandleHealth(float current);

    /// <summary>Called when the boss dies, before his reward is paid.</summary>
    protected virtual void Fall() { }

    /// <summary>Logs which boss has appeared, with details about him.</summary>
    /// <param name="attack">What the boss's usual attack is called.</param>
    protected void Announce(string attack, string details) => Log.Info(
        $"{LogName} rises: health {Health.MaxHealth:0}, {attack} {Giant.AttackDamage:0}, {details}, glory {Definition.Glory}");

    private void HandleDeath()
    {
        Fall();
        ThirdPersonCamera.FrameBoss(false);
        Log.Info($"{LogName} felled at t={Clock.Now:0.0}{FightSummary}");
        MetaProgress.AwardUltimate(Definition);
    }
}
