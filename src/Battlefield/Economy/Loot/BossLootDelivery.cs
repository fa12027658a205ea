using Application.Match.Kills;
using Battlefield.Forces;

namespace Battlefield.Economy.Loot;

/// <summary>Gives the loot of a match with several players to those who have earned it.</summary>
public interface IBossLootKeeper
{
    /// <param name="scatter">Finds a place on the ground for one more thing.</param>
    void Deliver(BossLootDeliveryRequest death, Func<Vector3> scatter);
}

/// <summary>Scatters what a boss leaves over the ground around him.</summary>
[OnlyOne]
public sealed class BossLootDelivery : Component, IBossLootDeliveryPort
{
    private int metaPoints = 1;

    /// <summary>What a drop is made from; templates set it.</summary>
    public Template? LootTemplate { get; set; }

    public float Radius { get; set; } = 2;

    /// <summary>What a drop of points is worth, at least 1.</summary>
    public void SetMetaPoints(int value) => metaPoints = Math.Max(value, 1);

    public void Deliver(BossLootDeliveryRequest request)
    {
        if (SceneSimulation.IsFollowing(this)) return;
        if (Owner.Scene.First<IBossLootKeeper>() is { } keeper)
        {
            keeper.Deliver(request, Scatter);
            return;
        }
        if (LootTemplate is null) throw new InvalidOperationException("Boss loot delivery has no authored prefab.");
        var parent = Transform.Parent;
        for (var left = request.DropCount; left > 0; left--)
            SimulationSpawnComponent.Ensure(Owner).Spawn(
                LootTemplate, Scatter(), parent != null ? parent.Rotation : Transform.Rotation, parent, SetWorth);

        Vector3 Scatter()
        {
            var aside = Chance.InDisc() * MathF.Max(Radius, 0);
            return OnGround(request.Origin.ToVector() + new Vector3(aside.X, 0, aside.Y));
        }
    }

    private void SetWorth(SceneObject made)
    {
        var drop = made.Get<LootDrop>();
        if (drop != null && drop.HasPointsReward) drop.RewardAmount = metaPoints;
    }

    /// <summary>A slope doesn't swallow what lies beside the boss.</summary>
    private Vector3 OnGround(Vector3 place) => BattleArena.Of(this).OrNull()?.OnGround(place) ?? place;
}
