namespace Roguelike.Feel;

/// <summary>Parts from which all fires of the game are built.</summary>
public sealed partial class Burning
{
    /// <summary>Cards with different numbers, by which the shader makes neighbouring flames burn differently.</summary>
    private static readonly Mesh[] FlameSeeds = [.. Enumerable.Range(0, 7).Select(static seed =>
    {
        var card = Primitives.Quad.Copy();
        // A fourth value above 1 tells the shader to turn the card to the camera.
        for (var corner = 0; corner < card.Uv0.Length; corner++) (card.Uv0[corner].Z, card.Uv0[corner].W) = (seed / 7f, 2);
        return card;
    })];

    private static int nextFlame;

    private static Material? flameMaterial, emberMaterial, smokeMaterial;
    private static SoundClip? crackleClip;

    private static SoundClip Crackle => crackleClip ??= Content.Sounds.Crackle.Make();

    /// <summary>Adds flames that stand on their parent's origin: a high one, and lower ones beside and behind it.</summary>
    public static SceneObject MakeFlame(Transform parent, float width, float height, int count)
    {
        flameMaterial ??= FlameMaterial(1.8f, new(1, .45f, .1f, .7f));
        SceneObject fire = new("Flames", parent);
        for (var i = 0; i < count; i++)
        {
            // Each further flame is lower, and stands farther out on the other side.
            var side = i % 2 == 0 ? -1 : 1;
            var cardHeight = i == 0 ? height : (.8f - .13f * i) * height;
            var sideOffset = i == 0 ? 0 : side * (.12f + .07f * i) * width;
            var card = new SceneObject("Flame", fire.Transform).Add<MeshRenderer>();
            card.Transform.LocalPosition = new(sideOffset, cardHeight / 2, side * .06f * width * i);
            card.Transform.LocalScale = new(i == 0 ? width : .7f * width, cardHeight, 1);
            (card.Mesh, card.Material, card.Shadows, card.TakesShadows) =
                (FlameSeeds[++nextFlame % FlameSeeds.Length], flameMaterial, ShadowMode.Off, false);
        }
        fire.Add<FlameCards>();
        return fire;
    }

    /// <summary>Adds embers that rise from a body of the given height. They don't play yet.</summary>
    public static ParticleSystem MakeSparks(Transform parent, float height)
    {
        emberMaterial ??= EmberMaterial();
        var system = AmbientLife.MakeSystem("BurnSparks", emberMaterial, max: 20, maxScreenSize: .012f, parent);
        system.Transform.LocalPosition = new(0, .7f * height, 0);
        EmitFromDisc(system, angle: 20, radius: .15f * height);
        (system.Lifetime, system.Size, system.Speed) = (new(.6f, 1.1f), new Interval(.03f, .05f) * height, new Interval(.4f, .8f) * height);
        (system.Colour, system.OtherColour) = (new(1, .45f, .1f), new Colour(1, .8f, .35f));
        (system.Gravity, system.Rate) = (-.15f, 12);
        system.ColourOverLife = Gradient.Of([(0, Colour.White), (1, new(1, .4f, .2f))], [(0, 1), (.5f, 1), (1, 0)]);
        return system;
    }

    /// <summary>Returns a material for flames, or a plain glow if their shader is missing.</summary>
    internal static Material FlameMaterial(float intensity, Colour fallback)
    {
        if (Shader.Find("Roguelike/FlameCard") is not { } shader) return new(Shader.Find("Sprites/Default")) { Colour = fallback };
        Material material = new(shader);
        material.Set("_Intensity", intensity);
        return material;
    }

    /// <summary>Returns a material for things that glow with heat.</summary>
    internal static Material HeatMaterial(Texture texture, Colour tint, float intensity)
    {
        if (Shader.Find("Roguelike/FireAdditive") is not { } shader) return new(Shader.Find("Sprites/Default")) { Texture = texture };
        Material material = new(shader) { Texture = texture };
        material.Set("_TintColor", tint);
        material.Set("_Intensity", intensity);
        return material;
    }

    private static Material EmberMaterial()
    {
        var material = HeatMaterial(WorldTextures.Dot(), new(1, .6f, .2f), 2.2f);
        material.Colour = new(1, .55f, .15f);
        return material;
    }

    private static ParticleSystem MakeSmoke(Transform parent, float height)
    {
        smokeMaterial ??= new(Shader.Find("Sprites/Default"), "Smoke") { Texture = WorldTextures.Dot() };
        var system = AmbientLife.MakeSystem("BurnSmoke", smokeMaterial, max: 10, maxScreenSize: .2f, parent);
        system.Transform.LocalPosition = new(0, 1.05f * height, 0);
        EmitFromDisc(system, angle: 12, radius: .1f * height);
        (system.Lifetime, system.Size, system.Speed) = (new(.9f, 1.3f), new Interval(.15f, .25f) * height, new(.6f, 1.1f));
        (system.Colour, system.Gravity, system.Rate) = (new(.2f, .18f, .17f, .3f), -.12f, 7);
        system.SizeOverLife = Curve.Line(.8f, 2.6f);
        system.ColourOverLife = new((0, Colour.White with { A = 0 }), (.15f, Colour.White), (1, Colour.White with { A = 0 }));
        return system;
    }

    /// <summary>Makes particles rise from a disc.</summary>
    private static void EmitFromDisc(ParticleSystem system, float angle, float radius)
    {
        system.Shape = EmissionShape.Cone(angle, radius);
        system.Transform.LocalRotation = Rotations.About(Vector3.UnitX, -90);
    }
}
