namespace Battlefield.Audio;

/// <summary>Limits sounds of one group by a shortest interval, and by how many play at once.</summary>
/// <param name="interval">Seconds from one start to the next, at least.</param>
/// <param name="pause">Seconds that are added at random, on average. Equal intervals would rattle like a machine.</param>
public sealed class Limit(float interval, int voices, float pause = 0)
{
    private double next;

    /// <summary>Whether several sounds may start in the same frame.</summary>
    public bool IsOpen => interval == 0;

    /// <summary>Number of sounds that play now.</summary>
    public int PlayingCount { get; set; }

    public bool Allows(double now) => PlayingCount < voices && now >= next;

    /// <param name="calm">Factor by which the random pause is longer.</param>
    public void Start(double now, float calm, Dice dice)
    {
        next = now + interval - pause * calm * MathF.Log(1 - dice.Next());
        PlayingCount++;
    }
}
