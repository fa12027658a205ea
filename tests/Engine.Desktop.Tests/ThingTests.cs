using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Desktop.Tests;

public class ThingTests
{
    [Fact]
    public void Bones_carry_a_skinned_mesh()
    {
        Studio.Clear(new(0, 1.6f, -6), new(0, 1.2f, 0));
        Studio.PutGround(new(.45f, .42f, .35f));
        for (var i = -1; i <= 1; i++) PutStalk(i * 1.8f, i * 50);
        var picture = Studio.Take("skin");
        // The bent stalks lean to either side of the upright one.
        Assert.True(IsStalk(0, 2) && IsStalk(-2.4f, 1.7f) && IsStalk(2.4f, 1.7f));
        Assert.False(IsStalk(-1.8f, 2.2f) || IsStalk(1.8f, 2.2f));

        bool IsStalk(float x, float y) => picture.At(new Vector3(x, y, 0)) is var seen && seen.Y > 1.3f * seen.X;
    }

    /// <summary>Giants are enlarged men. Right before the hero, a third of their triangles was all that was drawn on weak cards.</summary>
    [Fact]
    public void An_enlarged_body_is_drawn_in_full_from_further_away()
    {
        Studio.Clear(new(0, 1.6f, -24), new(0, 1.2f, 0));
        var body = PutStalk(0, 0);
        body.Mesh!.CoarseIndices = [body.Mesh.Triangles[..3]];
        Studio.Take("body-far");
        Assert.Equal(1, Studio.Window.Work.Triangles);
        body.Transform.LocalScale = new(2.1f);
        Studio.Take("body-enlarged");
        Assert.Equal(body.Mesh.Triangles.Length / 3, Studio.Window.Work.Triangles);
    }

    [Fact]
    public void Equal_things_drawn_in_one_go_look_as_if_drawn_one_by_one()
    {
        Studio.Clear(new(0, 6, -10), default);
        var ground = Studio.PutGround(new(.4f, .45f, .3f), cells: 20);
        Material stone = new(Shader.Find("Standard")) { Colour = new(.6f, .57f, .52f) };
        Dice dice = new(4);
        for (var i = 0; i < 150; i++)
        {
            var mesh = i % 3 == 0 ? Primitives.Sphere : Primitives.Cube;
            var thing = Studio.Put(mesh, new(dice.Around(7), .2f, dice.Around(6)), default);
            thing.Transform.Rotation = Studio.Turn(dice.Around(40), dice.Around(180));
            thing.Transform.LocalScale = new Vector3(dice.Between(.2f, .7f));
            thing.Material = stone;

            // Colours of their own and a negative scale keep things from being drawn with others.
            if (i % 50 == 0) thing.Write("_Color", new(.2f, .4f, .7f, 1));
            if (i % 50 == 1) thing.Transform.LocalScale *= new Vector3(-1, 1, 1);
        }
        var single = Studio.Take("repeated-singly");
        var draws = Studio.Window.Work.Draws;
        stone.Instancing = ground.Material!.Instancing = true;
        var together = Studio.Take("repeated");
        Assert.True(Studio.Window.Work.Draws < draws / 10);
        Assert.Equal(0, together.Difference(single), .002f);
    }

