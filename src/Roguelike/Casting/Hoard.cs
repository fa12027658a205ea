using Content.Shaping;

namespace Roguelike.Casting;

/// <summary>The chest that waits in every arena.</summary>
public static class Hoard
{
    private static readonly Vector3 Oak = new(.36f, .24f, .15f), Bronze = new(.62f, .44f, .2f), Dark = new(.2f, .14f, .1f);

    private static readonly Lazy<(Mesh Body, Mesh Lid, Mesh Seal)> Shapes = new(Carve);

    public static readonly Template Chest = new("Hoard", static made =>
    {
        var (body, lid, seal) = Shapes.Value;
        Show("Body", body, default);
        Show("Lid", lid, new(0, .52f, -.34f));
        Show("Seal", seal, new(0, .6f, .4f));
        SceneObject lamp = new("BeaconLight", made.Transform), beam = new("BeaconBeam", made.Transform);
        lamp.Transform.LocalPosition = new(0, 1.1f, 0);
        lamp.Add<Light>().Colour = new(1, .82f, .5f);
        (beam.Transform.LocalPosition, beam.Transform.LocalScale) = (new(0, 4, 0), new(.5f, 4, .5f));
        var ray = beam.Add<MeshRenderer>();
        ray.Mesh = Primitives.Cylinder;
        ray.Material = new(Shader.Find("Sprites/Default")) { Colour = new(1, .86f, .5f, .22f), Blend = BlendMode.Additive };
        ray.Shadows = ShadowMode.Off;
        var reach = made.Add<SphereCollider>();
        (reach.Radius, reach.IsTrigger) = (1.6f, true);
        made.Add<RewardChest>();

        void Show(string name, Mesh mesh, Vector3 at)
        {
            SceneObject part = new(name, made.Transform);
            part.Transform.LocalPosition = at;
            var shown = part.Add<MeshRenderer>();
            (shown.Mesh, shown.Material) = (mesh, new(Shader.Find("Standard")));
        }
    });

    private static (Mesh, Mesh, Mesh) Carve()
    {
        Shape body = new(), lid = new(), seal = new();
        var here = Matrix4x4.Identity;
        body.Block(here, new(-.54f, 0, -.34f), new(.54f, .52f, .34f), Oak);
        foreach (var x in (float[])[-.46f, .36f]) body.Block(here, new(x, 0, -.36f), new(x + .1f, .54f, .36f), Bronze);
        body.Block(here, new(-.57f, 0, -.37f), new(.57f, .07f, .37f), Dark);

        // The lid's hinge is its origin: three planks that rise to a ridge.
        lid.Block(here, new(-.55f, 0, -.01f), new(.55f, .12f, .7f), Oak * 1.1f);
        lid.Block(here, new(-.55f, .12f, .1f), new(.55f, .22f, .59f), Oak * 1.2f, .03f);
        foreach (var x in (float[])[-.47f, .35f]) lid.Block(here, new(x, 0, -.03f), new(x + .12f, .25f, .72f), Bronze, .01f);
        seal.Block(here, new(-.11f, -.12f, -.05f), new(.11f, .12f, .03f), Bronze * 1.25f, .03f);
        return (body.ToMesh("ChestBody"), lid.ToMesh("ChestLid"), seal.ToMesh("ChestSeal"));
    }
}
