namespace Roguelike.Run;

/// <summary>The four tiers of difficulty: how strong foes start, how fast they grow, and what a run is worth.</summary>
public static class RunDifficulty
{
    public const int Min = 1, Max = 4;

    private const string SelectedKey = "Roguelike.Difficulty";

    /// <summary>
    /// Share of their base value with which foes start, and the wave by which they have caught up with plain growth at the usual pace.
    /// </summary>
    private const float BaseShare = .7f;

    private const int PinnedWave = 16;

    private static readonly Tier[] Tiers =
    [
        new("EASY · TIN", "Tin", new(.65f, .73f, .72f), Start: .64f, Growth: .36f, StoneShare: .2f, GloryFactor: 0, ProjectileSpeed: 1,
            "Enemies start far weaker and grow far slower · stone x0.2, no Glory"),
        new("NORMAL · BRONZE", "Bronze", new(.85f, .51f, .25f), .8f, .6f, .5f, 1, 1.05f,
            "Enemies start weaker and grow slower · stone x0.5"),
        new("HARD · IRON", "Iron", new(.48f, .58f, .68f), 1, 1, 1, 1, 1.1f,
            "Enemies grow at the usual pace · stone x1"),
        new("BRUTAL · STEEL", "Steel", new(.9f, .28f, .16f), 1, 1.7f, 1, 2, 1.2f,
            "Enemies grow x1.7 faster per arena · stone x1, double Glory"),
    ];

    /// <summary>Tier of the run that is being played.</summary>
    public static int Current { get; set; } = 2;

    /// <summary>Tier that the player has chosen for the next run.</summary>
    public static int Selected
    {
        get => Clamp(PerfKnobs.Difficulty >= 1 ? PerfKnobs.Difficulty : Preferences.GetInt(SelectedKey, 2));
        set
        {
            Preferences.SetInt(SelectedKey, Clamp(value));
            Preferences.Save();
        }
    }

    public static int Clamp(int level) => Math.Clamp(level, Min, Max);

    /// <summary>Returns the next or previous tier. After the last one comes the first again.</summary>
    public static int Step(int level, int direction) => (Clamp(level) - 1 + direction + Max) % Max + 1;

    public static string Name(int level) => Of(level).Name;

    public static string Note(int level) => Of(level).Note;

    public static Colour Metal(int level) => Of(level).Metal;

    public static string MetalName(int level) => Of(level).MetalName;

    public static float Start(int level) => Of(level).Start;

    public static float Growth(int level) => Of(level).Growth;

    public static int Stone(int haul, int level) => (int)MathF.Round(Of(level).StoneShare * haul);

    public static int Glory(int glory, int level) => glory * Of(level).GloryFactor;

    public static float EnemyProjectileSpeed(int level) => Of(level).ProjectileSpeed;

    public static float EpicBossHealth(int level) => level < 2 ? .75f : 1;

    public static float EpicBossDamage(int level) => level < 2 ? .8f : 1;

    public static float EpicBossBurn(int level) => level < 2 ? .7f : 1;

    /// <summary>Returns a foe's value in a wave, from its base value and its plain growth per wave.</summary>
    public static float Scale(float baseValue, float ratePerWave, int wave, int level)
    {
        const int waves = PinnedWave - 1;
        var growth = ((1 + ratePerWave * waves) / BaseShare - 1) / waves;
        return baseValue * BaseShare * Start(level) * (1 + growth * Growth(level) * (wave - 1));
    }

    public static string Describe(int level) => $"{Name(level)} (start x{Start(level):0.00}, growth x{Growth(level):0.00})";

    private static Tier Of(int level) => Tiers[Clamp(level) - 1];

    private sealed record Tier(
        string Name, string MetalName, Colour Metal, float Start, float Growth, float StoneShare, int GloryFactor,
        float ProjectileSpeed, string Note);
}
