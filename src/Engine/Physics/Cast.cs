using System.Numerics;

namespace Engine.Physics;

/// <summary>
/// Moves a ray or a shape along a direction, of any length, and finds what it meets. Things that it touches at the start aren't found.
/// Layers are a bit for each; triggers count unless they are left out.
/// </summary>
public static class Cast
{
    public static bool Ray(
        Vector3 origin, Vector3 direction, float length, out Hit hit, int layers = Overlap.AllLayers, bool triggers = true) =>
        PhysicsSpace.Main.Cast(new Probe(origin, default, 0), direction, length, out hit, layers, triggers);

    /// <summary>Writes everything that the ray passes through, not sorted, and returns the number.</summary>
    public static int Ray(
        Vector3 origin, Vector3 direction, float length, Span<Hit> hits, int layers = Overlap.AllLayers, bool triggers = true) =>
        PhysicsSpace.Main.Cast(new Probe(origin, default, 0), direction, length, hits, layers, triggers);

    public static bool Sphere(
        Vector3 centre, float radius, Vector3 direction, float length, out Hit hit, int layers = Overlap.AllLayers,
        bool triggers = true) =>
        PhysicsSpace.Main.Cast(new Probe(centre, default, radius), direction, length, out hit, layers, triggers);

    /// <summary>Writes everything that the ball would touch on its way, not sorted, and returns the number.</summary>
    public static int Sphere(
        Vector3 centre, float radius, Vector3 direction, float length, Span<Hit> hits, int layers = Overlap.AllLayers,
        bool triggers = true) =>
        PhysicsSpace.Main.Cast(new Probe(centre, default, radius), direction, length, hits, layers, triggers);

    /// <summary>Moves a capsule: everything within a radius of a line.</summary>
    public static bool Capsule(
        Vector3 from, Vector3 to, float radius, Vector3 direction, float length, out Hit hit, int layers = Overlap.AllLayers,
        bool triggers = true) =>
        PhysicsSpace.Main.Cast(Probe.Between(from, to, radius), direction, length, out hit, layers, triggers);
}
