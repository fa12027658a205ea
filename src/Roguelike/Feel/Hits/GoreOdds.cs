namespace Roguelike.Feel;

/// <summary>How often a death takes a limb.</summary>
public static class GoreOdds
{
    /// <summary>No more than so many in a second.</summary>
    public const int PerSecond = 5;

    public static float SeverChance(bool melee, bool heavy) => !melee ? .35f : heavy ? .8f : .25f;

    /// <summary>Asks a ring of the latest moments for another one.</summary>
    public static bool TryTake(Span<double> ring, ref int head, double now)
    {
        if (now - ring[head] < 1) return false;
        ring[head] = now;
        head = (head + 1) % ring.Length;
        return true;
    }
}
