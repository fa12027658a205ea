using Battlefield.Campaign;
using Engine;
using Engine.Canvas;
using Engine.Input;

namespace Battlefield.Tests.Campaign;

public sealed class CampaignScreenTests
{
    [Fact]
    public void A_pad_goes_from_button_to_button_with_its_cross_and_leaves_with_B()
    {
        _ = new Field();
        CampaignScenes.Register();
        Game.Load(CampaignScenes.Upgrades);
        Pass();
        Push(-1);
        var first = Focus.Selected;
        Assert.NotNull(first);
        Push(-1);
        Assert.NotEqual(first, Focus.Selected);
        Input.Press(Key.Pad0 + 1, down: true);
        Pass();
        Input.Press(Key.Pad0 + 1, down: false);
        Pass();
        Assert.NotEqual(CampaignScenes.Upgrades, Game.Scene.Name);

        static void Push(float up)
        {
            Input.SetAxis("Ulmar DPad Y", up);
            Pass();
            Input.SetAxis("Ulmar DPad Y", 0);
            Pass();
        }

        static void Pass()
        {
            for (var i = 0; i < 3; i++) Game.Step();
        }
    }
}
