namespace Roguelike.Run;

public sealed partial class MetaSave
{
    /// <summary>
    /// Merges a stored record into this one: adds what other processes have stored since to what this record has gained or spent
    /// itself.
    /// </summary>
    /// <param name="stored">The record on the disk now.</param>
    /// <param name="before">The record with which both began.</param>
    private void Merge(MetaSave stored, MetaSave before)
    {
        Stones = MergeChange(stored.Stones, Stones, before.Stones);
        Earned = MergeChange(stored.Earned, Earned, before.Earned);
        Glory = MergeChange(stored.Glory, Glory, before.Glory);
        Valor = MergeChange(stored.Valor, Valor, before.Valor);
        ValorEarned = MergeChange(stored.ValorEarned, ValorEarned, before.ValorEarned);
        if (KinsmenTaken == before.KinsmenTaken) KinsmenTaken = stored.KinsmenTaken;
        foreach (var line in stored.Levels) SetLevel(line.Id, Math.Max(line.Level, Level(line.Id)));
        Gifts = [.. Gifts.Union(stored.Gifts)];
        foreach (var theirs in stored.Deeds)
        {
            var (own, first) = (Deed(theirs.Id, create: true)!, before.Deed(theirs.Id, create: false));
            var deed = DeedCatalog.ById(theirs.Id)!;
            own.Tiers |= theirs.Tiers;
            for (var tier = 0; tier < own.Progress.Length; tier++)
                own.Progress[tier] = deed.Distinct
                    ? own.Progress[tier] | theirs.Progress[tier]
                    : Math.Min(MergeChange(theirs.Progress[tier], own.Progress[tier], first?.Progress[tier] ?? 0), deed.SaveNeed);
        }
    }

    private static int MergeChange(int stored, int own, int before) => (int)Math.Clamp((long)stored + own - before, 0, int.MaxValue);
}
