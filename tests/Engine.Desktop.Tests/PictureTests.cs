using System.Numerics;
using Engine.Graphics;

namespace Engine.Desktop.Tests;

public class PictureTests
{
    [Fact]
    public void A_disabled_camera_draws_a_whole_picture_on_demand()
    {
        Studio.Clear(new(0, 2, -6), new(0, 1, 0));
        Studio.PutGround(new(.45f, .45f, .35f));
        var post = Studio.Put(Primitives.Capsule, new(0, 1, 0), new(.2f, .5f, .5f));
        var other = new SceneObject("Other").Add<Camera>();
        (other.Enabled, other.FieldOfView) = (false, 100);
        other.Transform.Position = new(4, 3, -3);
        other.Transform.Rotation = Studio.Towards(new(-4, -2, 3));
        RenderTarget target = new(256, 144);

        // The camera draws before any frame was shown, and again after an object has moved within a frame.
        other.Target = target;
        other.Render(target);
        var first = Studio.Keep(target.Read(), "on-demand", other);
        Assert.True(first.Colours() > 30);
        Assert.True(first.Light(new Vector3(3, 0, -2.1f)) < .8f * first.Light(new Vector3(3, 0, 0)));
        post.Transform.Position += new Vector3(0, 0, 3);
        other.Render(target);
        Assert.True(Studio.Keep(target.Read(), "on-demand-moved", other).Difference(first) > .02f);
    }

    [Fact]
    public void Parts_of_a_target_are_read_from_its_lower_left()
    {
        Studio.Clear(default, Vector3.UnitZ);
        RenderTarget target = new(4, 2);
        byte[] reds = [.. Enumerable.Range(0, 8).SelectMany(i => (byte[])[(byte)(i * 30), 0, 0, 255])];
        Drawing.Copy(new(4, 2, reds) { Smooth = false, Mipmaps = false }, target);
        var part = target.Read(1, 1, 2, 1);
        Assert.Equal([150, 0, 0, 255, 180, 0, 0, 255], part.Pixels);
        using MemoryStream file = new(ImageFile.ToPng(part));
        Assert.Equal(part.Pixels, ImageFile.Load(file).Pixels);
    }

    [Fact]
    public void A_camera_can_draw_less_than_it_shows()
    {
        var camera = Studio.Clear(new(0, 2, -6), new(0, 1, 0));
        var ground = Studio.PutGround(new(.45f, .45f, .35f));
        for (var i = -4; i < 5; i++) Studio.Put(Primitives.Capsule, new(i * .9f, 1, i * .3f), new(.2f, .5f, .5f));
        var whole = Studio.Take("whole");
        camera.Scale = .5f;
        Assert.InRange(Studio.Take("coarse").Difference(whole), .001f, .15f);
        (camera.Scale, camera.HiddenLowerShare) = (1, .25f);
        var cut = Studio.Take("cut");
        for (var x = .05f; x < 1; x += .1f) Assert.Equal(whole.At(x, .3f), cut.At(x, .3f), new Near(.03f));

        // What is hidden isn't drawn, so it doesn't change with the ground.
        ground.Material!.Colour = new(1, 0, 0);
        var changed = Studio.Take("cut-changed");
        Assert.NotEqual(cut.At(.95f, .35f), changed.At(.95f, .35f), new Near(.1f));
        Assert.Equal(cut.At(.95f, .1f), changed.At(.95f, .1f), new Near(.03f));
    }

