namespace Roguelike.Run;

/// <summary>Everything that a player keeps between runs.</summary>
public sealed partial class MetaSave
{
    public const int CurrentVersion = 5;

    private const string PlayerKey = "Roguelike.Meta", HarnessKey = "Roguelike.Meta.Harness";

    /// <summary>The record in use, and the player's own while it is replaced by a borrowed one.</summary>
    private static MetaSave? current, playersOwn;

    /// <summary>The record as it was on the disk when this process last looked. Null writes over whatever is there.</summary>
    private static string? lastReadText;

    public int Version { get; set; } = CurrentVersion;

    public int Stones { get; set; }

    /// <summary>All stones ever banked.</summary>
    public int Earned { get; set; }

    public int Glory { get; set; }

    public List<Entry> Levels { get; set; } = [];

    public int Valor { get; set; }

    /// <summary>All valor ever earned.</summary>
    public int ValorEarned { get; set; }

    public List<DeedEntry> Deeds { get; set; } = [];

    public List<string> Gifts { get; set; } = [];

    /// <summary>Number of kinsmen who come along; -1 is the whole war-band, however large it grows.</summary>
    public int KinsmenTaken { get; set; } = -1;

    /// <summary>
    /// Name under which the record is stored. Runs that play themselves have one of their own, so that they never touch the player's.
    /// </summary>
    public static string Key => Switch.IsHarnessOn ? HarnessKey : PlayerKey;

    public static MetaSave Current
    {
        get
        {
            if (current is not null) return current;
            lastReadText = Preferences.GetString(Key);
            return current = Load();
        }
    }

    [System.Text.Json.Serialization.JsonIgnore]
    public int KinsmenMax => (int)MathF.Round(MetaCatalog.Value(this, MetaCatalog.WarBand));

    [System.Text.Json.Serialization.JsonIgnore]
    public int Kinsmen => KinsmenTaken >= 0 && KinsmenTaken < KinsmenMax ? KinsmenTaken : KinsmenMax;

    /// <summary>Saves the player's record. A borrowed one is never saved.</summary>
    public static void Persist()
    {
        if (playersOwn is null) PersistOwn();
    }

    public static void Replace(MetaSave? save)
    {
        Restore();
        (current, lastReadText) = (save ?? new(), null);
        Persist();
    }

    /// <summary>Puts another record in place of the player's until <see cref="Restore"/>.</summary>
    public static void Borrow(MetaSave? preset)
    {
        playersOwn ??= Current;
        current = preset ?? new();
    }

    public static void Restore()
    {
        if (playersOwn is null) return;
        (current, playersOwn) = (playersOwn, null);
    }

    public static MetaSave Maxed() => WithLevels(static line => line.MaxLevel);

    public static MetaSave Half() => WithLevels(static line => line.MaxLevel / 2);

    public static int Spent(int[] costs, int level) => costs.Take(level).Sum();

    public int Level(string id) => Levels.Find(entry => entry.Id == id)?.Level ?? 0;

    public void SetLevel(string id, int level)
    {
        var entry = Levels.Find(entry => entry.Id == id);
        if (entry is null) Levels.Add(entry = new() { Id = id });
        entry.Level = level;
    }

    /// <summary>Buys the next level of an upgrade. Returns false if there is none, or the stones don't suffice.</summary>
    public bool TryBuy(string id)
    {
        var cost = MetaCatalog.ById(id)?.NextCost(Level(id)) ?? -1;
        if (cost < 0 || Stones < cost) return false;
        Stones -= cost;
        SetLevel(id, Level(id) + 1);
        return true;
    }

    /// <summary>Returns how far a deed has come. Without an entry, adds one or returns null.</summary>
    public DeedEntry? Deed(string id, bool create)
    {
        var entry = Deeds.Find(entry => entry.Id == id);
        if (entry is null && create) Deeds.Add(entry = new() { Id = id });
        return entry;
    }

    public void Bank(int kept)
    {
        Stones = AddCapped(Stones, kept);
        Earned = AddCapped(Earned, kept);
    }

    public void StepKinsmen(int by)
    {
        var taken = Math.Clamp(Kinsmen + by, 0, KinsmenMax);
        KinsmenTaken = taken < KinsmenMax ? taken : -1;
    }

    public string Describe() => string.Join(", ",
        new[] { $"stones {Stones}", $"glory {Glory}", $"valor {Valor}" }
            .Concat(MetaCatalog.All.Select(line => $"{line.Id} {Level(line.Id)}")));

    public string ToJson() => Json.Write(this);

    /// <summary>Adds earnings to a purse. A full purse stays full instead of overflowing into debt.</summary>
    internal static int AddCapped(int purse, int earned) => (int)Math.Min((long)purse + Math.Max(earned, 0), int.MaxValue);

    /// <summary>Saves the player's own record, also while a borrowed one is in use.</summary>
    private static void PersistOwn()
    {
        var record = playersOwn ?? Current;
        var saved = Preferences.Save(() =>
        {
            var stored = Preferences.GetString(Key);
            // Another window of the game has saved the record in the meantime.
            if (lastReadText is not null && stored.Length > 0 && stored != lastReadText)
            {
                record.Merge(FromJson(stored), FromJson(lastReadText));
                lastReadText = stored;
            }
            Preferences.SetString(Key, record.ToJson());
        }, PersistOwn);
        if (saved) lastReadText = Preferences.GetString(Key);
    }

    private static MetaSave WithLevels(Func<MetaUpgrade, int> level)
    {
        MetaSave save = new();
        foreach (var line in MetaCatalog.All) save.SetLevel(line.Id, level(line));
        return save;
    }

    /// <summary>The level that was bought of one upgrade.</summary>
    public sealed class Entry
    {
        public string Id { get; set; } = "";

        public int Level { get; set; }
    }

    /// <summary>How far a deed has come.</summary>
    public sealed class DeedEntry
    {
        public string Id { get; set; } = "";

        /// <summary>One bit for each tier of difficulty at which the deed is earned.</summary>
        public int Tiers { get; set; }

        public int[] Progress { get; set; } = new int[DeedCatalog.Tiers];
    }
}
