using System.Numerics;
using Engine;
using Engine.Graphics;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Maps;

public sealed class RouteStopTests
{
    /// <summary>Heroes walked through the fence beside a recruit, into the straw man, and rested in the middle of the fire.</summary>
    [Theory]
    [InlineData(RouteOffer.Hearth)]
    [InlineData(RouteOffer.SwordPost)]
    [InlineData(RouteOffer.Kinsman)]
    [InlineData(RouteOffer.Bread)]
    public void Things_at_a_rest_stop_are_solid(RouteOffer offer)
    {
        using Field field = new();
        var root = new SceneObject("Village").Transform;
        RouteStop.Build(root, offer, field.Home + new Vector3(0, 0, 5), Vector3.UnitZ, SceneryTemplates.Kit);
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(3);
        Assert.InRange(Ground.Distance(field.Home, field.Hero.Transform.Position), 2, 5);
    }

    /// <summary>A party that ran past the hearth unhurt lost the drill at the sword-post for nothing.</summary>
    [Theory]
    [InlineData(RouteOffer.Hearth)]
    [InlineData(RouteOffer.Bread)]
    public void An_offer_that_heals_is_only_taken_by_a_party_with_wounds(RouteOffer offer)
    {
        using Field field = new();
        RouteStop.Build(new SceneObject("Village").Transform, offer, field.Home + new Vector3(0, 0, 5), Vector3.UnitZ, SceneryTemplates.Kit);
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(3);
        Assert.True(RouteStop.Claimed == null);
        field.Buttons.Move(-Vector2.UnitY);
        field.Pass(2);
        field.Hero.Health!.SetCurrentAndMaxHealth(50, 100);
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(3);
        Assert.Equal(offer, RouteStop.Claimed!.Offer);
    }

    /// <summary>A hurt hero on his way to the bread passed the kinsman two steps away, and got him instead.</summary>
    [Fact]
    public void A_hero_who_only_passes_an_offer_keeps_his_choice_until_he_stops_beside_it()
    {
        using Field field = new();
        RouteStop.Build(
            new SceneObject("Village").Transform, RouteOffer.Kinsman, field.Home + new Vector3(2.2f, 0, 5), Vector3.UnitZ, SceneryTemplates.Kit);
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(3);
        Assert.True(RouteStop.Claimed == null);
        field.Buttons.Move(-Vector2.UnitY);
        while (field.Hero.Transform.Position.Z > field.Home.Z + 5) field.Pass(.02f);
        Assert.True(RouteStop.Claimed == null);
        field.Buttons.Move(default);
        field.Pass(1);
        Assert.Equal(RouteOffer.Kinsman, RouteStop.Claimed!.Offer);
    }

    /// <summary>The hearth healed nobody then, and the drill at the sword-post was lost.</summary>
    [Fact]
    public void A_wounded_hero_who_has_sworn_not_to_rest_keeps_his_choice()
    {
        using Field field = new();
        (field.Hero.Stats!.SkipsWaveHealing, var news) = (true, new List<News>());
        field.Hero.Health!.SetCurrentAndMaxHealth(50, 100);
        RouteStop.Build(
            new SceneObject("Tower").Transform, RouteOffer.Hearth, field.Home + new Vector3(0, 0, 5), Vector3.UnitZ, SceneryTemplates.Kit);
        NewsFeed.Announced += news.Add;
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(3);
        NewsFeed.Announced -= news.Add;
        Assert.True(RouteStop.Claimed == null);
        Assert.Contains(new News.Line(WaveManager.NoHealingText, 3), news);
    }

    /// <summary>On an upright phone a village's offers can all be out of view, and players searched for them.</summary>
    [Fact]
    public void A_player_who_sees_no_offer_is_told_where_the_nearest_one_stands()
    {
        using Field field = new();
        var eye = new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>().Transform;
        var root = new SceneObject("Village").Transform;
        Build(RouteOffer.Bread, -10 * eye.Forward);
        Build(RouteOffer.Kinsman, 20 * eye.Right);
        Assert.Equal("behind you", RouteStop.FindSide(eye.Position));
        Build(RouteOffer.Kinsman, 30 * eye.Forward);
        Assert.Null(RouteStop.FindSide(eye.Position));

        void Build(RouteOffer offer, Vector3 away) =>
            RouteStop.Build(root, offer, Ground.Flat(eye.Position + away), Vector3.UnitZ, SceneryTemplates.Kit);
    }
}
