using Content.Props;
using Content.Shaping;

namespace Roguelike.World;

public sealed partial class Breakable
{
    private static readonly Mesh
        Barrel = Make(Breakables.Barrel), Crate = Make(Breakables.Crate), Jar = Make(Breakables.Jar), Fence = Make(Breakables.Fence);

    private static Material? woodLook, jarLook;

    /// <summary>The material of wooden props; <see cref="Clay"/> is that of jars. Each scene sets its own.</summary>
    public static Material? Wood { get; private set; }

    public static Material? Clay { get; private set; }

    /// <summary>
    /// The scene's material without its tint, since the shapes have colours of their own. It never fades, since the props are too low
    /// to hide the hero.
    /// </summary>
    private static Material? WoodLook => WithoutTint(ref woodLook, Wood);

    private static Material? JarLook => WithoutTint(ref jarLook, Clay);

    public static Breakable Build(Kind kind, Vector3 at, float yaw, Transform? parent)
    {
        SceneObject root = new($"Breakable_{kind}", parent);
        root.Transform.Place(at, Rotations.About(Vector3.UnitY, yaw));
        var renderer = root.Add<MeshRenderer>();
        var prop = root.Add<Breakable>();
        prop.Type = kind;
        (renderer.Mesh, renderer.Material, prop.Body) = kind switch
        {
            Kind.Barrel => (Barrel, WoodLook, Round(radius: .38f, height: .95f)),
            Kind.Jar => (Jar, JarLook, Round(radius: .3f, height: .8f)),
            Kind.Crate => (Crate, WoodLook, Square(size: new(.78f, .78f, .78f), centre: new(0, .39f, 0))),
            Kind.Fence => (Fence, WoodLook, Square(size: new(2.6f, 1.1f, .3f), centre: new(0, .55f, .04f))),
        };
        return prop;

        Collider Round(float radius, float height)
        {
            var body = root.Add<CapsuleCollider>();
            (body.Radius, body.Height, body.Centre) = (radius, height, new(0, height / 2, 0));
            return body;
        }

        Collider Square(Vector3 size, Vector3 centre)
        {
            var body = root.Add<BoxCollider>();
            (body.Size, body.Centre) = (size, centre);
            return body;
        }
    }

    private static Mesh Make(Func<Shape> shape) => shape().ToMesh(shape.Method.Name);

    private static Material? WithoutTint(ref Material? cached, Material? original)
    {
        if (cached is not null || original is null) return cached;
        cached = new(original) { Name = $"{original.Name} (painted)", Colour = Colour.White };
        cached.SetKeyword("RL_NO_DITHER", true);
        return cached;
    }
}
