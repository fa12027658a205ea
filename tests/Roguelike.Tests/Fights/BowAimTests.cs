using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

public sealed class BowAimTests
{
    /// <summary>
    /// The light ended eleven metres ahead, so that a player took a giant whom the arrow then hit for out of reach. Nothing said that a stone
    /// would stop the arrow.
    /// </summary>
    [Theory]
    [InlineData(6, 11, false)]
    [InlineData(18, 18, false)]
    [InlineData(18, 18, true)]
    public void The_light_of_a_drawn_bow_reaches_the_foe_and_is_red_if_a_stone_protects_him(float giantAt, float reach, bool isProtected)
    {
        using Valley valley = new();
        HeroClasses.Selected = HeroClass.Bowman;
        Valley.Tap(Key.Return);
        var hero = Valley.Run.Hero!;
        var ahead = giantAt * PlayerController.ViewRelative(hero.CameraYaw, Vector2.UnitY);
        var giant = FighterTemplates.Giant.Spawn(hero.Transform.Position + ahead, Quaternion.Identity).Get<UlmarGiant>()!;
        giant.Enabled = false;
        if (isProtected)
        {
            var stone = new SceneObject("Stone").Add<BoxCollider>();
            stone.Transform.Position = hero.Transform.Position + .5f * ahead;
            stone.Size = new(4, 20, 4);
            hero.LockedTarget = giant.Self;
        }
        Input.Press(Key.K, true);
        Valley.Until(() => hero.AimDraw == 1);
        Valley.Pass(10);
        Input.Press(Key.K, false);
        Assert.Same(giant.Self, hero.AimTarget);
        var light = Find.All<MeshRenderer>().Single(static shown => shown.Name == "BowAimArc");
        Assert.Equal(reach, light.Mesh!.Positions.Max(static point => point.Length()), .5f);
        Assert.Equal(isProtected, light.Material!.Colour.G < .5f * light.Material.Colour.R);
    }
}
