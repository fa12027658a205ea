using Battlefield.Battles;

namespace Battlefield.Match.Shell;

/// <summary>Stores the last village of the campaign that was won. All villages up to it count as won, and the one after it is open.</summary>
public static class MapProgressionStore
{
    private const string Key = "FinishedVillage";

    /// <summary>Raised when the stored village changes.</summary>
    public static event Action? Changed;

    /// <summary>Scene of the last village that was won; empty if there is none yet.</summary>
    public static string FinishedVillage => Preferences.GetString(Key);

    /// <summary>Records a victory. Winning an earlier village again locks nothing, since the record only moves forward.</summary>
    public static void RecordCompleted(string scene)
    {
        var place = BattleTable.PlaceInCampaign(scene);
        Preferences.Refresh();   // includes progress from other windows of the game
        if (place >= 0 && place >= BattleTable.PlaceInCampaign(FinishedVillage)) Replace(scene);
    }

    /// <summary>Replaces the stored village, whatever it was. An empty name begins the campaign anew.</summary>
    public static void Replace(string? scene)
    {
        var before = FinishedVillage;
        if (string.IsNullOrEmpty(scene)) Preferences.Delete(Key);
        else Preferences.SetString(Key, scene);
        Preferences.Save();
        if (before != FinishedVillage) Changed?.Invoke();
    }
}
