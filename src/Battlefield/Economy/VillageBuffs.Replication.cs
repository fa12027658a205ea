using Domain.Economy.Upgrades;

namespace Battlefield.Economy;

/// <content>How the host's machine shares a village's buffs with those that only watch.</content>
public sealed partial class VillageBuffs
{
    private bool replicatedMode;

    public void SnapshotActiveBuffs(List<BuffStateSnapshot> buffer)
    {
        buffer.Clear();
        foreach (var (buff, remaining) in activeBuffs)
        {
            var index = IndexOf(buff.Name);
            if (index < 0) continue;
            var isBought = buff.Strengths.Equals(AvailableBuffs[index].Strengths);
            buffer.Add(new(index, remaining, isBought ? [] : buff.Strengths.ToArray()));
        }
    }

    public void SnapshotPurchaseCounts(List<int> buffer)
    {
        buffer.Clear();
        foreach (var buff in AvailableBuffs) buffer.Add(GetPurchaseCount(buff));
    }

    /// <summary>
    /// Takes over the active buffs from the host. From then on a buff only ends when the host says so, however little time is left.
    /// </summary>
    public void ApplyReplicatedActiveBuffs(IReadOnlyList<BuffStateSnapshot>? replicated)
    {
        replicatedMode = true;
        var before = ActiveNames();
        activeBuffs.Clear();
        foreach (var state in replicated ?? [])
        {
            if ((uint)state.BuffIndex >= AvailableBuffs.Count) continue;
            var buff = AvailableBuffs[state.BuffIndex];
            var strengths = state.Strengths.Length > 0 ? Strengths.From(state.Strengths) : buff.Strengths;
            activeBuffs.Add(new(buff with { Strengths = strengths }, state.RemainingTime));
        }
        var now = ActiveNames();
        foreach (var name in now.Except(before)) RaiseActivated(AvailableBuffs[IndexOf(name)]);
        foreach (var name in before.Except(now))
            if (IndexOf(name) is >= 0 and var index) RaiseExpired(AvailableBuffs[index]);
    }

    public void ApplyReplicatedPurchaseCounts(IReadOnlyList<int>? counts)
    {
        for (var i = 0; i < Math.Min(counts?.Count ?? 0, AvailableBuffs.Count); i++)
            buffPurchaseCounts[AvailableBuffs[i]] = counts![i];
    }

    private string[] ActiveNames() => [.. activeBuffs.Select(static stack => stack.Buff.Name).Distinct()];

    private int IndexOf(string name)
    {
        for (var i = 0; i < AvailableBuffs.Count; i++)
            if (AvailableBuffs[i].Name == name) return i;
        return -1;
    }
}

/// <summary>An active buff, as the host sends it to other machines.</summary>
/// <param name="BuffIndex">Place of the buff among those that the village offers.</param>
/// <param name="Strengths">The factors of a buff that was found, in the order of <see cref="Strength"/>; empty if it was bought.</param>
public readonly record struct BuffStateSnapshot(int BuffIndex, float RemainingTime, params float[] Strengths);