    [Fact]
    public void Lines_trails_and_sprites_are_drawn_in_the_world()
    {
        Studio.Clear(new(0, 2, -6), new(0, 1.2f, 0));
        Studio.PutGround(new(.3f, .3f, .27f));
        var ring = new SceneObject("Ring").Add<LineRenderer>();
        ring.Material = new(Shader.Find("Sprites/Default"));
        ring.SetPoints([.. Enumerable.Range(0, 40).Select(i => Vector3.Transform(new(0, .05f, 1.4f), Studio.Turn(0, i * 9)))]);
        (ring.Closed, ring.Width, ring.Plane) = (true, new(new Vector2(0, .12f)), Vector3.UnitY);
        ring.Colours = Gradient.Plain(new(.9f, .7f, .3f));

        var chain = new SceneObject("Chain").Add<LineRenderer>();
        chain.Material = ring.Material;
        chain.SetPoints([.. Enumerable.Range(0, 12).Select(Link)]);
        (chain.Width, chain.Roundness) = (Curve.Line(.05f, .3f), 6);
        chain.Colours = Gradient.Line(new(.2f, .6f, .6f), new(.9f, .3f, .2f));

        var trail = new SceneObject("Trail").Add<TrailRenderer>();
        trail.Material = new(Shader.Find("Sprites/Default")) { Blend = BlendMode.Additive };
        (trail.Seconds, trail.LeastStep, trail.Width) = (.6f, .02f, Curve.Line(.5f, .05f));
        trail.Colours = Gradient.Line(new(1, .8f, .5f, .9f), new(1, .4f, .1f, 0));

        var card = new SceneObject("Card").Add<SpriteRenderer>();
        card.Transform.Position = new(2.6f, 1, 0);
        card.Sprite = new(Checks(), new(0, 0, 8, 8), new(.5f, 0), 8);
        Clock.FixedFrameSeconds = 1 / 60f;
        for (var i = 0; i < 30; i++)
        {
            trail.Transform.Position = new(-2 + MathF.Sin(i / 30f * 2.6f) * 1.5f, 1.1f - MathF.Cos(i / 30f * 2.6f) * .9f, -.5f);
            Game.Step();
        }
        var picture = Studio.Take("bands", 1);
        Clock.FixedFrameSeconds = 0;
        Assert.True(picture.At(new Vector3(1.4f, .05f, 0)).X > .6f);
        Vector3 thin = picture.At(Link(1)), thick = picture.At(Link(10));
        Assert.True(thin.Z > 1.3f * thin.X && thick.X > 2 * thick.Z);
        Assert.True(picture.Light(trail.Transform.Position) > .6f);
        Assert.True(trail.Count > 20);
        Assert.True(Vector3.Distance(picture.At(new Vector3(2.16f, 1.06f, 0)), picture.At(new Vector3(2.29f, 1.06f, 0))) > .3f);
    }

    private static Vector3 Link(int index) => new(-3 + index * .55f, 2.4f - MathF.Sin(index / 11f * MathF.PI) * .8f, .5f);

    private static Texture Checks() => new(8, 8, [.. Enumerable.Range(0, 64).SelectMany(i =>
        (i + i / 8) % 2 == 0 ? (byte[])[230, 220, 200, 255] : [60, 40, 30, 255])])
    { Smooth = false, Mipmaps = false };

    /// <summary>Adds a stalk of two bones, with the upper one bent by an angle in degrees.</summary>
    private static SkinnedMeshRenderer PutStalk(float x, float bend)
    {
        var rest = Primitives.Cylinder.Copy();
        List<MeshPiece> rings = [];
        for (var i = 0; i < 12; i++)
            rings.Add(new(rest, 0, Matrix4x4.CreateScale(.4f, .1f, .4f) * Matrix4x4.CreateTranslation(0, .1f + i * .2f, 0)));
        var mesh = MeshPiece.Join("Stalk", [.. rings]);
        mesh.Weights = [.. mesh.Positions.Select(place =>
        {
            var upper = Math.Clamp((place.Y - .9f) / .6f, 0, 1);
            return new BoneWeights(0, 1, 0, 0, 1 - upper, upper, 0, 0);
        })];
        mesh.BindPoses = [Matrix4x4.Identity, Matrix4x4.CreateTranslation(0, -1.2f, 0)];
        var body = new SceneObject("Stalk").Add<SkinnedMeshRenderer>();
        var foot = new SceneObject("Foot", body.Transform).Transform;
        var knee = new SceneObject("Knee", foot).Transform;
        foot.Position = new(x, 0, 0);
        knee.LocalPosition = new(0, 1.2f, 0);
        knee.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -bend * MathF.PI / 180);
        (body.Mesh, body.Bones) = (mesh, [foot, knee]);
        body.Material = new(Shader.Find("Standard")) { Colour = new(.25f, .55f, .52f) };
        return body;
    }
}
