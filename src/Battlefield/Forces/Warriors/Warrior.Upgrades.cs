using Battlefield.Economy;

namespace Battlefield.Forces;

/// <content>What his village's upgrades and buffs make of him on the day he sets out.</content>
public sealed partial class Warrior
{
    /// <summary>Haste helps ever less: legs can't keep up with it.</summary>
    public static float GetScaledSpeedBuffMultiplier(float buff) => buff <= 1 ? buff : 1 + .5f * MathF.Log(buff);

    private void ApplyMetaUpgrades()
    {
        IMetaStatSource upgrades = OwnerVillage != null ? OwnerVillage : PlayerRecord.Instance;
        var buffs = OwnerVillage != null ? OwnerVillage.VillageBuffs : null;
        var damage = Help("warriorDamage", static buffs => buffs.GetCurrentDamageMultiplier());
        Stats = BaseStats with
        {
            Health = BaseStats.Health * Help("warriorHealth", static buffs => buffs.GetCurrentHealthMultiplier()),
            AttackDamage = BaseStats.AttackDamage * damage,
            TowerAttackDamage = BaseStats.TowerAttackDamage * damage,
            MeleeDamage = BaseStats.MeleeDamage * damage,
            MovementSpeed = BaseStats.MovementSpeed
                * Help("warriorSpeed", static buffs => GetScaledSpeedBuffMultiplier(buffs.GetCurrentSpeedMultiplier())),
            AttackSpeed = BaseStats.AttackSpeed / Help("warriorAttackSpeed", static buffs => buffs.GetCurrentAttackSpeedMultiplier()),
            Armor = Math.Clamp(BaseStats.Armor * Help("warriorArmor", static buffs => buffs.GetCurrentArmorMultiplier()), 0, 1),
        };
        fighter.Target.Receiver.ConfigureProtection(Stats.Armor, evasion: 0);
        Add<ObjectiveImpactComponent>().Configure(Stats.DamageToVillage);
        (fighter.AttackPeriod, fighter.BlowShare) = (Stats.AttackSpeed, Stats.AttackAnimationDelay);
        fighter.Health.SetMaxHealth(Stats.Health, preserveHealthRatio: false);
        fighter.Health.ResetToFull();

        float Help(string upgrade, Func<VillageBuffs, float> buff) =>
            upgrades.GetMetaStatMultiplier(upgrade) * (buffs != null ? buff(buffs) : 1);
    }
}
