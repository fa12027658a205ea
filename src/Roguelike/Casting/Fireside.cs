using Content.Places;
using Content.Props;

namespace Roguelike.Casting;

/// <summary>The bowls of embers that light an arena.</summary>
public static class Fireside
{
    /// <summary>Where the coals lie above the ground.</summary>
    private const float Coals = .6f;

    private static readonly Lazy<Mesh> Bronze = new(static () => Bowl.Brazier().ToMesh("Brazier"));

    public static readonly Template Brazier = new("Brazier", static made =>
    {
        var bowl = made.Add<MeshRenderer>();
        (bowl.Mesh, bowl.Material) = (Bronze.Value, Surfaces.Timber);
        var flames = Burning.MakeFlame(made.Transform, .8f, 1.05f, 3);
        flames.Transform.LocalPosition = new(0, Coals, 0);
        SceneObject sparks = new("Embers", made.Transform);
        sparks.Transform.LocalPosition = new(0, Coals - .5f, 0);
        var embers = Burning.MakeSparks(sparks.Transform, 1.5f);
        embers.PlaysWhenEnabled = true;
        flames.Get<FlameCards>()!.Bind(embers);
        SceneObject glow = new("Glow", made.Transform);
        glow.Transform.LocalPosition = new(0, 1, 0);
        var light = glow.Add<Light>();
        (light.Colour, light.Range, light.Intensity) = (new(1, .62f, .3f), 9, 2);
        made.Add<Feel.Brazier>();
    });
}
