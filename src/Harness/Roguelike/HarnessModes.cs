namespace Harness.Roguelike;

/// <summary>The ways to use the harness besides watching a run, and whether this build has them.</summary>
internal static class HarnessModes
{
    /// <summary>Switched on by exactly "1".</summary>
    private static readonly string[] Flags =
    [
        "STARTFRAMES", "HOMETOUR", "CARDGALLERY", "LEAPESCAPE", "LOCKMOVE", "INTERACT", "CAMSWEEP", "ENVSHOTS", "PASSAGETOUR", "CHESTSHOTS",
        "PROPSHOTS", "PASSAGESTRIP", "TREEAUDIT",
    ];

    /// <summary>Switched on by any text.</summary>
    private static readonly string[] Texts =
        ["PVP", "MODE", "TRIAL", "ANIMSTRIP", "ANIMVIDEO", "BOSSFIGHT", "PERF", "FXSHOTS", "MAPSHOTS", "LANDED"];

    /// <summary>A mode that was asked for and that nobody has built yet, by its variable's name.</summary>
    public static string? Missing()
    {
        var name = Array.Find(Flags, HarnessVariable.Flag) ?? Array.Find(Texts, static name => HarnessVariable.Word(name).Length > 0)
            ?? (HarnessVariable.Number("STRESS", 0) > 0 ? "STRESS" : null);
        return name is null ? null : $"{HarnessVariable.Master}_{name}";
    }
}
