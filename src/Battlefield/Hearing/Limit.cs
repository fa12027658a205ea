namespace Battlefield.Hearing;

/// <summary>Sounds that share a shortest interval, and how many of them may be heard at once.</summary>
/// <param name="interval">In seconds, from one start to the next.</param>
/// <param name="pause">What chance adds to it on average: equal gaps would rattle like a machine.</param>
public sealed class Limit(float interval, int voices, float pause = 0)
{
    private double next;

    /// <summary>Whether several may start in the same frame.</summary>
    public bool IsOpen => interval == 0;

    /// <summary>How many are heard now.</summary>
    public int Heard { get; set; }

    public bool Allows(double now) => Heard < voices && now >= next;

    /// <param name="calm">Stretches the pauses.</param>
    public void Start(double now, float calm, Dice dice)
    {
        next = now + interval - pause * calm * MathF.Log(1 - dice.Next());
        Heard++;
    }
}
