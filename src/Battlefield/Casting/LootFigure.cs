using Battlefield.Economy.Loot;
using Content.Strongholds.Loot;

namespace Battlefield.Casting;

/// <summary>Shows what kind of reward lies there.</summary>
[OnlyOne]
public sealed class LootFigure : Component
{
    protected override void OnStart()
    {
        var kind = Get<Economy.Loot.LootDrop>()!.RewardType switch
        {
            LootRewardType.MetaPoints => LootKind.Points, LootRewardType.Money => LootKind.Money, _ => LootKind.Gift,
        };
        var turn = Chance.Between(-40, 40);
        Content.Strongholds.Loot.LootDrop.Lay(kind, Transform.Position, turn).Transform.SetParent(Transform);
    }
}
