namespace Engine.Numerics;

/// <summary>A number that follows a goal smoothly and keeps its own speed. One that is assigned starts from there at rest.</summary>
public struct Eased
{
    private float value, velocity;

    public static implicit operator Eased(float value) => new() { value = value };

    public static implicit operator float(Eased eased) => eased.value;

    /// <inheritdoc cref="Smooth.Follow(float, float, ref float, float, float, float)"/>
    public float Follow(float goal, float smoothingTime, float seconds) =>
        value = Smooth.Follow(value, goal, ref velocity, smoothingTime, seconds);
}
