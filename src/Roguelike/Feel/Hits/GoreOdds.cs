namespace Roguelike.Feel;

/// <summary>Chances that a death severs a limb.</summary>
public static class GoreOdds
{
    /// <summary>Most limbs that are severed in a second.</summary>
    public const int PerSecond = 5;

    /// <param name="melee">Whether a single hit killed the body, even an arrow, and not fire or bleeding.</param>
    public static float SeverChance(bool melee, bool heavy)
    {
        if (!melee) return .35f;
        return heavy ? .8f : .25f;
    }

    /// <summary>Whether another limb may be severed now. If so, the time joins the latest ones in the ring.</summary>
    /// <param name="ring">Times of the latest limbs, one for each that may be severed in a second. At first they lie in the past.</param>
    /// <param name="head">Index of the oldest time, which moves on.</param>
    public static bool TryTake(Span<double> ring, ref int head, double now)
    {
        if (now - ring[head] < 1) return false;
        ring[head] = now;
        head = (head + 1) % ring.Length;
        return true;
    }
}
