using Content.Places;
using Content.Props;

namespace Roguelike.Scenes;

/// <summary>Templates of an arena's fires: braziers, hearths and pyres.</summary>
public static class FireTemplates
{
    /// <summary>Metres from the ground to a brazier's coals.</summary>
    private const float Coals = .6f;

    private static readonly Lazy<Mesh> Bronze = new(static () => Fireplaces.Brazier().ToMesh("Brazier"));

    private static readonly Lazy<Mesh> Beams = new(static () => Outcrops.Pyre().ToMesh("Pyre"));

    private static readonly Lazy<Mesh> Ring = new(static () => Fireplaces.Hearth().ToMesh("Hearth"));

    public static readonly Template
        Brazier = new("Brazier", static made =>
        {
            MakeFireplace(made, Bronze.Value, Coals, size: 1);
            made.Add<Feel.Brazier>();
        }),
        Hearth = new("Hearth", static made => MakeFireplace(made, Ring.Value, coals: .1f, size: 1.2f)),
        Pyre = new("Pyre", static made =>
        {
            var beams = made.Add<MeshRenderer>();
            (beams.Mesh, beams.Material) = (Beams.Value, SharedMaterials.Timber);
            Burning.MakeFlame(made.Transform, width: .8f, height: .95f, count: 2);
        });

    /// <summary>Adds the mesh of a vessel, with flames, embers and a glow at the height of its coals.</summary>
    private static void MakeFireplace(SceneObject made, Mesh shape, float coals, float size)
    {
        var vessel = made.Add<MeshRenderer>();
        (vessel.Mesh, vessel.Material) = (shape, SharedMaterials.Timber);
        Kindle(made.Transform, coals, size);
    }

    /// <summary>Adds flames, embers and a glow at the height of the coals.</summary>
    internal static void Kindle(Transform under, float coals, float size)
    {
        var flames = Burning.MakeFlame(under, .8f * size, 1.05f * size, 3);
        flames.Transform.LocalPosition = new(0, coals, 0);
        SceneObject sparks = new("Embers", under);
        sparks.Transform.LocalPosition = new(0, coals - .5f, 0);
        var embers = Burning.MakeSparks(sparks.Transform, 1.5f);
        embers.PlaysWhenEnabled = true;
        SceneObject glow = new("Glow", under);
        glow.Transform.LocalPosition = new(0, coals + .4f, 0);
        var light = glow.Add<Light>();
        (light.Colour, light.Range, light.Intensity) = (new(1, .66f, .42f), 7.5f, 1.35f);
        flames.Get<FlameCards>()!.Bind(embers, light);
    }
}
