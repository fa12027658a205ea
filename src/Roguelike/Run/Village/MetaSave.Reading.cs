using System.Text.Json;
using System.Text.Json.Nodes;

namespace Roguelike.Run;

public sealed partial class MetaSave
{
    /// <summary>The upgrades as they were when records had version 3. <see cref="FourthLines"/> are those of version 4.</summary>
    private static readonly Dictionary<string, (float[] Values, int[] Costs)> ThirdLines = new()
    {
        ["warband"] = ([3, 4, 5, 6], [150, 300, 500]),
        ["storage"] = ([50, 60, 70, 80, 90, 100], [25, 50, 90, 140, 160]),
        ["drum"] = ([0, 12, 24, 36, 48, 60], [30, 70, 130, 140, 150]),
        ["shashka"] = ([0, 6, 12, 18, 24, 30, 35, 40], [25, 50, 90, 140, 210, 220, 230]),
        ["mail"] = ([0, 4, 8, 11, 14, 17, 20], [40, 80, 130, 190, 200, 210]),
        ["kin_blades"] = ([0, 8, 15, 22, 29, 36], [30, 70, 130, 140, 150]),
        ["kin_mail"] = ([0, 15, 30, 45, 60, 75], [30, 70, 130, 140, 150]),
        ["hearth"] = ([0, 10, 20, 30, 40, 50, 60], [25, 50, 90, 140, 150, 160]),
        ["bread"] = ([0, 5, 10, 15, 20, 24], [30, 70, 130, 140, 150]),
    };

    private static readonly Dictionary<string, (float[] Values, int[] Costs)> FourthLines = new()
    {
        ["warband"] = ([3, 4, 5, 6], [150, 300, 500]),
        ["storage"] = ([50, 55, 60, 65, 70, 75, 80, 85, 90, 95, 100], [15, 20, 30, 35, 45, 50, 60, 65, 70, 75]),
        ["drill"] = ([0, 3, 6, 9, 12, 15, 18, 21, 24, 27, 30], [10, 20, 25, 30, 35, 45, 50, 55, 60, 70]),
        ["shashka"] = (
            [0, 3, 6, 9, 12, 15, 18, 21, 24, 27, 30, 35, 40], [25, 35, 45, 55, 65, 75, 85, 95, 105, 115, 125, 140]),
        ["mail"] = ([0, 2, 4, 6, 8, 10, 11, 13, 14, 16, 17, 18, 20], [20, 30, 40, 50, 55, 65, 75, 85, 95, 105, 110, 120]),
        ["kin_blades"] = ([0, 4, 8, 12, 15, 19, 22, 26, 29, 33, 36], [15, 25, 30, 40, 50, 55, 65, 75, 80, 85]),
        ["kin_mail"] = ([0, 8, 15, 23, 30, 38, 45, 53, 60, 68, 75], [15, 25, 30, 40, 50, 55, 65, 75, 80, 85]),
        ["hearth"] = (
            [0, 5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60], [15, 20, 30, 35, 40, 50, 55, 60, 70, 75, 80, 85]),
        ["bread"] = ([0, 3, 5, 8, 10, 13, 15, 18, 20, 22, 24], [15, 25, 30, 40, 50, 55, 65, 75, 80, 85]),
        ["tea"] = ([0, 3, 5, 8, 10, 13, 15, 18, 20, 23, 25], [10, 20, 25, 30, 35, 45, 50, 55, 60, 70]),
    };

    /// <summary>Reads a stored record of any version and repairs wrong values. It returns a record for any text.</summary>
    public static MetaSave FromJson(string? text) => Repaired(Parse(text, out _));

    /// <summary>Whether a part of the player's record couldn't be read. The whole old text was kept then.</summary>
    public static bool WasKeptAside { get; private set; }

    internal static MetaSave Load()
    {
        var text = Preferences.GetString(Key, "");
        var save = Parse(text, out var whole);
        if (!whole) BackUpDamaged(text);
        return Repaired(save);
    }

    // The old text may still be repaired by hand, or be read by a newer build.
    private static void BackUpDamaged(string text)
    {
        WasKeptAside = true;
        for (var number = 1;; number++)
        {
            var key = $"{Key}.Aside{number}";
            var existing = Preferences.GetString(key);
            if (existing.Length > 0 && existing != text) continue;
            Preferences.SetString(key, text);
            Log.Warning($"[Roguelike] the meta save can't be read completely, so a copy is kept as {key}");
            return;
        }
    }

