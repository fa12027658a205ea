using System.Numerics;
using Engine.Numerics;
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class CastTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_cast_ends_where_it_first_touches_whatever_the_shapes()
    {
        Dice dice = new(5);
        var met = 0;
        for (var round = 0; round < 400; round++)
        {
            // Single precision is coarse this far from the origin.
            Vector3 middle = new(4000, 0, 0), half = dice.Direction() * dice.Next();
            var turn = Rotations.About(dice.Direction(), dice.Around(180));
            Collider collider = (round % 4) switch
            {
                0 => stage.Box(middle, new(dice.Between(.2f, 3), dice.Between(.2f, 3), dice.Between(.2f, 3)), turn),
                1 => stage.Post(middle, dice.Between(.2f, 1), dice.Between(1, 4), turn),
                2 => stage.Ball(middle, dice.Between(.2f, 2)),
                _ => stage.Net(middle, [new(-1, -1, -2), new(-1, 1, 2), new(2, 0, 1)], [0, 1, 2], turn),
            };
            var radius = dice.Between(.1f, .8f);
            var from = middle + dice.Direction() * 8;
            var way = (middle + dice.Direction() * 1.5f - from).Unit();
            if (Cast.Capsule(from - half, from + half, radius, way, 12, out var hit))
            {
                met++;
                Assert.False(Touches(hit.Distance - .02f), $"too late, round {round}");
                Assert.True(Touches(hit.Distance + .02f), $"too early, round {round}");
                Assert.True(Vector3.Dot(hit.Normal, way) < 0);
                Assert.True(Vector3.Distance(hit.Point, collider.Closest(hit.Point)) < .01f);
            }
            else if (round % 4 != 3)
                for (var distance = 0f; distance < 12; distance += .1f) Assert.False(Touches(distance), $"missed, round {round}");
            collider.Owner.DestroyNow();

            bool Touches(float distance) =>
                Overlap.Capsule(from - half + way * distance, from + half + way * distance, radius);
        }
        Assert.InRange(met, 200, 400);
    }

    [Fact]
    public void A_ray_finds_the_nearest_front_with_its_normal()
    {
        stage.Box(new(0, 0, 10), new(4, 4, 2));
        stage.Ball(new(0, 0, 6), 1);
        stage.Net(new(0, -3, 0), [new(-9, 0, -9), new(-9, 0, 9), new(9, 0, 9), new(9, 0, -9)], [0, 1, 2, 0, 2, 3]);
        Assert.True(Cast.Ray(default, new(0, 0, 3), 20, out var hit));
        AssertNear(new(0, 0, 5), hit.Point);
        AssertNear(new(0, 0, -1), hit.Normal);
        Assert.True(Cast.Ray(new(1.5f, 1.2f, 0), Vector3.UnitZ, float.PositiveInfinity, out hit));
        Assert.Equal(9, hit.Distance, 1e-3f);
        AssertNear(new(0, 0, -1), hit.Normal);
        Assert.True(Cast.Ray(new(3, 2, 1), -Vector3.UnitY, 9, out hit));
        Assert.Equal(5, hit.Distance, 1e-3f);
        AssertNear(Vector3.UnitY, hit.Normal);
        Assert.False(Cast.Ray(new(3, -5, 1), Vector3.UnitY, 9, out _));
        Assert.Equal(2, Cast.Ray(default, Vector3.UnitZ, 20, new Hit[8]));
    }

    [Fact]
    public void A_search_leaves_nothing_of_earlier_ones_in_its_room()
    {
        for (var i = 0; i < 3; i++) stage.Ball(default, 1 + i);
        var (found, hits) = (new Collider[4], new Hit[4]);
        Assert.Equal(3, Overlap.Sphere(default, 1, found));
        Assert.Equal(3, Cast.Ray(new(0, 0, -9), Vector3.UnitZ, 20, hits));
        Assert.Equal(0, Overlap.Sphere(new(0, 50, 0), 1, found));
        Assert.Equal(0, Cast.Ray(new(0, 50, 0), Vector3.UnitZ, 20, hits));
        Assert.All(found, Assert.Null);
        Assert.All(hits, static hit => Assert.Null(hit.Collider));
    }

    [Fact]
    public void A_cast_ignores_what_it_starts_in_and_chosen_triggers_and_layers()
    {
        // From its exact middle, every way would lead out of it.
        var around = stage.Ball(Vector3.UnitZ, 3);
        var trigger = stage.Box(new(0, 0, 6), Vector3.One);
        trigger.IsTrigger = true;
        var wall = stage.Box(new(0, 0, 9), Vector3.One);
        wall.Owner.Layer = 2;
        Assert.Same(trigger, First(Overlap.AllLayers, true));
        Assert.Same(wall, First(Overlap.AllLayers, false));
        Assert.Null(First(~(1 << 2), false));
        around.Owner.SetActive(false);
        wall.Enabled = false;
        Assert.Null(First(Overlap.AllLayers, false));

        static Collider? First(int layers, bool triggers) =>
            Cast.Sphere(default, .5f, Vector3.UnitZ, 20, out var hit, layers, triggers) ? hit.Collider : null;
    }

    [Fact]
    public void A_carried_collider_is_found_at_its_new_place_at_once_and_in_the_same_order()
    {
        SceneObject arena = stage.At(new(4000, 0, 0));
        Collider[] posts = [.. Enumerable.Range(0, 5).Select(i => stage.Post(new(4000 + i * .1f, 0, 0), .3f, 2))];
        foreach (var post in posts) post.Transform.SetParent(arena.Transform);
        var found = new Collider[16];
        Assert.Equal(5, Overlap.Sphere(new(4000, 0, 0), 2, found));
        arena.Transform.Position = default;
        Assert.Equal(0, Overlap.Sphere(new(4000, 0, 0), 2, found));
        Assert.Equal(5, Overlap.Sphere(default, 2, found));
        Assert.Equal(posts, found[..5]);
        Assert.Equal(3, Overlap.Sphere(default, 2, found.AsSpan(0, 3)));
        posts[0].Transform.LocalScale = new(10, 1, 1);
        Assert.True(Overlap.Sphere(new(-3, 0, 0), .1f));
        Assert.Equal(3, posts[0].Bounds.Extents.X, 1e-3f);
    }

    [Fact]
    public void No_ray_falls_through_hills()
    {
        const int Side = 60;
        List<int> triangles = [];
        for (var at = 0; at < Side * (Side - 1); at++)
            if (at % Side < Side - 1) triangles.AddRange([at, at + Side, at + Side + 1, at, at + Side + 1, at + 1]);
        Vector3[] points = [.. Enumerable.Range(0, Side * Side).Select(static at =>
            new Vector3(at % Side, Noise.Soft(at % Side * .3f, at / Side * .3f) * 4, at / Side))];
        stage.Net(new(70000, 0, 0), points, [.. triangles]);
        Dice dice = new(3);
        for (var i = 0; i < 10000; i++)
        {
            Vector3 from = new(70000 + dice.Between(1, Side - 2), 30, dice.Between(1, Side - 2));
            Assert.True(Cast.Ray(from, -Vector3.UnitY, 60, out var hit), $"nothing below {from}");
            Assert.True(hit.Normal.Y > 0);
        }
    }

    [Fact]
    public void A_post_with_one_end_in_a_box_touches_it()
    {
        stage.Box(default, new(2));
        Assert.True(Overlap.Capsule(new(0, 0, 0), new(0, 8, 0), .3f));
        Assert.False(Overlap.Capsule(new(0, 1.4f, 0), new(0, 8, 0), .3f));
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"expected {expected}, got {actual}");

    [Theory]
    [InlineData(.85f, true)]
    [InlineData(1.15f, false)]
    public void A_post_ends_at_half_its_height_above_its_middle(float height, bool isHit)
    {
        stage.Post(new(0, 0, 10), .5f, 2);
        Assert.Equal(isHit, Cast.Sphere(new(0, height, 0), .1f, Vector3.UnitZ, 20, out _));
    }

    /// <summary>Searches rely on stored shapes, which must follow every change.</summary>
    [Theory]
    [InlineData("box size")]
    [InlineData("box centre")]
    [InlineData("ball radius")]
    [InlineData("ball centre")]
    [InlineData("post height")]
    [InlineData("object moved")]
    [InlineData("object grown")]
    public void A_changed_collider_is_hit_where_it_is_now(string change)
    {
        var box = stage.Box(new(0, 0, 10), Vector3.One);
        var ball = stage.Ball(new(20, 0, 10), .5f);
        var post = stage.Post(new(40, 0, 10), .5f, 2);
        Vector3 from = change[..4] switch { "ball" => new(20, 3, 0), "post" => new(40, 3, 0), _ => new(0, 3, 0) };
        Assert.False(Hits());
        if (change == "box size") box.Size = new(1, 8, 1);
        else if (change == "box centre") box.Centre = new(0, 3, 0);
        else if (change == "ball radius") ball.Radius = 4;
        else if (change == "ball centre") ball.Centre = new(0, 3, 0);
        else if (change == "post height") post.Height = 8;
        else if (change == "object moved") box.Transform.Position = new(0, 3, 10);
        else box.Transform.LocalScale = new(8);
        Assert.True(Hits());

        bool Hits() => Cast.Sphere(from, .1f, Vector3.UnitZ, 20, out _);
    }
}
