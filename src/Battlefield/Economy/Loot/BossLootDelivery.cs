using Application.Match.Kills;
using Battlefield.Forces;

namespace Battlefield.Economy.Loot;

/// <summary>Distributes the loot of a match with several players to those who have earned it.</summary>
public interface IBossLootKeeper
{
    /// <param name="scatter">Returns a place on the ground for another drop.</param>
    void Deliver(BossLootDeliveryRequest death, Func<Vector3> scatter);
}

/// <summary>Scatters a boss's loot on the ground around him.</summary>
[OnlyOne]
public sealed class BossLootDelivery : Component, IBossLootDeliveryPort
{
    private int metaPoints = 1;

    /// <summary>Template that each drop is made from.</summary>
    public Template? LootTemplate { get; set; }

    public float Radius { get; set; } = 2;

    /// <summary>Sets the points in each drop of points, at least 1.</summary>
    public void SetMetaPoints(int value) => metaPoints = Math.Max(value, 1);

    public void Deliver(BossLootDeliveryRequest request)
    {
        if (SceneSimulation.IsInReplica(this)) return;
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

    /// <summary>Returns the place on the ground, so that a slope doesn't hide loot beside the boss.</summary>
    private Vector3 OnGround(Vector3 place) => BattleArena.Of(this).OrNull()?.OnGround(place) ?? place;
}
