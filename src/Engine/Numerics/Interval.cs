namespace Engine.Numerics;

/// <summary>All numbers from one to another; a single number converts to an interval.</summary>
public readonly record struct Interval(float Low, float High)
{
    public static implicit operator Interval(float value) => new(value, value);

    public static Interval operator *(Interval numbers, float factor) => new(numbers.Low * factor, numbers.High * factor);

    public float At(float share) => Low + (High - Low) * share;
}
