using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Desktop.Tests;

public class SurfaceTests
{
    [Fact]
    public void Blended_layers_keep_their_order_whatever_way_the_eye_turns()
    {
        var camera = Studio.Clear(new(0, 3, -5), default);
        Studio.PutGround(new(.4f, .4f, .35f));

        // Higher discs lie over lower ones although they are made first. Of two at one height, the later one is on top.
        PutDisc(.16f, new(.9f, .2f, .15f), 1, new(0, 0, 0));
        PutDisc(.1f, new(.2f, .7f, .65f), 2, new(.4f, 0, .4f));
        PutDisc(.1f, new(.9f, .8f, .3f), 1.6f, new(-1.2f, 0, .6f));
        var pane = Studio.Put(Primitives.Quad, new(-1.5f, .6f, -1), new(.8f, .85f, .9f, .5f), "Sprites/Default");
        (string, Vector3)[] views = [("front", new(0, 3, -5)), ("side", new(5, 3, 1)), ("behind", new(-3, 3.5f, 5))];
        foreach (var (name, eye) in views)
        {
            camera.Transform.Position = eye;
            camera.Transform.Rotation = Studio.Towards(-eye);
            var picture = Studio.Take("layers-" + name, 1);
            Vector3 top = picture.At(new Vector3(.2f, .16f, .2f)), later = picture.At(new Vector3(-1.2f, .1f, 1.2f));
            Assert.True(top.X > top.Y * 2, $"red isn't on top from the {name}");
            Assert.True(later.X > later.Z * 1.7f, $"yellow isn't over blue from the {name}");
        }
        Assert.True(pane.WasSeen);
    }

    [Fact]
    public void Only_glowing_things_have_a_halo()
    {
        Studio.Clear(new(0, 1.4f, -5), new(0, 1, 0));
        Light.Sun!.Intensity = .1f;
        RenderSettings.Sky = null;
        RenderSettings.FogColour = new(.08f, .09f, .13f);
        Studio.PutGround(new(.2f, .2f, .2f));
        Studio.Put(Primitives.Sphere, new(-1.3f, 1, 0), new(1, 1, 1));
        var fire = Studio.Put(Primitives.Sphere, new(1.3f, 1, 0), new(1, .55f, .2f), "Sprites/Default");
        fire.Material!.Blend = BlendMode.Additive;
        var picture = Studio.Take("glow");
        Assert.True(picture.Light(new Vector3(.75f, 1, 0)) > picture.Light(new Vector3(-.75f, 1, 0)) + .05f);
        RenderSettings.FogColour = new(.84f, .7f, .54f);
    }

    [Fact]
    public void A_renderers_own_values_go_before_its_materials()
    {
        Studio.Clear(new(0, 1, -4), new(0, .6f, 0));
        Studio.PutGround(new(.4f, .4f, .35f));
        Material shared = new(Shader.Find("Standard")) { Colour = new(.8f, .8f, .8f) };
        var things = new MeshRenderer[4];
        for (var i = 0; i < 4; i++)
        {
            things[i] = Studio.Put(Primitives.Sphere, new(-1.8f + i * 1.2f, .6f, 0), default);
            things[i].Material = shared;
        }
        ValueBlock block = new();
        block.Set("_Color", new Colour(.9f, .1f, .1f));
        things[1].Write(block);
        block.Clear();
        block.Set("_EmissionColor", new Colour(0, 0, 1));
        things[1].Read(block);
        Assert.Equal(new Vector4(.9f, .1f, .1f, 1), block.Vector("_Color"));
        var own = things[2].OwnMaterials()[0]!;
        own.SetKeyword("_EMISSION", true);
        own.Set("_EmissionColor", new Colour(.1f, .3f, .9f));
        things[3].Write(block);
        things[3].ClearValues();
        var picture = Studio.Take("values");
        Vector3 plain = At(0), red = At(1), blue = At(2), cleared = At(3);
        Assert.True(red.X > red.Z * 2);
        Assert.True(blue.Z > plain.Z + .1f);
        Assert.Equal(plain, cleared, new Near(.12f));

        Vector3 At(int index) => picture.At(things[index].Transform.Position);
    }

    [Fact]
    public void A_keyword_can_follow_a_value_of_a_renderer_a_material_or_all()
    {
        Studio.Clear(new(0, 0, -4), default);
        Shader lantern = new("""
            #pragma name Lantern
            #pragma when BURNING _Fuel.y
            uniform vec4 _Fuel = vec4(0);
            #ifdef VERTEX
            void main() { gl_Position = toScreen * vec4(inWorld(place), 1); }
            #else
            void main() {
                pixel = vec4(0, 0, .5, 1);
            #ifdef BURNING
                pixel.rgb = vec3(1, .5, 0);
            #endif
            }
            #endif
            """);
        var things = new MeshRenderer[3];
        for (var i = 0; i < 3; i++)
        {
            things[i] = Studio.Put(Primitives.Cube, new(i * 1.5f - 1.5f, 0, 0), default);
            things[i].Material = new(lantern);
        }
        ValueBlock fuel = new();
        fuel.Set("_Fuel", Vector4.UnitY);
        things[0].Write(fuel);
        things[1].Material!.Set("_Fuel", Vector4.UnitY);
        things[2].Material!.Set("_Fuel", Vector4.UnitX);
        var picture = Studio.Take("lanterns");
        Assert.Equal([true, true, false], things.Select(thing => picture.At(thing.Transform.Position).X > .5f));
        things[2].Material = new(lantern);
        ShaderGlobals.Set("_Fuel", Vector4.UnitY);
        Assert.True(Studio.Take("lanterns-lit").At(things[2].Transform.Position).X > .5f);
        ShaderGlobals.Set("_Fuel", Vector4.Zero);
    }

    [Fact]
    public void A_faulty_shader_draws_nothing_and_is_named_once()
    {
        Studio.Clear(new(0, 1, -4), new(0, .6f, 0));
        Assert.Null(Shader.Find("Nowhere"));
        var thing = Studio.Put(Primitives.Cube, new(0, .6f, 0), Colour.White);
        thing.Material = new(new Shader("#pragma name Test/Faulty\nthis is no shader"));
        List<string> errors = [];
        Log.Written += Hear;
        var picture = Studio.Take("faulty", 3);
        Log.Written -= Hear;
        Assert.StartsWith("The shader \"Test/Faulty\" has a fault", Assert.Single(errors));
        thing.Enabled = false;
        Assert.Equal(0, picture.Difference(Studio.Take("faulty-hidden")));

        void Hear(LogLine line)
        {
            if (line.Kind == LogKind.Error) errors.Add(line.Message);
        }
    }

    private static void PutDisc(float height, Colour colour, float size, Vector3 place)
    {
        var disc = Studio.Put(Primitives.Quad, place with { Y = height }, colour with { A = .95f }, "Sprites/Default");
        disc.Transform.Rotation = Studio.Turn(90, 0);
        disc.Transform.LocalScale = new(size * 1.5f, size * 1.5f, 1);
    }
}
