using Battlefield.Match.Waves;
using Content.Armies;

namespace Battlefield.Scenes;

/// <summary>Lets the victors cheer behind the last page of a battle, although the battle itself stands still.</summary>
[OnlyOne]
[Requires(typeof(BattleWaves))]
public sealed class VictoryCheer : Component
{
    protected override void OnStart() => Get<BattleWaves>()!.OnGameCompleted += Celebrate;

    protected override void OnDestroy()
    {
        if (Get<BattleWaves>() is { } waves) waves.OnGameCompleted -= Celebrate;
    }

    private void Celebrate(bool won, int points)
    {
        var army = ArmyView.Of(this);
        army.End();
        army.Cheer(man => man.Banner == Banner.Foes != won, float.PositiveInfinity);
    }
}
