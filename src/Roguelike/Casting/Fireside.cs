using Content.Props;
using Content.Shaping;

namespace Roguelike.Casting;

/// <summary>The bowls of embers that light an arena.</summary>
public static class Fireside
{
    private static readonly Lazy<(Mesh Bowl, Mesh Flames)> Shapes = new(static () =>
    {
        Shape bowl = new(), flames = new();
        Content.Props.Brazier.Add(bowl, default);
        Flame.Fire(flames, new(0, 1.05f, 0), new Dice(7));
        var cards = flames.ToMesh("Flames");
        cards.Bounds = cards.Bounds.Grown(2);
        return (bowl.ToMesh("Brazier", burns: true), cards);
    });

    public static readonly Template Brazier = new("Brazier", static made =>
    {
        var bowl = made.Add<MeshRenderer>();
        (bowl.Mesh, bowl.Material) = (Shapes.Value.Bowl, new(Shader.Find("Standard")));
        SceneObject fire = new("Fire", made.Transform);
        var flames = fire.Add<MeshRenderer>();
        (flames.Mesh, flames.Material, flames.Shadows) = (Shapes.Value.Flames, new(Shader.Find("Valley/Fire")), ShadowMode.Off);
        flames.Material.Set("_Grain", Valleys.Moor.Grain);
        SceneObject glow = new("Glow", made.Transform);
        glow.Transform.LocalPosition = new(0, 1, 0);
        var light = glow.Add<Light>();
        (light.Colour, light.Range, light.Intensity) = (new(1, .62f, .3f), 9, 2);
        made.Add<Feel.Brazier>();
    });
}
