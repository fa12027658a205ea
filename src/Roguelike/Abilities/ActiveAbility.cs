namespace Roguelike.Abilities;

/// <summary>An ability that is used by pressing its slot, and then recovers.</summary>
public abstract class ActiveAbility : SkillBehaviour
{
    private double lastUsedAt = -999;

    /// <summary>-1 while no slot is free for it.</summary>
    public int Slot { get; internal set; } = -1;

    public abstract string AbilityName { get; }

    /// <summary>Seconds at the first level.</summary>
    public abstract float Cooldown { get; }

    /// <summary>Whom the hero must fight meanwhile.</summary>
    public virtual CombatTargetComponent? ForcedTarget => null;

    public float EffectiveCooldown => Cooldown / ((1 + .15f * (Level - 1)) * Stats.AbilityRechargeMultiplier);

    public float ReadyIn => MathF.Max(0, (float)(lastUsedAt + EffectiveCooldown - Clock.Now));

    public bool IsReady => ReadyIn <= 0 && CanUse();

    /// <summary>What more levels are worth: each a little less than the one before.</summary>
    protected float ExtraStacks => (1 - MathF.Pow(.8f, Level - 1)) / .2f;

    public virtual bool CanUse() => true;

    /// <summary>Whether one who plays well would press it now.</summary>
    public virtual bool WantsAutoUse() => false;

    public abstract IEnumerator<Wait> Execute();

    internal void MarkUsed() => lastUsedAt = Clock.Now;

    protected override void OnInstalled() => AbilityBar.For(Owner).Register(this);

    protected float Lasting(float seconds) => seconds * Stats.AbilityDurationMultiplier;
}
