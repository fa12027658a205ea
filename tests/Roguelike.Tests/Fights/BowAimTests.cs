using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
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

    /// <summary>A player shot for six waves at a seventh of the bow's strength.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_bowman_who_never_draws_his_bow_fully_is_told_once_what_that_does(bool drawsFully, int times)
    {
        using Field field = new(HeroClass.Bowman);
        var told = 0;
        NewsFeed.Announced += Hear;
        if (drawsFully) Shoot(2);
        for (var shot = 0; shot < 14; shot++) Shoot(.9f);
        NewsFeed.Announced -= Hear;
        Assert.Equal(times, told);

        void Shoot(float seconds)
        {
            field.Buttons.Press(new() { HeavyAttack = true });
            field.Buttons.Hold(true);
            field.Pass(seconds);
            field.Buttons.Hold(false);
            field.Pass(.6f);
        }

        void Hear(News news)
        {
            if (news is News.Line { Text: "Hold your shot until the light closes: it hits far harder" }) told++;
        }
    }
}
