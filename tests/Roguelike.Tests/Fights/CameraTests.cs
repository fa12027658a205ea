using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

public sealed class CameraTests : IDisposable
{
    private readonly Field meadow = new(home: Vector3.Zero);
    private readonly ThirdPersonCamera camera = new SceneObject("View").Add<ThirdPersonCamera>();

    public CameraTests() => camera.SetTarget(meadow.Hero);

    private float Away => Vector3.Distance(camera.Transform.Position, meadow.Hero.Transform.Position + new Vector3(0, 1.5f, 0));

    public void Dispose()
    {
        GameTime.Reset();
        meadow.Dispose();
    }

    /// <summary>
    /// A wall that comes nearer must push the camera in at once. If one suddenly comes between, as when the view turns in a gateway, the
    /// camera leapt by up to four metres. In slow motion it then stayed behind the wall for a while. Fighters and flying boulders never
    /// move it.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(.3f)]
    public void Walls_push_the_camera_in_without_a_leap_and_let_it_out_smoothly(float timeScale)
    {
        GameTime.Feel = timeScale;
        var foe = meadow.Dummy(new(0, 0, -3), 100);
        meadow.Pass(.5f);
        var boulder = UlmarRock.Throw(
            foe.Get<CombatTargetComponent>()!, new(0, 2.6f, -3), new(0, 0, -30), damage: 0, flight: 9, scale: 1, radius: 1);
        Game.Step();
        Assert.Equal(7, Away, .01f);
        boulder.Owner.Destroy();
        var looksDown = camera.Transform.Forward.Y;
        var wall = new SceneObject("Wall").Add<BoxCollider>();
        wall.Size = new(10, 10, 1);
        for (var z = -8f; z < -5; z += .15f)
        {
            wall.Centre = new(0, 5, z);
            Game.Step();
            Assert.InRange(camera.Transform.Position.Z, z + .5f, 0);
        }
        wall.Centre = new(0, 5, -2);
        Assert.InRange(LargestStep(() => Away < 2.01f, within: .35f), .01f, 1);
        Assert.Equal(looksDown, camera.Transform.Forward.Y, .02f);
        wall.Enabled = false;
        Assert.InRange(LargestStep(() => Away > 6.9f, within: 3), .01f, .6f);

        float LargestStep(Func<bool> isThere, float within)
        {
            var (before, step) = (Away, 0f);
            meadow.Await(
                () =>
                {
                    step = MathF.Max(step, MathF.Abs(Away - before));
                    before = Away;
                    return isThere();
                },
                within);
            return step;
        }
    }

    /// <summary>For a great boss the camera stands and looks far above the hero, which it mustn't do from two metres away.</summary>
    [Theory]
    [InlineData(false, 27)]
    [InlineData(true, 32)]
    public void A_hero_with_his_back_to_a_wall_stays_in_the_picture_with_a_great_boss(bool locksOn, float furthest)
    {
        var boss = meadow.Dummy(new(0, 0, 4), 100);
        boss.Transform.LocalScale = new(4);
        if (locksOn) meadow.Hero.LockedTarget = boss.Get<CombatTargetComponent>();
        camera.SetBossFraming(true);
        meadow.Pass(3);
        var wall = new SceneObject("Wall").Add<BoxCollider>();
        (wall.Size, wall.Centre) = (new(10, 10, 1), new(0, 5, -2));
        meadow.Pass(1);
        var toHeart = meadow.Hero.Transform.Position + Vector3.UnitY - camera.Transform.Position;
        Assert.InRange(Angles.Between(toHeart, camera.Transform.Forward), 0, furthest);
        Assert.InRange(camera.Transform.Forward.Y, -.5f, 0);
    }

    /// <summary>The view turned to a locked giant above and before a hero who had backed off up to a wall, and lost him.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hero_who_rolls_back_to_a_wall_stays_in_the_picture_with_his_target(bool isGreatBoss)
    {
        var view = camera.Add<Camera>();
        view.FieldOfView = 55;
        var giant = meadow.Dummy(new(0, 0, 4), 100);
        giant.Transform.LocalScale = new(2.4f);
        meadow.Hero.LockedTarget = giant.Get<CombatTargetComponent>();
        camera.SetBossFraming(isGreatBoss);
        var wall = new SceneObject("Wall").Add<BoxCollider>();
        (wall.Size, wall.Centre) = (new(20, 6, 2), new(0, 3, -10));
        meadow.Pass(3);
        var lowest = 1f;
        for (var z = 0f; z > -8.5f; z -= .14f) Step(z);
        for (var frame = 0; frame < 60; frame++) Step(-8.5f);
        Assert.InRange(lowest, .17f, .5f);

        void Step(float z)
        {
            meadow.Hero.Transform.Position = new(0, 0, z);
            Game.Step();
            lowest = MathF.Min(lowest, view.WorldToViewport(meadow.Hero.Transform.Position + 1.8f * Vector3.UnitY).Y);
        }
    }

