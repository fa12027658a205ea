using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using Engine;
using Engine.Canvas;
using Engine.Graphics;

namespace Battlefield.Tests.Hud;

public sealed class GarrisonQuantityTests
{
    [Fact]
    public void The_numbers_around_a_tower_are_as_large_on_a_screen_with_twice_the_pixels()
    {
        Field.Open("Tutorial");
        var commander = Find.First<Commander>()!;
        commander.SelectEntity(Find.First<Tower>()!.Get<EntitySelectionTarget>());

        var usual = ShareOfScreen();
        Screen.Resize(3840, 2160);
        Assert.Equal(usual, ShareOfScreen(), .001f);

        static float ShareOfScreen()
        {
            Game.Step();
            Game.Step();
            var page = Find.All<CanvasRoot>().Single(static page => page.Name == "Garrison quantities");
            var (low, high) = page.Owner.GetInChildren<Label>(true)!.Box.OnScreen();
            return (high.Y - low.Y) / Screen.Height;
        }
    }

    [Fact]
    public void The_numbers_around_a_ruin_say_who_is_still_missing()
    {
        Field.Open("Veduchi");
        var tower = Find.First<Tower>()!;
        Find.First<Commander>()!.SelectEntity(tower.Get<EntitySelectionTarget>());
        var garrison = tower.Get<Garrison>()!;
        garrison.Restore(garrison.Room - new TradeCounts(2, 0, 1));
        Field.Run(.1f);
        var page = Find.All<CanvasRoot>().Single(static page => page.Name == "Garrison quantities");
        Assert.Equal(["2", "0", "1"], page.Owner.GetAllInChildren<Label>(true).Select(static number => number.Text));
    }

    [Fact]
    public void The_thousand_builders_of_a_highest_tower_stand_in_one_line()
    {
        Field.Open("ItumKali");
        var tower = Find.First<Tower>()!;
        tower.Level.SetLevel(5);
        tower.Level.ApplyCurrentLevel();
        Find.First<Commander>()!.SelectEntity(tower.Get<EntitySelectionTarget>());
        Field.Run(.1f);
        var page = Find.All<CanvasRoot>().Single(static page => page.Name == "Garrison quantities");
        var numbers = page.Owner.GetAllInChildren<Label>(true);
        Assert.Contains(numbers, static number => number.Text == "1000");
        Assert.DoesNotContain(numbers, static number => number.LayoutResult.Overflows);
    }
}
