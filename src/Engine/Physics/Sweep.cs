using System.Numerics;

namespace Engine.Physics;

/// <summary>A box that moves straight on.</summary>
/// <param name="Reach">Half the size of the box.</param>
/// <param name="Direction">Of length 1.</param>
internal readonly record struct Sweep(Vector3 Centre, Vector3 Reach, Vector3 Direction, float Length)
{
    public static Sweep Of(in Probe probe, Vector3 direction, float length) =>
        new(probe.Centre, Vector3.Abs(probe.Half) + new Vector3(probe.Radius), direction, length);
}
