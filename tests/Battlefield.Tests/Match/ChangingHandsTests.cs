using Application.Abilities;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;
using Engine;
using Engine.Navigation;
using SharedKernel.Teams;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Match;

/// <summary>
/// Lets towers and camps change hands in every way while each buff and ability works, and checks after each step what must always hold.
/// </summary>
public sealed class ChangingHandsTests : IDisposable
{
    private readonly Undrawn undrawn = new();
    private readonly ArenaMatch match = Field.Open("PvPCrossroadsTeams");
    private readonly Tower[] towers = Find.All<Tower>();
    private readonly EnemyCamp[] camps = Find.All<EnemyCamp>();
    private readonly Village own, rival;
    private readonly Tower tower;
    private readonly EnemyCamp camp;
    private string moment = "";

    public ChangingHandsTests()
    {
        (own, rival) = (match.Villages[0], match.Villages[2]);
        (tower, camp) = (towers.First(tower => tower.IsRuin && tower.OwnerVillage == own), camps[0]);
        foreach (var village in match.Villages)
        {
            village.Purse!.AddResources(1e9f);
            SimulationSpawnComponent.Ensure(village.Owner).Spawned += (_, made) => made.Get<DamageReceiverComponent>()!.DeathFactEmitted +=
                death => Assert.True(death.AttackerTeam != death.VictimTeam, $"{moment}: one of {death.VictimTeam} was killed by his own side.");
        }
    }

    public void Dispose() => undrawn.Dispose();

    [Fact]
    public async Task Buffs_and_abilities_end_in_time_and_never_pass_to_a_new_owner()
    {
        var hand = Find.First<Commander>()!;
        foreach (var buff in own.VillageBuffs!.AvailableBuffs)
        {
            own.VillageBuffs.ActivateBuff(buff);
            PassRound(buff.Name);
        }
        foreach (var ability in AbilityCatalog.All)
        {
            var used = await hand.DispatchMatchCommand(new ActivateAbilityCommand(ability.Id, tower.EntrancePoint.Position.ToTarget()));
            Assert.True(used.IsSuccess, used.Message);
            PassRound($"{ability.Id}");
        }
        foreach (var place in (ReadOnlySpan<int>)[2, 0])
        {
            match.Villages[place].VillageBuffs!.ActivateBuff(DefaultBuffs.Buffs[8]);
            Do($"Village {place} falls", () => match.Villages[place].Get<DamageReceiverComponent>()!.ForceKillAdministrative());
        }
    }

    /// <summary>Lets one tower and one camp change hands several times, until the buff or ability runs out.</summary>
    private void PassRound(string help)
    {
        Do($"{help}: a ruin is claimed", () => Arrive(own, WarriorType.Builder, tower));
        Assert.Equal(own, tower.OwnerVillage);
        Do($"{help}: it is raised", () => Raise(own));
        Do($"{help}: it is mended", () =>
        {
            var builders = tower.Inside.Builders;
            tower.TakeDamage(.05f * tower.MaxHealth / (1 - tower.Get<DamageReceiverComponent>()!.Protection.Armor));
            Arrive(own, WarriorType.Builder, tower);
            Assert.Equal((tower.MaxHealth, builders), (tower.Health, tower.Inside.Builders));
        });
        Do($"{help}: it is manned", () => Arrive(own, WarriorType.Archer, tower));
        Do($"{help}: it falls", Fall);
        Do($"{help}: a rival takes the ruin", () => Arrive(rival, WarriorType.Builder, tower));
        Assert.Equal((rival, false), (tower.OwnerVillage, tower.Get<WarriorDestination>()!.CanReceiveOrdersFrom(own)));
        Do($"{help}: the rival raises it", () => Raise(rival));
        Do($"{help}: it falls again", Fall);

        foreach (var (village, other) in new[] { (own, rival), (rival, own) })
        {
            Do($"{help}: a camp is provoked", () => Arrive(village, WarriorType.Builder, camp));
            Assert.Equal((village, village), (camp.OwnerVillage, camp.AggroVillage));
            Do($"{help}: it sends a raid", () => camp.Get<EnemySpawner>()!.TriggerNextWave());
            Do($"{help}: the raid is beaten", () => Assert.True(Find.First<BattleWaves>()!.ForceKillAllEnemiesAdministrative() > 0));
            Do($"{help}: it is taken", () =>
            {
                var garrison = camp.Get<Garrison>()!;
                garrison.Restore(garrison.Room - new TradeCounts(0, 0, 1));
                Arrive(village, WarriorType.Swordsman, camp);
            });
            Assert.True(camp.IsCaptured && village.IsWarriorSpawnPoint(camp.RecallDestination), moment);
            Do($"{help}: everybody is called back", village.RecallIdleWarriors);
            Do($"{help}: it is lost", () => camp.Get<DamageReceiverComponent>()!.ApplyDamage(new(1e9f)));
            Assert.True(!camp.IsCaptured && village.IsWarriorSpawnPoint(village.RecallDestination), moment);
        }

        Do($"{help}: the match waits", () =>
        {
            var (gold, left) = (own.Purse!.CurrentResources, own.VillageBuffs!.GetActiveBuffs().Sum(own.VillageBuffs.GetRemainingTime));
            SetPace(0);
            Field.Run(1);
            Assert.Equal((gold, left), (own.Purse.CurrentResources, own.VillageBuffs.GetActiveBuffs().Sum(own.VillageBuffs.GetRemainingTime)));
            SetPace(1);
        });
        Do($"{help}: it runs out", () =>
        {
            SetPace(10);
            Field.Run(6.2f);
            SetPace(1);
        });
        foreach (var strength in Enum.GetValues<Strength>()) Assert.Equal(1, own.VillageBuffs![strength]);
        Assert.Empty(Find.All<ModifierRegionComponent>());
        Assert.Empty(Find.All<ArtilleryStrikeEffectComponent>());
    }

