using System.Globalization;
using SharedKernel.Identifiers;

namespace Battlefield.Economy;

/// <summary>Translates between a village's buffs and their ids in commands, which number them by their places in its list.</summary>
public static class BuffCatalog
{
    private const string Prefix = "buff.slot.";

    public static bool TryCreateId(int index, out CatalogId buffId)
    {
        buffId = default;
        return index >= 0 && CatalogId.TryParse(string.Create(CultureInfo.InvariantCulture, $"{Prefix}{index}"), out buffId);
    }

    public static bool TryGetId(VillageBuffs? system, BuffData? buff, out CatalogId buffId)
    {
        buffId = default;
        if (system == null || buff is null) return false;
        for (var i = 0; i < system.AvailableBuffs.Count; i++)
            if (ReferenceEquals(system.AvailableBuffs[i], buff)) return TryCreateId(i, out buffId);
        return false;
    }

    public static bool TryResolve(VillageBuffs? system, CatalogId buffId, out BuffData? buff)
    {
        buff = null;
        if (system == null || !buffId.Value.StartsWith(Prefix, StringComparison.Ordinal)) return false;
        var digits = buffId.Value.AsSpan(Prefix.Length);
        // The library's parser accepts null characters at the end of a number.
        if (digits.ContainsAnyExceptInRange('0', '9')
            || !int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var index)
            || index >= system.AvailableBuffs.Count) return false;
        buff = system.AvailableBuffs[index];
        return true;
    }
}