    /// <param name="whole">Whether nothing of the text was lost.</param>
    private static MetaSave Parse(string? text, out bool whole)
    {
        whole = true;
        if (string.IsNullOrWhiteSpace(text)) return new();
        MetaSave? save;
        try
        {
            save = Json.Read<MetaSave>(text);
        }
        catch (Exception)
        {
            whole = false;
            save = Salvage(text);
            if (save is null) Log.Warning("[Roguelike] meta save unreadable — starting a fresh aul");
        }
        whole &= save is null or { Version: > 2 and <= CurrentVersion };
        if (save is not { Version: <= 2 }) return save ?? new();
        Log.Info($"[Roguelike] meta save version {save.Version} dropped — starting a fresh aul");
        return new();
    }

    /// <summary>Reads a damaged record without the values that are wrong, so that each costs no more than itself.</summary>
    private static MetaSave? Salvage(string text)
    {
        try
        {
            if (JsonNode.Parse(text) is not JsonObject record) return null;
            foreach (var (name, value) in record.ToArray())
            {
                if (Fits(name, value)) continue;
                record.Remove(name);
                if (value is JsonArray list)
                    record[name] = new JsonArray(
                        [.. list.Where(part => Fits(name, new JsonArray(part?.DeepClone()))).Select(static part => part?.DeepClone())]);
            }
            return Json.Read<MetaSave>(record.ToJsonString());
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    private static bool Fits(string name, JsonNode? value)
    {
        try
        {
            Json.Read<MetaSave>(new JsonObject { [name] = value?.DeepClone() }.ToJsonString());
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    private static MetaSave Repaired(MetaSave save)
    {
        save.Levels ??= [];
        save.Levels.RemoveAll(static entry => entry is null);
        if (save.Version == 3) save.ConvertOldLevels(ThirdLines);
        if (save.Version == 4) save.ConvertOldLevels(FourthLines);
        save.Levels.RemoveAll(static entry => MetaCatalog.ById(entry.Id) is null);
        foreach (var entry in save.Levels) entry.Level = Math.Clamp(entry.Level, 0, MetaCatalog.ById(entry.Id)!.MaxLevel);
        save.Deeds ??= [];
        save.Deeds.RemoveAll(static entry => entry is null || DeedCatalog.ById(entry.Id) is null);
        foreach (var entry in save.Deeds)
        {
            var progress = new int[DeedCatalog.Tiers];
            for (var i = 0; i < Math.Min(progress.Length, entry.Progress?.Length ?? 0); i++)
                progress[i] = Math.Max(entry.Progress![i], 0);
            entry.Progress = progress;
            entry.Tiers &= (1 << DeedCatalog.Tiers) - 1;
        }
        save.Gifts ??= [];
        save.Gifts.RemoveAll(static id => ValorGifts.ById(id) is null);
        save.Version = CurrentVersion;
        (save.Stones, save.Earned, save.Glory) = (Math.Max(save.Stones, 0), Math.Max(save.Earned, 0), Math.Max(save.Glory, 0));
        (save.Valor, save.ValorEarned) = (Math.Max(save.Valor, 0), Math.Max(save.ValorEarned, 0));
        return save;
    }

    /// <summary>
    /// Converts levels that were bought at older prices. Their strength stays within what was paid for, and stones that no longer buy
    /// anything are refunded.
    /// </summary>
    private void ConvertOldLevels(Dictionary<string, (float[] Values, int[] Costs)> oldLines)
    {
        var refund = 0;
        foreach (var entry in Levels)
        {
            if (!oldLines.TryGetValue(entry.Id, out var old)) continue;
            var bought = Math.Clamp(entry.Level, 0, old.Costs.Length);
            var line = MetaCatalog.ById(entry.Id);
            var level = 0;
            while (line is not null && level < line.MaxLevel && line.Value(level + 1) <= old.Values[bought] + .001f) level++;
            refund += Math.Max(Spent(old.Costs, bought) - (line is null ? 0 : Spent(line.Costs, level)), 0);
            entry.Level = level;
        }
        Stones = AddCapped(Math.Max(Stones, 0), refund);
        Log.Info($"[Roguelike] meta save version {Version} carried over: {refund} stone refunded");
    }
}