    /// <summary>The view turned so far toward the target that it lost a hero whom his player saw from above.</summary>
    [Theory]
    [InlineData(45)]
    [InlineData(62)]
    public void A_hero_seen_from_above_stays_in_the_picture_with_a_target_far_away(float pitch)
    {
        var view = camera.Add<Camera>();
        view.FieldOfView = 55;
        meadow.Hero.ApplyLookDelta(0, pitch - meadow.Hero.CameraPitch);
        var target = meadow.Dummy(new(0, 0, 28), 100).Self!;
        meadow.Hero.LockedTarget = target;
        meadow.Pass(3);
        Assert.InRange(view.WorldToViewport(meadow.Hero.Transform.Position + 1.8f * Vector3.UnitY).Y, .17f, .5f);
        Assert.InRange(view.WorldToViewport(target.AimPoint.Position).Y, .5f, 1);
    }

    /// <summary>The lintel is in the way only where the camera shows a great boss, and not where it then evades to.</summary>
    [Fact]
    public void A_lintel_over_the_hero_does_not_make_the_camera_jump_to_and_fro()
    {
        camera.SetBossFraming(true);
        var lintel = new SceneObject("Lintel").Add<BoxCollider>();
        (lintel.Size, lintel.Centre) = (new(10, 3, .6f), new(0, 4.5f, -1.3f));
        meadow.Pass(3);
        var at = camera.Transform.Position;
        Assert.Equal(float.PositiveInfinity, meadow.Until(() => Vector3.Distance(at, camera.Transform.Position) > .1f, 2));
    }

    /// <summary>A stone that hides the hero is drawn transparent, so the camera stays where it is while he only walks past.</summary>
    [Fact]
    public void Standing_stones_push_the_view_in_calmly_and_only_when_the_hero_stays_behind_them()
    {
        meadow.Pass(.5f);
        var stone = new SceneObject("Stone").Add<CapsuleCollider>();
        (stone.Radius, stone.Height, stone.Centre) = (1.2f, 5, new(0, 2, -4));
        meadow.Pass(.8f);
        Assert.Equal(7, Away, .01f);
        var (before, step) = (Away, 0f);
        meadow.Await(() =>
        {
            step = MathF.Max(step, before - Away);
            before = Away;
            return Away < 3;
        });
        Assert.InRange(step, .01f, .6f);
    }

    /// <summary>A camera that jumps makes players feel sick.</summary>
    [Theory]
    [InlineData(true, 1.5f)]
    [InlineData(false, .3f)]
    public void The_camera_turns_smoothly_to_a_locked_target_or_great_boss_and_back(bool locksOn, float fastest)
    {
        var foe = meadow.Dummy(new(0, 0, 10), 100).Get<CombatTargetComponent>();
        meadow.Pass(.5f);
        var free = Looks();
        Turn(there: true);
        Assert.InRange(LargestStep(), .05f, fastest);
        Assert.InRange(MathF.Abs(Looks() - free), 2, 20);
        Turn(there: false);
        Assert.InRange(LargestStep(), .05f, fastest);
        Assert.Equal(free, Looks(), .1f);

        void Turn(bool there)
        {
            if (locksOn) meadow.Hero.LockedTarget = there ? foe : null;
            else camera.SetBossFraming(there);
        }

        float Looks() => MathF.Asin(camera.Transform.Forward.Y) * Angles.ToDegrees;

        float LargestStep()
        {
            var (last, largest) = (Looks(), 0f);
            for (var frame = 0; frame < 200; frame++)
            {
                Game.Step();
                largest = MathF.Max(largest, MathF.Abs(Looks() - last));
                last = Looks();
            }
            return largest;
        }
    }

    /// <summary>A shake with a new direction in each of 240 frames a second would only look blurred.</summary>
    [Fact]
    public void The_camera_shakes_no_faster_on_a_faster_screen()
    {
        Assert.InRange(Way(framesPerSecond: 240) / Way(framesPerSecond: 60), .5f, 2);

        float Way(int framesPerSecond)
        {
            var way = 0f;
            // The directions are drawn, so a single shake may be a long one.
            for (var shake = 0; shake < 10; shake++)
            {
                meadow.Pass(1);
                camera.Shake(.3f, .5f);
                Clock.FixedFrameSeconds = 1f / framesPerSecond;
                var at = camera.Transform.Position;
                for (var frame = 0; frame < framesPerSecond / 2; frame++)
                {
                    Game.Step();
                    way += Vector3.Distance(at, camera.Transform.Position);
                    at = camera.Transform.Position;
                }
                Clock.FixedFrameSeconds = 1 / 60f;
            }
            return way;
        }
    }

    /// <summary>A hero who ran along a wall once left the picture.</summary>
    [Theory]
    [InlineData(false, 0, .1f)]
    [InlineData(true, .25f, .31f)]
    public void The_camera_glides_after_a_hero_in_the_open_and_stays_with_him_beside_a_wall(bool wall, float least, float most)
    {
        if (wall) new SceneObject("Wall") { Transform = { Position = new(0, 5, -2) } }.Add<BoxCollider>().Size = new(40, 10, 1);
        meadow.Pass(2);
        var before = camera.Transform.Position.X;
        meadow.Hero.Transform.Position += new Vector3(.3f, 0, 0);
        Game.Step();
        Assert.InRange(camera.Transform.Position.X - before, least, most);
    }

    [Fact]
    public void The_camera_jumps_along_with_a_hero_who_is_moved()
    {
        meadow.Hero.Transform.Position += new Vector3(20, 0, 0);
        Game.Step();
        Assert.Equal(7, Away, .01f);
    }
}
