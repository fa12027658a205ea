using Battlefield.Economy;
using Domain.Economy.Upgrades;

namespace Battlefield.Forces;

/// <content>How the upgrades and buffs of his village strengthen a warrior when he sets out.</content>
public sealed partial class Warrior
{
    /// <summary>Returns the factor that a speed buff really has. Large buffs add ever less, since a warrior's legs can't keep up.</summary>
    public static float GetScaledSpeedBuffMultiplier(float buff) => buff <= 1 ? buff : 1 + .5f * MathF.Log(buff);

    private void ApplyMetaUpgrades()
    {
        IMetaStatSource upgrades = OwnerVillage != null ? OwnerVillage : PlayerRecord.Instance;
        var buffs = OwnerVillage != null ? OwnerVillage.VillageBuffs : null;
        var damage = MultiplierFor(Strength.WarriorDamage);
        Stats = BaseStats with
        {
            Health = BaseStats.Health * MultiplierFor(Strength.WarriorHealth),
            AttackDamage = BaseStats.AttackDamage * damage,
            TowerAttackDamage = BaseStats.TowerAttackDamage * damage,
            MeleeDamage = BaseStats.MeleeDamage * damage,
            MovementSpeed = BaseStats.MovementSpeed * MultiplierFor(Strength.WarriorSpeed),
            AttackSpeed = BaseStats.AttackSpeed / MultiplierFor(Strength.WarriorAttackSpeed),
            Armor = Math.Clamp(BaseStats.Armor * MultiplierFor(Strength.WarriorArmor), 0, BaseStats.MostArmor),
        };
        fighter.Target.Receiver.ConfigureProtection(Stats.Armor, evasion: 0);
        Add<ObjectiveImpactComponent>().Configure(Stats.DamageToVillage);
        (fighter.AttackPeriod, fighter.BlowShare) = (Stats.AttackSpeed, Stats.AttackAnimationDelay);
        fighter.Health.SetMaxHealth(Stats.Health, preserveHealthRatio: false);
        fighter.Health.ResetToFull();

        float MultiplierFor(Strength strength)
        {
            var buff = buffs != null ? buffs[strength] : 1;
            if (strength == Strength.WarriorSpeed) buff = GetScaledSpeedBuffMultiplier(buff);
            return upgrades.GetMetaStatMultiplier(strength) * buff;
        }
    }
}
