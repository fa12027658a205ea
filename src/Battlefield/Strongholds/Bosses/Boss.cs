using Application.Match.Kills;
using Application.Transactions;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Domain.Combat.Identity;
using SharedKernel.Identifiers;

namespace Battlefield.Strongholds;

/// <summary>Makes a foe a boss: he mutates, is worth points, and leaves loot where he falls.</summary>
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
        Selection.EnsureSelectionHitTarget(new(0, 1.1f, 0), 1.4f, 3.2f);
        lootPolicy = new(Get<BossLootDelivery>()!, new CommittedDeathTransaction());
        Add<DamageReceiverComponent>().DeathFactEmitted += DropLoot;
        Enemy.OnEnemyDeath += AwardPoints;
    }

    protected override void OnStart() =>
        Mutation.ApplyRandomMutation(Enemy.IsStationaryGuard ? BossMutationKind.ForGuards : BossMutationKind.All);

    protected override void OnDestroy()
    {
        Add<DamageReceiverComponent>().DeathFactEmitted -= DropLoot;
        Enemy.OnEnemyDeath -= AwardPoints;
    }

    private void AwardPoints(Enemy boss)
    {
        if (pointsReward <= 0) return;
        MetaProgressionManager.Instance.AddMetaPoints(pointsReward);
        Log.Info($"Boss killed! Awarded {pointsReward} meta points!", this);
    }

    private void DropLoot(CombatDeathFact death) =>
        lootPolicy.Stage(death, LootCatalogId, Transform.Position.ToTarget(), Chance.Whole(MinLootDrops, MaxLootDrops + 1));

    /// <summary>A death has happened when it is told of, so nothing waits for a command to succeed.</summary>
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