    [Fact]
    public void A_plain_picture_is_plain_up_to_its_corners()
    {
        var camera = Studio.Clear(default, Vector3.UnitZ);
        (camera.Clear, camera.Background) = (ClearMode.Colour, new(.6f, .6f, .6f));
        RenderSettings.Vignette = 0;
        var picture = Studio.Take("plain");
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(0, 0), (.999f, 0), (0, .999f), (.999f, .999f), (0, .5f), (.5f, 0)])
            Assert.Equal(picture.At(.5f, .5f), picture.At(x, y, reach: 0), new Near(.01f));
    }

    [Fact]
    public void The_interface_stays_sharp_over_a_smaller_world()
    {
        Studio.Clear(new(0, 2, -6), new(0, 1, 0));
        Studio.PutGround(new(.45f, .45f, .35f));
        for (var i = -4; i < 5; i++) Studio.Put(Primitives.Capsule, new(i * .9f, 1, i * .3f), new(.2f, .5f, .5f));
        RenderSettings.Quality = RenderSettings.Quality with { Scale = .5f };
        Panel(new(40, 40, 200, 100), 0x80203040, CanvasClip.None);
        Panel(new(60, 60, 180, 300), 0xff40b0e0, new(0, 0, 640, 80));
        Panel(new(241, 41, 242, 100), 0xffffffff, CanvasClip.None);
        var picture = Studio.Take("interface");
        Assert.Equal(new Vector3(.88f, .69f, .25f), picture.At(100 / 640f, 70 / 360f), new Near(.02f));
        Assert.NotEqual(new Vector3(.88f, .69f, .25f), picture.At(100 / 640f, 85 / 360f), new Near(.1f));
        Assert.True(picture.At(241.5f / 640, 70 / 360f, 0).X > .99f && picture.At(243.5f / 640, 70 / 360f, 0).X < .9f);
    }

    [Fact]
    public void Every_quality_level_shows_the_same_scene()
    {
        Studio.Clear(new(0, 2.6f, -7), new(0, 1, 0), 960, 540);
        Studio.PutGround(new(.45f, .45f, .35f));
        for (var i = -4; i < 5; i++)
            Studio.Put(i % 2 == 0 ? Primitives.Capsule : Primitives.Cube, new(i * 1.1f, 1, i * i * .4f), new(.55f, .35f, .25f));
        RenderSettings.Vignette = 0;
        List<Picture> pictures = [];
        for (var level = 0; level < 4; level++)
        {
            RenderSettings.Quality = RenderQuality.Levels[level];
            pictures.Add(Studio.Take($"level-{level}"));
        }
        foreach (var picture in pictures.Skip(1)) Assert.InRange(picture.Difference(pictures[0]), 0, .12f);
    }

    [Fact]
    public void Of_a_large_mesh_only_what_can_be_seen_is_drawn()
    {
        const int cells = 40;
        Studio.Clear(new(12, 2, 6), new(12, 0, 12));
        var ground = Studio.PutGround(new(.45f, .45f, .35f), cells);
        var seen = Studio.Take("land");
        Assert.InRange(Studio.Window.Work.Triangles, 100, cells * cells);

        // The same land, made of pieces that are each drawn whole.
        ground.Enabled = false;
        for (var i = 0; i < cells * cells; i++)
        {
            var piece = Studio.Put(Primitives.Quad, default, new(.45f, .45f, .35f));
            piece.Transform.Rotation = Studio.Turn(90, 0);
            piece.Transform.LocalScale = new(60f / cells, 60f / cells, 1);
            piece.Transform.Position = new Vector3(i % cells + .5f - cells / 2f, 0, i / cells + .5f - cells / 2f) * 60 / cells;
        }
        Assert.InRange(seen.Difference(Studio.Take("land-in-pieces")), 0, .001f);
    }

    [Fact]
    public void A_large_mesh_ends_where_it_is_no_longer_shown()
    {
        Studio.Clear(new(0, 4, -25), new(0, 0, -10));
        var ground = Studio.PutGround(new(.45f, .45f, .35f), cells: 40);
        var whole = Studio.Take("land-whole");
        ground.ShownWithin = 20;
        var part = Studio.Take("land-part");
        Vector3 near = new(0, 0, -15), far = new(0, 0, 15);
        Assert.Equal(whole.At(near), part.At(near), new Near(.02f));
        Assert.NotEqual(whole.At(far), part.At(far), new Near(.05f));
    }

    [Fact]
    public void A_screenshot_shows_the_frame_that_was_requested()
    {
        var camera = Studio.Clear(new(0, 1, 0), new(0, 1, 1));
        (camera.Clear, camera.Background) = (ClearMode.Colour, new(1, 0, 0));
        Studio.Window.Step();
        Studio.Window.Step();
        camera.Background = new(0, 1, 0);
        var path = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.png");
        Screenshot.SaveNext(path);
        Studio.Window.Step();
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None, 4096, FileOptions.DeleteOnClose);
        var saved = ImageFile.Load(file);
        camera.Background = new(0, 0, 1);
        Studio.Window.Step();
        Assert.Equal(Vector3.UnitY, new Picture(saved, null).At(.5f, .5f), new Near(.1f));
        Assert.Equal(Vector3.UnitZ, new Picture(Screenshot.Take()!, null).At(.5f, .5f), new Near(.1f));
    }

    [Fact]
    public void A_picture_without_a_place_keeps_no_later_one_from_being_saved()
    {
        _ = Studio.Clear(new(0, 1, 0), new(0, 1, 1));
        var folder = Directory.CreateTempSubdirectory();
        Screenshot.SaveNext(Path.Combine(folder.FullName, "missing", "first.png"));
        Studio.Window.Step();
        var later = Path.Combine(folder.FullName, "later.png");
        Screenshot.SaveNext(later);
        Studio.Window.Step();
        Assert.True(File.Exists(later));
        folder.Delete(recursive: true);
    }

    private static void Panel(Vector4 box, uint colour, CanvasClip clip)
    {
        Vector2[] corners = [new(box.X, box.Y), new(box.X, box.W), new(box.Z, box.W), new(box.Z, box.Y)];
        CanvasBatch.Overlay.Add(
            [.. corners.Select(corner => new CanvasVertex(corner, colour, default))], [0, 1, 2, 0, 2, 3], null, null, clip);
    }
}
