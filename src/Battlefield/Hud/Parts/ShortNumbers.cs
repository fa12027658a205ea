namespace Battlefield.Hud;

/// <summary>Writes large numbers with few characters: 1.5K, 2.0M.</summary>
public static class ShortNumbers
{
    private static readonly string[] Suffixes = ["", "K", "M", "B", "T", "Qa", "Qi", "Sx", "Sp", "Oc", "No", "Dc"];

    public static string Compact(float amount, bool signed = false)
    {
        var (size, rest) = (0, Math.Abs((double)amount));
        for (; rest >= 1000 && size < Suffixes.Length - 1; size++) rest /= 1000;
        var decimals = size > 0 ? 1 : 0;
        rest = Math.Round(rest, decimals, MidpointRounding.AwayFromZero);
        var sign = amount < 0 ? "-" : signed ? "+" : "";
        return sign + rest.ToString(decimals > 0 ? "F1" : "F0", UiLocalization.Numbers) + Suffixes[size];
    }
}
