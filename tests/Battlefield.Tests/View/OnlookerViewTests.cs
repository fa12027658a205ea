using System.Numerics;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.View;

public sealed class OnlookerViewTests : IDisposable
{
    public OnlookerViewTests()
    {
        _ = new Field();
        BattleScenes.Register();
    }

    public void Dispose()
    {
        Game.Load("Field");
        Game.Step();
    }

    [Fact]
    public void The_view_follows_the_fighting_but_stays_for_a_while_where_the_player_moves_it()
    {
        Game.Load("PvPCrossroads");
        Field.Run(.1f);
        var (match, view) = (Find.First<ArenaMatch>()!, Find.First<CameraMove>()!);
        Find.First<OpeningView>()!.Destroy();
        var (far, near) = (match.Villages[3], match.Villages[0]);
        // Guards who outnumber the attackers, but have nobody to fight.
        var home = near.Get<WarriorDestination>()!;
        var tower = Find.All<Tower>().Where(tower => tower.OwnerVillage == near && !tower.IsRuin)
            .MinBy(tower => Ground.Distance(tower.Transform.Position, home.Position))!;
        near.Purse!.AddResources(10_000);
        Assert.True(near.SpawnWarriors(WarriorType.Swordsman, tower.Get<WarriorDestination>(), 20));
        SendWarriors();
        view.FocusOn(near.Transform.Position);
        view.Add<OnlookerView>().Match = match;
        Field.Run(1);
        Assert.True(DistanceTo(near.Transform.Position) < 1);
        Field.Run(9);
        Assert.True(DistanceTo(far.OwnedWarriors[^1].Transform.Position) < 15);

        view.Show(near.Transform.Position);
        Field.Run(15);
        Assert.True(DistanceTo(near.Transform.Position) < 1);
        SendWarriors();
        Field.Run(12);
        Assert.True(DistanceTo(far.OwnedWarriors[^1].Transform.Position) < 15);

        void SendWarriors() => Assert.True(far.SpawnWarriors(WarriorType.Swordsman, near.Get<WarriorDestination>(), 5));

        float DistanceTo(Vector3 place) => Ground.Distance(view.ViewFocusPosition, place);
    }
}
