using System.Numerics;
using Battlefield.Forces;
using Engine;
using Engine.Graphics;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Forces;

public sealed class OrderTests
{
    private readonly Field field = new();

    [Theory]
    [InlineData("home", null, true)]
    [InlineData("home", "home", true)]
    [InlineData("home", "elsewhere", false)]
    [InlineData(null, null, false)]
    public void A_stronghold_admits_only_its_owners_warriors_or_any_while_it_has_no_owner(string? origin, string? owner, bool isTaken)
    {
        var rule = new SceneObject("Gate").Add<UnitOriginAcceptanceComponent>();
        if (owner is not null) rule.AssignOwner(SceneEntityId.Parse(owner));
        var unit = new SceneObject("Unit").Add<UnitOriginComponent>();
        if (origin is not null) unit.Configure(rule.Owner, SceneEntityId.Parse(origin));
        Assert.Equal(isTaken, rule.Accepts(unit));
    }

    [Fact]
    public void A_closed_camp_takes_orders_from_its_enemies_alone()
    {
        var camp = Field.Building(Vector3.Zero, radius: 2, team: CombatTeam.Enemy).Add<WarriorDestination>();
        Assert.True(camp.CanReceiveOrdersFrom(TeamId.Enemy));
        camp.SetAvailable(false);
        Assert.True(camp.CanReceiveOrdersFrom(TeamId.Team1));
        Assert.False(camp.CanReceiveOrdersFrom(TeamId.Enemy));
        Assert.False(camp.CanReceiveOrdersFrom(TeamId.Neutral));
    }

    [Fact]
    public void A_place_is_named_by_its_way_down_the_scene_and_keeps_its_name()
    {
        var village = new SceneObject("Village");
        _ = new SceneObject("Well", village.Transform);
        var gate = new SceneObject("Gate", village.Transform).Add<WarriorDestination>();
        var name = gate.SceneId;
        Assert.Equal($"destination:Field:Village[{village.Transform.SiblingIndex}]/Gate[1]", name.ToString());
        gate.Owner.Name = "Door";
        Assert.Equal(name, gate.SceneId);
    }

    [Fact]
    public void A_recall_turns_round_only_warriors_who_are_not_fighting()
    {
        var village = Field.Village(new(-20, 0, 0), CombatTeam.Team2);
        village.RecallDestination = Field.Destination(new(-20, 0, 5));
        var goal = Field.Destination(new(30, 0, 0));
        village.SpawnWarriors(WarriorType.Builder, goal, 2);
        var fighting = village.OwnedWarriors[0];
        Field.Dummy(fighting.Transform.Position + new Vector3(9.5f, 0, -9), health: 1e6f);
        village.OwnedWarriors[1].Fighter.Walker.Enter(field.Arena.Crowd, new(0, 0, 20));
        Field.Run(2.5f);
        village.RecallIdleWarriors();
        Assert.Same(goal, fighting.Destination);
        Assert.Same(village.RecallDestination, village.OwnedWarriors[1].Destination);
    }

    [Fact]
    public void Only_a_villages_own_people_are_let_in_when_they_come_home()
    {
        var home = Field.Destination(new(20, 0, -10));
        home.UnitAcceptor = home.Add<RecallWarriorAcceptor>();
        TeamMembership.Ensure(home.Owner, CombatTeam.Team2);
        Warrior own = Field.Warrior(new(14, 0, -10), WarriorType.Builder), stranger = Field.Warrior(new(20, 0, 8), WarriorType.Builder);
        own.SetTeam(CombatTeam.Team2);
        own.SetTarget(home);
        Field.Run(4);
        Assert.True(own == null);
        stranger.SetTarget(home);
        Field.Run(6);
        Assert.InRange(Vector3.Distance(stranger.Transform.Position, home.Position), 0, 1.5f);
    }

    [Fact]
    public void The_middle_of_the_view_is_found_only_on_playable_ground()
    {
        field.Arena.Crowd.Ground.Close(new(30, 30), new(12, 12));
        var surface = field.Arena.Add<PlayableSurface>();
        surface.ViewportCamera = new SceneObject("Camera").Add<Camera>();
        surface.ViewportCamera.Transform.Place(new(5, 20, -10), Toward(new(0, -1, 1)));
        Assert.True(surface.TrySampleViewportCenter(1, out var seen));
        Assert.Equal(10, seen.Z, .1);
        surface.ViewportCamera.Transform.Rotation = Toward(new(0, .2f, 1));
        Assert.False(surface.TrySampleViewportCenter(1, out _));
        Assert.False(surface.TrySample(new(30, 0, 30), 1, out _));
        Assert.False(surface.TrySample(new(double.NaN, 0, 0), 1, out _));
        Assert.True(surface.TrySample(new(30, 0, 30), 9, out GroundTargetPoint beside));
        Assert.InRange(Math.Max(Math.Abs(beside.X - 30), Math.Abs(beside.Z - 30)), 6, 8);
    }

    private static Quaternion Toward(Vector3 direction) => Engine.Numerics.Rotations.Look(direction);
}
