using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>
/// The shape that is compared with colliders: everything within a radius of a line. Without a length it is a sphere, without a radius a
/// ray.
/// </summary>
/// <param name="Half">From the line's middle to one of its ends.</param>
internal readonly record struct Probe(Vector3 Centre, Vector3 Half, float Radius)
{
    public Bounds Bounds
    {
        get
        {
            var reach = Vector3.Abs(Half) + new Vector3(Radius);
            return new(Centre - reach, Centre + reach);
        }
    }

    public static Probe Between(Vector3 from, Vector3 to, float radius) => new((from + to) / 2, (to - from) / 2, radius);

    public Probe At(Vector3 centre) => this with { Centre = centre };
}
