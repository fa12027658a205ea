using System.Numerics;
using Battlefield.Land;
using Battlefield.Scenes;
using Content.Armies;
using Content.Strongholds.Camps;
using Engine;
using Engine.Graphics;

namespace Battlefield.Tests.Forces;

public sealed class EntryTests
{
    [Fact]
    public void Warriors_are_seen_to_walk_into_a_building()
    {
        _ = new Field();
        var eye = new SceneObject("Eye") { Tag = Camera.MainTag }.Add<Camera>();
        eye.Transform.Position = new(0, 1, -8);
        var army = new SceneObject("Army").Add<ArmyView>();
        SceneObject body = new("Body");
        var man = army.Enlist(FighterKind.Swordsman, body.Transform, Banner.First);
        for (var frame = 0; frame < 10; frame++)
        {
            body.Transform.Position += new Vector3(0, 0, .08f);
            Game.Step();
        }
        body.Destroy();
        var door = man.Place;
        Field.Run(.3f);
        Assert.Equal(1, army.Census.Sum());
        Assert.True(man.Place.Z > door.Z + .3f);
        Field.Run(.5f);
        Assert.Equal(0, army.Census.Sum());
    }

    /// <summary>A blow throws the body downhill. If this fails, players see the fallen lie on slopes until the battle ends.</summary>
    [Fact]
    public void Fallen_warriors_vanish_from_a_slope()
    {
        _ = new Field();
        new SceneObject("Eye") { Tag = Camera.MainTag }.Add<Camera>();
        var army = new SceneObject("Army").Add<ArmyView>();
        army.Ground = static (_, z) => -.2f * z;
        SceneObject body = new("Body");
        var man = army.Enlist(FighterKind.Swordsman, body.Transform, Banner.First);
        Game.Step();
        man.Die(Vector3.UnitZ);
        body.Destroy();
        Field.Run(1);
        Assert.Equal(1, army.Census.Sum());
        Field.Run(3);
        Assert.Equal(0, army.Census.Sum());
    }

    /// <summary>A crowd may have left the warrior some metres beside the door. If this fails, players see him walk through a wall.</summary>
    [Fact]
    public void Warriors_enter_a_building_by_its_door()
    {
        _ = new Field();
        new SceneObject("Eye") { Tag = Camera.MainTag }.Add<Camera>();
        var army = new SceneObject("Army").Add<ArmyView>();
        SceneObject body = new("Body");
        var man = army.Enlist(FighterKind.Swordsman, body.Transform, Banner.First);
        Vector3 door = new(3, 0, 2), middle = new(3, 0, 8);
        man.Enter(door, middle);
        body.Destroy();
        var nearest = float.MaxValue;
        for (var frame = 0; frame < 100; frame++)
        {
            Game.Step();
            nearest = MathF.Min(nearest, Vector3.Distance(man.Place, door));
        }
        Assert.True(nearest < .1f);
        Field.Run(2);
        Assert.Equal(0, army.Census.Sum());
        Assert.True(man.Place.Z > door.Z + 2);
    }

    /// <summary>If this fails, players see everybody whom they send against a camp walk into its fire and vanish there.</summary>
    [Fact]
    public void Warriors_who_storm_a_camp_pass_its_fire()
    {
        _ = new Field();
        new SceneObject("Eye") { Tag = Camera.MainTag }.Add<Camera>();
        var army = new SceneObject("Army").Add<ArmyView>();
        var camp = new SceneObject("Camp").Add<CampLook>();
        var fire = camp.Owner.GetAllInChildren<MeshRenderer>().Single(static part => part.Name == "Blaze" && part.Transform.LocalPosition != default);
        SceneObject body = new("Body");
        var mouth = body.Transform.Position = new(0, 0, -Battleground.CampMouthDistance);
        var man = army.Enlist(FighterKind.Swordsman, body.Transform, Banner.First);
        man.Enter(mouth, camp.Tent, float.PositiveInfinity);
        body.Destroy();
        var nearest = float.MaxValue;
        for (var frame = 0; frame < 200; frame++)
        {
            Game.Step();
            nearest = MathF.Min(nearest, Vector3.Distance(man.Place, fire.Transform.Position with { Y = 0 }));
        }
        Assert.InRange(nearest, 1, 3);
        Assert.Equal(0, army.Census.Sum());
    }

    /// <summary>Shells can meet a foe in the frame in which he appears. If this fails, players see him stand there unhurt and vanish.</summary>
    [Fact]
    public void A_foe_who_is_killed_as_he_appears_is_seen_dead()
    {
        _ = new Field();
        var army = new SceneObject("Army").Add<ArmyView>();
        var foe = Field.Foe(default);
        foe.Add<FighterFigure>();
        foe.TakeDamage(10000);
        Field.Run(.1f);
        Assert.Equal(0, army.Count);
    }
}
