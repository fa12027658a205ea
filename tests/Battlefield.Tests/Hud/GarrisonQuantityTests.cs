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
}
