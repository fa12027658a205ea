using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Network;
using Roguelike.Scenes;
using Roguelike.Tests.Run;

namespace Roguelike.Tests.Hud;

public sealed class SpectatorTests
{
    /// <summary>On a phone that is held sideways, the button to watch another hero appears right under a thumb on the second ability.</summary>
    [Fact]
    public void The_last_touches_of_a_fight_dont_turn_a_fallen_player_s_view()
    {
        using TouchScreen screen = new(dotsPerInch: 400);
        using Valley valley = new();
        Screen.Resize(2340, 1080);
        Valley.Host();
        Valley.Pass(10);
        RoguelikeNetworkManager.Share(FighterTemplates.Hero.Spawn(Vector3.One, Quaternion.Identity), FighterTemplates.Hero);
        Valley.Pass(30);
        var hero = Valley.Run.Hero!;
        var (low, high) = Find.First<TouchControls>()!.Regions().First(static region => region.Name == "ability2").Region.OnScreen();
        hero.Health!.SetCurrentAndMaxHealth(0, 100);
        Valley.Pass(15);
        Assert.True(Press(frames: 4) == hero);
        Assert.True(Press(frames: 60) == hero);
        Assert.False(Press(frames: 4) == hero);

        PlayerController? Press(int frames)
        {
            foreach (var down in new[] { true, false })
            {
                Input.Touch(1, (low + high) / 2, down);
                Valley.Pass(frames);
            }
            return Find.First<ThirdPersonCamera>()!.Target;
        }
    }
}
