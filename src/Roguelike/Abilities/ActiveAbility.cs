namespace Roguelike.Abilities;

/// <summary>An ability that the player uses with a key, and that then needs time to recover.</summary>
public abstract class ActiveAbility : SkillBehaviour
{
    /// <summary>Game time of the last use. At first it lies so far back that every cooldown is over.</summary>
    private double lastUsedAt = -999;

    /// <summary>Index of its slot, or -1 while it has none.</summary>
    public int Slot { get; internal set; } = -1;

    public abstract string AbilityName { get; }

    /// <summary>Seconds until the ability can be used again, at its first level.</summary>
    public abstract float Cooldown { get; }

    /// <summary>Foe that the hero must keep as his target while the ability lasts.</summary>
    public virtual CombatTargetComponent? ForcedTarget => null;

    /// <summary>Seconds between two uses, which levels and boons shorten.</summary>
    public float EffectiveCooldown => Cooldown / ((1 + .15f * (Level - 1)) * Stats.AbilityRechargeMultiplier);

    /// <summary>Seconds until the cooldown is over.</summary>
    public float ReadyIn => MathF.Max(0, (float)(lastUsedAt + EffectiveCooldown - Clock.Now));

    public bool IsReady => ReadyIn <= 0 && CanUse();

    /// <summary>Number of levels above the first, where each counts for a fifth less than the one before (a geometric series).</summary>
    protected float ExtraStacks => ExtraStacksAt(Level);

    protected static float ExtraStacksAt(int level) => (1 - MathF.Pow(.8f, level - 1)) / .2f;

    public virtual bool CanUse() => true;

    /// <summary>Whether a good player would use the ability now. Bots ask for it.</summary>
    public virtual bool WantsAutoUse() => false;

    public abstract IEnumerator<Wait> Execute();

    internal void MarkUsed() => lastUsedAt = Clock.Now;

    protected override void OnInstalled() => AbilityBar.For(Owner).Register(this);

    /// <summary>Returns how long an effect lasts with the hero's boons.</summary>
    protected float Lasting(float seconds) => seconds * Stats.AbilityDurationMultiplier;
}
