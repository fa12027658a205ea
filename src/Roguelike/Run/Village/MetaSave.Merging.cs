namespace Roguelike.Run;

public sealed partial class MetaSave
{
    /// <summary>
    /// Merges a stored record into this one: adds what other processes have stored since to what this record has gained or spent
    /// itself.
    /// </summary>
    /// <param name="stored">The record on the disk now.</param>
    /// <param name="original">The record with which both began.</param>
    private void Merge(MetaSave stored, MetaSave original)
    {
        Stones = MergeChange(stored.Stones, Stones, original.Stones);
        Earned = MergeChange(stored.Earned, Earned, original.Earned);
        Glory = MergeChange(stored.Glory, Glory, original.Glory);
        Valor = MergeChange(stored.Valor, Valor, original.Valor);
        ValorEarned = MergeChange(stored.ValorEarned, ValorEarned, original.ValorEarned);
        if (KinsmenTaken == original.KinsmenTaken) KinsmenTaken = stored.KinsmenTaken;
        foreach (var line in stored.Levels) SetLevel(line.Id, Math.Max(line.Level, Level(line.Id)));
        Gifts = [.. Gifts.Union(stored.Gifts)];
        foreach (var theirs in stored.Deeds)
        {
            var (mine, originalDeed) = (Deed(theirs.Id, create: true)!, original.Deed(theirs.Id, create: false));
            var deed = DeedCatalog.ById(theirs.Id)!;
            mine.Tiers |= theirs.Tiers;
            for (var tier = 0; tier < mine.Progress.Length; tier++)
                mine.Progress[tier] = deed.Distinct
                    ? mine.Progress[tier] | theirs.Progress[tier]
                    : Math.Min(MergeChange(theirs.Progress[tier], mine.Progress[tier], originalDeed?.Progress[tier] ?? 0), deed.SaveNeed);
        }
    }

    private static int MergeChange(int stored, int mine, int original) => (int)Math.Clamp((long)stored + mine - original, 0, int.MaxValue);
}
