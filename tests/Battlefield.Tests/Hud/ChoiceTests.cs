using Battlefield.Casting;
using Battlefield.Economy.Loot;
using Battlefield.Hud;
using Battlefield.Match;
using Engine;
using Engine.Canvas;

namespace Battlefield.Tests.Hud;

public sealed class ChoiceTests
{
    [Fact]
    public void Nobody_fights_while_a_lone_player_chooses_from_loot()
    {
        _ = new Field();
        BattleScenes.Register();
        Game.Load("Tutorial");
        for (var i = 0; i < 3; i++) Game.Step();
        var pace = Clock.Scale;
        new SceneObject("Loot").Add<LootDrop>().Open();
        for (var i = 0; i < 3; i++) Game.Step();
        Assert.Equal(0, Clock.Scale);
        var page = Find.First<BattleInterface>()!.Hud!.Page;
        page.Owner.GetAllInChildren<Button>().First(static button => button.Name == "Reward").Click();
        for (var i = 0; i < 3; i++) Game.Step();
        Assert.Equal((pace, 1), (Clock.Scale, Find.First<Commander>()!.LocalBuffSystem!.GetActiveBuffCount()));
    }
}
