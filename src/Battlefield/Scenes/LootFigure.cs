using Battlefield.Economy.Loot;
using Battlefield.Hud;
using Content.Strongholds.Loot;

namespace Battlefield.Scenes;

/// <summary>
/// Shows a reward on the ground, with a different look for each kind, and marks where it lies, since a boss often falls while the player
/// looks elsewhere.
/// </summary>
[OnlyOne]
public sealed class LootFigure : Component
{
    private static readonly Dice Rng = new(53);

    protected override void OnStart()
    {
        var kind = Get<Economy.Loot.LootDrop>()!.RewardType switch
        {
            LootRewardType.MetaPoints => LootKind.Points, LootRewardType.Money => LootKind.Money,
            LootRewardType.RandomBuffChoice => LootKind.Gift,
        };
        var turn = Rng.Around(40);
        Content.Strongholds.Loot.LootDrop.Lay(kind, Transform.Position, turn, Economy.Loot.LootDrop.Ring).Transform.SetParent(Transform);
        Owner.Scene.First<OffscreenAttentionIndicator>().OrNull()?.Show(Transform, AttentionIndicatorStyle.Loot);
    }
}
