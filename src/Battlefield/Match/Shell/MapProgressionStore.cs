using Battlefield.Battles;

namespace Battlefield.Match.Shell;

/// <summary>The last village of the campaign that was won. Everything up to it counts as won, and the next one is open.</summary>
public static class MapProgressionStore
{
    private const string Key = "FinishedVillage";

    /// <summary>Told when another village stands in the record.</summary>
    public static event Action? Changed;

    /// <summary>Empty when none was won yet.</summary>
    public static string FinishedVillage => Preferences.GetString(Key);

    /// <summary>Notes a victory. Winning an earlier village again locks nothing: the record only moves forward.</summary>
    public static void RecordCompleted(string scene)
    {
        var place = BattleTable.PlaceInCampaign(scene);
        Preferences.Refresh();   // another window of the game may have come further
        if (place >= 0 && place >= BattleTable.PlaceInCampaign(FinishedVillage)) Replace(scene);
    }

    /// <summary>Puts another village into the record, whatever stood there; an empty name begins the campaign anew.</summary>
    public static void Replace(string? scene)
    {
        var before = FinishedVillage;
        if (string.IsNullOrEmpty(scene)) Preferences.Delete(Key);
        else Preferences.SetString(Key, scene);
        Preferences.Save();
        if (before != FinishedVillage) Changed?.Invoke();
    }
}
