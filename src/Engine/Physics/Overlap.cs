using System.Numerics;

namespace Engine.Physics;

/// <summary>
/// Finds the colliders that touch a shape now. Layers are a bit for each; triggers count unless they are left out. Colliders beyond the
/// end of the span are dropped, so a full span may not be everything.
/// </summary>
public static class Overlap
{
    public const int AllLayers = ~0;

    /// <summary>Writes the colliders that touch a ball, and returns their number.</summary>
    public static int Sphere(Vector3 centre, float radius, Span<Collider> found, int layers = AllLayers, bool triggers = true) =>
        PhysicsSpace.Main.Overlap(new(centre, default, radius), found, layers, triggers);

    /// <summary>Writes the colliders that touch a capsule, which is everything within a radius of a line, and returns their number.</summary>
    public static int Capsule(
        Vector3 from, Vector3 to, float radius, Span<Collider> found, int layers = AllLayers, bool triggers = true) =>
        PhysicsSpace.Main.Overlap(Probe.Between(from, to, radius), found, layers, triggers);

    /// <summary>Whether anything touches a ball.</summary>
    public static bool Sphere(Vector3 centre, float radius, int layers = AllLayers, bool triggers = true) =>
        PhysicsSpace.Main.Overlaps(new(centre, default, radius), layers, triggers);

    public static bool Capsule(Vector3 from, Vector3 to, float radius, int layers = AllLayers, bool triggers = true) =>
        PhysicsSpace.Main.Overlaps(Probe.Between(from, to, radius), layers, triggers);

    /// <summary>Returns every collider that touches a ball, in a new array.</summary>
    public static Collider[] All(Vector3 centre, float radius, int layers = AllLayers, bool triggers = true)
    {
        var found = new Collider[64];
        int count;
        while ((count = Sphere(centre, radius, found, layers, triggers)) == found.Length) found = new Collider[found.Length * 2];
        return found[..count];
    }
}
