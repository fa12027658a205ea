using Application.Match.Kills;
using Application.Transactions;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match;
using Domain.Combat.Identity;
using SharedKernel.Identifiers;

namespace Battlefield.Strongholds;

/// <summary>Makes a foe a boss: he has a mutation, is worth points, and leaves loot where he falls.</summary>
[OnlyOne]
[Requires(typeof(Enemy), typeof(BossMutation), typeof(BossLootDelivery))]
public sealed class Boss : Component
{
    private static readonly CatalogId LootCatalogId = CatalogId.Parse("loot.boss.default");

    private BossLootPolicy lootPolicy = null!;
    private int pointsReward;

    public int MinLootDrops { get; set; } = 3;

    public int MaxLootDrops { get; set; } = 5;

    public Enemy Enemy => Get<Enemy>()!;

    public BossMutation Mutation => Get<BossMutation>()!;

    public bool IsSelected => Selection.IsSelected;

    private EntitySelectionTarget Selection => EntitySelectionTarget.Ensure(Owner);

    public void SetSelected(bool selected) => Selection.SetSelected(selected);

    public void SetPointsReward(int points) => pointsReward = points;

    public void SetLootMetaPoints(int points) => Get<BossLootDelivery>()!.SetMetaPoints(points);

    protected override void OnCreate()
    {
        var traits = Add<CombatTraitsComponent>();
        traits.Add(CombatTraitId.Unit);
        traits.Add(CombatTraitId.Boss);
        Selection.EnsureSelectionHitTarget(new(0, 1.1f, 0), radius: 1.4f, height: 3.2f);
        lootPolicy = new(Get<BossLootDelivery>()!, new CommittedDeathTransaction());
        Add<DamageReceiverComponent>().DeathFactEmitted += Reward;
    }

    protected override void OnStart()
    {
        if (!SceneSimulation.IsInReplica(this))
            Mutation.ApplyRandomMutation(Enemy.IsStationaryGuard ? BossMutationKind.ForGuards : BossMutationKind.All);
    }

    protected override void OnDestroy() => Get<DamageReceiverComponent>()!.DeathFactEmitted -= Reward;

    private void Reward(CombatDeathFact death)
    {
        if (pointsReward > 0 && IsLocalVictory(death))
        {
            PlayerRecord.Instance.AddMetaPoints(pointsReward);
            Log.Info($"Boss killed! Awarded {pointsReward} meta points!", this);
        }
        if (Get<BossLootDelivery>()!.LootTemplate is null) Log.Warning($"The boss \"{Name}\" has no loot to leave.", this);
        else lootPolicy.Stage(death, LootCatalogId, Transform.Position.ToTarget(), Chance.Whole(MinLootDrops, MaxLootDrops + 1));
    }

    /// <summary>Whether the player's village has beaten the boss. If no side killed him, the village has that he was sent against.</summary>
    private bool IsLocalVictory(CombatDeathFact death)
    {
        var (ownVillage, target) = (Owner.Scene.First<ILocalPlayer>()?.LocalVillage, Enemy.TargetVillage);
        return ownVillage != null && (death.AttackerTeam is { } winner ? winner == ownVillage.TeamId : target == ownVillage);
    }

    /// <summary>Carries out everything at once, since a death is final when it is reported.</summary>
    private sealed class CommittedDeathTransaction : IStagedCommandTransaction
    {
        public void Stage(Action commit) => commit();

        public void Commit()
        {
        }

        public void Rollback()
        {
        }
    }
}
