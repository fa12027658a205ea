using Battlefield.Economy;

namespace Battlefield.Network;

/// <summary>The buffs that work for a village, and how many of each kind it has bought.</summary>
internal sealed record VillageFavours(BuffStateSnapshot[] Running, int[] Bought)
{
    public static readonly VillageFavours None = new([], []);

    /// <summary>Whether nothing has begun, ended or been bought since. That time goes by is no news.</summary>
    public bool AreThose(List<BuffStateSnapshot> running, List<int> bought) =>
        Running.Select(static one => one.BuffIndex).SequenceEqual(running.Select(static one => one.BuffIndex)) && Bought.SequenceEqual(bought);
}
