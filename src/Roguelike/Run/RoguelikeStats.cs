namespace Roguelike.Run;

/// <summary>The values of a hero in one run, as boons, the village and drills have changed them.</summary>
[OnlyOne]
public sealed partial class RoguelikeStats : Component
{
    /// <summary>
    /// Greatest factor of damage, which no foe survives. A value that grows without limit would one day be no number any more, and do
    /// no damage.
    /// </summary>
    private const float MostStrength = 1e6f;

    private readonly List<string> acquired = [];

    public event Action<string>? OnModifierAcquired;

    public IReadOnlyList<string> Acquired => acquired;

    /// <summary>Factor of all damage. Oaths and sword-posts raise it for as long as the run lasts.</summary>
    public float DamageMultiplier { get; set => field = MathF.Min(value, MostStrength); } = 1;

    public float AttackSpeedMultiplier { get; set; } = 1;

    public float MoveSpeedMultiplier { get; set; } = 1;

    public float CritChance { get; set; } = .05f;

    public float CritMultiplier { get; set; } = 2;

    public float LifestealFraction { get; set; }

    public float HeavyDamageMultiplier { get; set; } = 1;

    public float DodgeCooldownMultiplier { get; set; } = 1;

    /// <summary>Number of further foes that a heavy blow hits with full damage.</summary>
    public float CleaveBonus { get; set; }

    /// <summary>Whether heavy blows hit all foes with full damage.</summary>
    public bool PerfectCleave { get; set; }

    public float MaxStamina { get; set; } = 100;

    public float StaminaRegenMultiplier { get; set; } = 1;

    public float PushCostMultiplier { get; set; } = 1;

    public float AbilityDurationMultiplier { get; set; } = 1;

    public float AbilityRechargeMultiplier { get; set; } = 1;

    public bool ThirdHitAlwaysCrits { get; set; }

    public bool HealOnWaveClear { get; set; }

    /// <summary>Number of warlords' hoards that have strengthened the hero.</summary>
    public int WarlordsHoards { get; set; }

    public bool HasWhirlwind { get; set; }

    public bool HasSecondWind { get; set; }

    public bool SecondWindCharged { get; set; }

    public bool SkipsWaveHealing { get; set; }

    public int DodgeCharges { get; set; } = 1;

    public int ReviveCharges { get; set; }

    public bool RareFirstHoard { get; set; }

    public bool ArrowPierce { get; set; }

    public float BlockCostMultiplier { get; set; } = 1;

    /// <summary>Share of damage that is stopped in addition while the hero swings a heavy blow.</summary>
    public float SwingArmorBonus { get; set; }

    /// <summary>Added to the factor of speed while the hero hides.</summary>
    public float ConcealedPaceBonus { get; set; }

    public int KnifeBeltBonus { get; set; }

    /// <summary>Whether thrown knives do more damage from behind, as blows do.</summary>
    public bool KnivesBackstab { get; set; }

    /// <summary>Added to the share of health below which a blow from hiding kills a thrall. For giants, half of it is added.</summary>
    public float ExecuteBonus { get; set; }

    public float ConcealBonusSeconds { get; set; }

    /// <summary>Share of the wait for the next hiding that a kill from hiding takes away.</summary>
    public float StealthKillRefund { get; set; } = .35f;

    /// <summary>Added to the factor of damage of a blow from hiding.</summary>
    public float OpenerBonus { get; set; }

    public float SecondWindRestoreFraction { get; set; }

    public float SecondWindGraceSeconds { get; set; } = 1.2f;

    public float WhirlwindDamageMultiplier { get; set; } = 1;

    public float WhirlwindRangeBonus { get; set; }

    public bool WhirlwindStaggers { get; set; }

    public void RecordModifier(string label)
    {
        acquired.Add(label);
        OnModifierAcquired?.Invoke(label);
    }

    /// <summary>Returns the damage of one blow. A forced critical hit draws no random number.</summary>
    public float RollDamage(float baseDamage, bool forceCrit, out bool crit)
    {
        crit = forceCrit || Chance.Value < CritChance;
        return DamageMultiplier * baseDamage * (crit ? CritMultiplier : 1);
    }
}
