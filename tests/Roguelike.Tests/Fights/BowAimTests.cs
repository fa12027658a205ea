using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Scenes;
using Roguelike.Tests.Run;

namespace Roguelike.Tests.Fights;

public sealed class BowAimTests
{
    /// <summary>The light ended eleven metres ahead, so that a player took a giant whom the arrow then hit for out of reach.</summary>
    [Theory]
    [InlineData(6, 11)]
    [InlineData(18, 18)]
    public void The_light_of_a_drawn_bow_reaches_the_foe_whom_the_arrow_will_hit(float giantAt, float reach)
    {
        using Valley valley = new();
        HeroClasses.Selected = HeroClass.Bowman;
        Valley.Tap(Key.Return);
        var hero = Valley.Run.Hero!;
        var ahead = giantAt * PlayerController.ViewRelative(hero.CameraYaw, Vector2.UnitY);
        var giant = FighterTemplates.Giant.Spawn(hero.Transform.Position + ahead, Quaternion.Identity).Get<UlmarGiant>()!;
        giant.Enabled = false;
        Input.Press(Key.K, true);
        Valley.Until(() => hero.AimDraw == 1);
        Valley.Pass(10);
        Input.Press(Key.K, false);
        Assert.Same(giant.Self, hero.AimTarget);
        var light = Find.All<MeshRenderer>().Single(static shown => shown.Name == "BowAimArc");
        Assert.Equal(reach, light.Mesh!.Positions.Max(static point => point.Length()), .5f);
    }
}
