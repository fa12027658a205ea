using System.Globalization;
using Engine.Networking;
using Harness.Roguelike;

namespace Harness;

/// <summary>Makes this program's connection as bad as the switch BADLINE says, whatever run or match it joins.</summary>
public static class GuestLine
{
    public static void Prepare()
    {
        if (!Switches.BadLine.IsValid) return;
        var told = Read(Switches.BadLine.Text);
        Array.Resize(ref told, 4);
        var (loss, roundTrip, jitter, stop) = (told[0] ?? 0, told[1] ?? 0, told[2] ?? 0, told[3] ?? 0);
        BadLine.Current = new() { Loss = loss / 100, RoundTrip = roundTrip / 1000, Jitter = jitter / 1000, Stop = stop };
    }

    internal static string? FindError(string text) =>
        Read(text) is { Length: <= 4 } told && told.All(static number => number >= 0) ? null : "these aren't one to four numbers.";

    private static float?[] Read(string text) => Array.ConvertAll(text.Split(','), static number =>
        float.TryParse(number, CultureInfo.InvariantCulture, out var value) ? value : (float?)null);
}
