using System.Numerics;
using Content.Strongholds.Towers;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;

namespace Content.Tests.Strongholds;

public sealed class TowerLookTests : IDisposable
{
    public TowerLookTests() => Clock.FixedFrameSeconds = .1f;

    public void Dispose() => Clock.FixedFrameSeconds = 0;

    [Theory]
    [InlineData(3)]
    [InlineData(20)]
    public void A_tower_that_falls_soon_after_a_promotion_leaves_nothing_but_its_ruin(int frames)
    {
        var tower = new SceneObject("Tower").Add<TowerLook>();
        tower.Level = 2;
        tower.Promote(3);
        Step(frames);
        Assert.Single(tower.Weapons);
        tower.Collapse(radius: 7);
        Step(40);
        Assert.Equal(0, tower.Level);
        Assert.Empty(tower.Weapons);
        Assert.Equal(tower.Model, Assert.Single(Find.All<Structure>()).Owner);
        tower.Owner.DestroyNow();
    }

    /// <summary>The ruin's walls once stood around the main menu's tower in the first picture.</summary>
    [Fact]
    public void A_tower_that_is_given_a_level_stands_alone_at_once()
    {
        var tower = new SceneObject("Tower").Add<TowerLook>();
        tower.Level = 2;
        Assert.Equal(tower.Model, Assert.Single(Find.All<Structure>()).Owner);
        tower.Owner.DestroyNow();
    }

    /// <summary>The finished tower's shadow, and the number over its roof, once flashed up before the first stone was laid.</summary>
    [Fact]
    public void A_new_level_rises_from_the_ground()
    {
        var tower = new SceneObject("Tower").Add<TowerLook>();
        tower.Promote(3);
        Assert.InRange(tower.Model.Transform.LocalScale.Y, 0, .1f);
        Step(20);
        Assert.Equal(1, tower.Model.Transform.LocalScale.Y);
        tower.Owner.DestroyNow();
    }

    /// <summary>The old engines once vanished at once, and their deck sank empty.</summary>
    [Fact]
    public void The_engines_of_an_old_level_sink_with_its_decks()
    {
        var tower = new SceneObject("Tower").Add<TowerLook>();
        tower.Level = 3;
        var engine = Assert.Single(tower.Weapons);
        var height = engine.Transform.Position.Y;
        tower.Promote(4);
        Step(2);
        Assert.True(engine.Transform.Position.Y < height - 1);
        Step(8);
        Assert.True(engine == null);
        Assert.Equal(2, tower.Weapons.Count);
        tower.Owner.DestroyNow();
    }

    /// <summary>A tower's engines already shoot while it rises. Their next missiles once stayed invisible.</summary>
    [Fact]
    public void An_engine_that_shoots_while_its_tower_rises_is_seen_loaded_again()
    {
        var tower = new SceneObject("Tower").Add<TowerLook>();
        tower.Promote(3);
        var engine = Assert.Single(tower.Weapons);
        Step(1);
        engine.Pose(elapsed: .2f, cycle: 2.4f);
        Assert.False(engine.ReleasePoint.Owner.Active);
        Step(20);
        engine.Rest();
        Assert.True(engine.ReleasePoint.Owner.Active);
        Assert.True(engine.ReleasePoint.Get<MeshRenderer>()!.Enabled);
        tower.Owner.DestroyNow();
    }

    /// <summary>Smoke over a burning tower once fell down with it, and was gone at once if it was repaired.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Smoke_drifts_away_when_its_tower_falls_or_is_repaired(bool falls)
    {
        var tower = new SceneObject("Tower").Add<TowerLook>();
        tower.Level = 3;
        tower.Health = .1f;
        Step(20);
        var smoke = tower.Model.Transform.Descendant("SmokeColumn")!;
        var place = smoke.Position;
        if (falls) tower.Collapse(radius: 7);
        else tower.Health = 1;
        Step(20);
        Assert.True(smoke != null && Vector3.Distance(place, smoke.Position) < .01f);
        Step(60);
        Assert.True(smoke == null);
        tower.Owner.DestroyNow();
    }

    private static void Step(int frames)
    {
        for (; frames > 0; frames--) Game.Step();
    }
}
