using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Tests;

public class GraphicsTests
{
    [Fact]
    public void Primitives_show_their_outsides()
    {
        foreach (var mesh in (Mesh[])[Primitives.Cube, Primitives.Sphere, Primitives.Cylinder, Primitives.Capsule])
        {
            for (var i = 0; i < mesh.Triangles.Length; i += 3)
            {
                var (a, b, c) = (Corner(i), Corner(i + 1), Corner(i + 2));
                var way = Vector3.Cross(b - a, c - a);
                Assert.True(way.Length() > 1e-6f, $"{mesh.Name} has an empty triangle");
                Assert.True(Vector3.Dot(way, a + b + c) > 0, $"{mesh.Name} is turned inside out");
                Assert.True(Vector3.Dot(way, mesh.Normals[mesh.Triangles[i]]) > 0, $"{mesh.Name} has a normal that points inwards");
            }

            Vector3 Corner(int index) => mesh.Positions[mesh.Triangles[index]];
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_place_on_the_screen_leads_back_to_its_place_in_the_world(bool orthographic)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Orthographic = orthographic;
        camera.Transform.Place(new(3, 2, -4), Quaternion.CreateFromYawPitchRoll(.5f, .2f, .1f));
        var place = camera.Transform.PointToWorld(new(.8f, -.5f, 6));
        var seen = camera.WorldToScreen(place);
        Assert.Equal(6, seen.Z, 1e-4f);
        Assert.InRange(seen.X, Screen.Width / 2f, Screen.Width);
        Assert.InRange(seen.Y, 0, Screen.Height / 2f);
        var ray = camera.ScreenToRay(new(seen.X, seen.Y));
        Assert.InRange(Vector3.Distance(place, ray.At(Vector3.Dot(place - ray.Origin, ray.Direction))), 0, .01f);
        Assert.True(camera.WorldToViewport(camera.Transform.Position - camera.Transform.Forward).Z < 0);
        Assert.True(camera.Sees(Bounds.Around(place, Vector3.One)));
        Assert.False(camera.Sees(Bounds.Around(camera.Transform.Position - 4 * camera.Transform.Forward, Vector3.One)));
    }

    [Fact]
    public void A_skinned_mesh_follows_its_bones()
    {
        var body = new SceneObject("Body").Add<SkinnedMeshRenderer>();
        body.Transform.Place(new(5, 0, 1), Quaternion.CreateFromYawPitchRoll(1, 0, 0));
        body.Transform.LocalScale = new(2, 2, 2);
        var bone = new SceneObject("Bone", body.Transform).Transform;
        bone.LocalPosition = new(0, 1, 0);
        var mesh = Primitives.Cube.Copy();
        mesh.Weights = [.. mesh.Positions.Select(_ => new BoneWeights(0, 0, 0, 0, 1, 0, 0, 0))];
        mesh.BindPoses = [Matrix4x4.Identity];
        (body.Mesh, body.Bones) = (mesh, [bone]);

        body.Pose();
        for (var i = 0; i < mesh.Positions.Length; i++)
            Assert.InRange(Vector3.Distance(bone.PointToWorld(mesh.Positions[i]), body.Posed[i].Position), 0, 1e-4f);
        Assert.True(body.Bounds.Contains(bone.Position));
    }

    [Fact]
    public void A_shaders_source_declares_its_blending_keywords_and_uniforms()
    {
        Shader shader = new("""
            #pragma name Test/Mist
            #pragma blend alpha
            #pragma keywords THICK
            uniform vec4 _Tint = vec4(1, .5, .25, 1);
            uniform float _Depth = 3;
            uniform vec4 _Rows[8];
            void main() {}
            """);
        Material material = new(Shader.Find("Test/Mist"));
        Assert.Same(shader, material.Shader);
        Assert.Equal((BlendMode.Alpha, Shader.Blended), (material.Blend, material.Queue));
        Assert.Equal(new Vector4(1, .5f, .25f, 1), material.Vector("_Tint"));
        Assert.Equal(3, material.Float("_Depth"));
        Assert.True(material.Has("_Rows"));
        Assert.False(material.Has("_Color"));
        Material half = new(material);
        half.Set("_Depth", 5f);
        half.Mix(material, half, .5f);
        Assert.Equal(4, half.Float("_Depth"));
        Assert.Throws<ArgumentException>(() => new Shader("void main() {}"));
    }

    [Fact]
    public void A_trail_fades_and_takes_its_object_along()
    {
        Clock.FixedFrameSeconds = .1f;
        var trail = new SceneObject("Trail").Add<TrailRenderer>();
        (trail.Seconds, trail.LeastStep, trail.DestroysWhenFaded) = (.5f, .1f, true);
        for (var i = 0; i < 10; i++)
        {
            trail.Transform.Position += new Vector3(.2f, 0, 0);
            Game.Step();
        }
        Assert.InRange(trail.Count, 5, 7);
        trail.Emitting = false;
        for (var i = 0; i < 8; i++) Game.Step();
        Clock.FixedFrameSeconds = Clock.FixedDelta;
        Assert.True(trail == null);
    }

    [Fact]
    public void Interface_parts_share_a_draw_call_only_if_nothing_lies_between_them()
    {
        CanvasBatch canvas = new();
        Texture stone = new(1, 1), wood = new(1, 1);
        foreach (var texture in (Texture[])[stone, stone, wood, stone])
            canvas.Add([default, default, default], [0, 1, 2], null, texture, CanvasClip.None);
        canvas.Add([default, default, default], [0, 1, 2], null, stone, new(0, 0, 0, 5));
        Assert.Equal([6, 3, 3], canvas.Commands.ToArray().Select(command => command.IndexCount));
        Assert.Equal([9, 10, 11], canvas.Indices[9..].ToArray());
    }
}