    private void Do(string what, Action happens)
    {
        moment = what;
        happens();
        // Towers register their income in the next frame.
        Field.Run(3 * Field.Frame);
        foreach (var one in towers) AskTower(one);
        foreach (var one in camps)
        {
            Assert.True(
                one.IsCaptured != one.Get<EnemySpawner>()!.Enabled,
                $"{moment}: a camp that was taken sends raids, or one of the foes' none.");
            Assert.True(one.OwnerVillage != null || one.Inside.Total == 0, $"{moment}: there are still people in a camp that was lost.");
            Assert.True(
                one.IsCaptured || one.AggroVillage.OrNull() is not { IsDefeated: true },
                $"{moment}: a camp sends raids to a village that has fallen.");
        }
        foreach (var village in match.Villages)
        {
            Assert.Equal(
                (moment, towers.Where(tower => tower.OwnerVillage == village).Sum(static tower => tower.Level.CurrentLevel)),
                (moment, village.EconomyCoordinator!.GetTotalTowerLevels()));
        }
    }

    /// <summary>Checks that the tower lets in, fights for and is strengthened by its present owner alone.</summary>
    private void AskTower(Tower one)
    {
        var owner = one.OwnerVillage;
        Assert.Equal(
            (moment, owner != null ? owner.TeamId : TeamId.Neutral, owner != null ? owner.SceneId : default),
            (moment, one.Get<TeamMembership>()!.Team, one.Get<UnitOriginAcceptanceComponent>()!.OwnerId));
        Assert.True(!one.IsRuin || owner == null || !owner.IsDefeated, $"{moment}: a ruin waits for a village that has fallen.");
        if (one.IsRuin || owner == null) return;
        var (damage, health) = (HelpOf(owner, Strength.TowerDamage), HelpOf(owner, Strength.TowerHealth));
        var archers = new TowerStats(TowerBaseStats.Standard, one.Level.CurrentLevelData, one.Inside.Archers, 0).Damage;
        Assert.Equal(damage, one.Get<ShotStats>()!.Damage / archers, .001f);
        Assert.Equal(health, one.MaxHealth / one.Level.CurrentLevelData.MaximumHealth, .001f);
    }

    private static float HelpOf(Village owner, Strength strength) => owner.GetMetaStatMultiplier(strength) * owner.VillageBuffs![strength];

    /// <summary>Recruits a warrior, checks that he was paid for, and brings him to a door that must let him in.</summary>
    private void Arrive(Village village, WarriorType trade, Stronghold place)
    {
        var (goal, price, gold) = (place.Get<WarriorDestination>()!, village.GetTotalWarriorCost(trade, 1), village.Purse!.CurrentResources);
        Assert.True(goal.CanReceiveOrdersFrom(village) && village.SpawnWarriors(trade, goal, 1), $"{moment}: nobody can be sent there.");
        Assert.Equal((moment, gold - price), (moment, village.Purse.CurrentResources));
        var man = village.OwnedWarriors[^1];
        var walker = man.Get<Walker>()!;
        walker.Leave();
        Assert.True(walker.Enter(BattleArena.Of(man)!.Crowd, goal.Position, 5));
        Field.Run(5 * Field.Frame);
        Assert.True(man == null, $"{moment}: he stands before the door.");
    }

    private void Raise(Village village)
    {
        var garrison = tower.Get<Garrison>()!;
        garrison.Restore(garrison.Room - new TradeCounts(1, 0, 0));
        Arrive(village, WarriorType.Builder, tower);
        Assert.Equal((moment, TowerLevel.Minimum + 1), (moment, tower.Level.CurrentLevel));
    }

    private void Fall()
    {
        tower.TakeDamage(1e9f);
        Assert.Equal((moment, true, null, 0), (moment, tower.IsRuin, tower.OwnerVillage, tower.Inside.Total));
    }

    private void SetPace(float pace) => SceneSimulation.Find(match)!.SetScale(pace);
}
