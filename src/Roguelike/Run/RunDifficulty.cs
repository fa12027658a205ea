namespace Roguelike.Run;

/// <summary>
/// The four tiers of difficulty: how strong foes start, how fast they grow, and what a run is worth. Methods take a tier's number, from
/// <see cref="Min"/> to <see cref="Max"/>.
/// </summary>
public static class RunDifficulty
{
    public const int Min = 1, Max = 4;

    private const string SelectedKey = "Roguelike.Difficulty";

    /// <summary>Share of their base value with which foes start at the hard tier.</summary>
    private const float BaseShare = .7f;

    /// <summary>The wave by which foes of the hard tier have caught up with plain growth from their whole base value.</summary>
    private const int CatchUpWave = 16;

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

    public static int Clamp(int tier) => Math.Clamp(tier, Min, Max);

    /// <summary>Returns the next or previous tier. After the last one comes the first again.</summary>
    public static int Step(int tier, int direction) => (Clamp(tier) - 1 + direction + Max) % Max + 1;

    public static string Name(int tier) => Of(tier).Name;

    public static string Note(int tier) => Of(tier).Note;

    public static Colour Metal(int tier) => Of(tier).Metal;

    public static string MetalName(int tier) => Of(tier).MetalName;

    public static float Start(int tier) => Of(tier).Start;

    public static float Growth(int tier) => Of(tier).Growth;

    public static int Stone(int haul, int tier) => (int)MathF.Round(Of(tier).StoneShare * haul);

    public static int Glory(int glory, int tier) => glory * Of(tier).GloryFactor;

    public static float EnemyProjectileSpeed(int tier) => Of(tier).ProjectileSpeed;

    /// <summary>Returns the factor of a great boss's health, which only the easiest tier lowers, as it does his damage and his fire.</summary>
    public static float EpicBossHealth(int tier) => tier < 2 ? .75f : 1;

    public static float EpicBossDamage(int tier) => tier < 2 ? .8f : 1;

    public static float EpicBossBurn(int tier) => tier < 2 ? .7f : 1;

    /// <summary>Returns a foe's value in a wave, from its base value and its plain growth per wave.</summary>
    public static float Scale(float baseValue, float ratePerWave, int wave, int tier)
    {
        const int waves = CatchUpWave - 1;
        // Foes start lower than with plain growth, so they have to grow faster to reach the same value in the end.
        var growth = ((1 + ratePerWave * waves) / BaseShare - 1) / waves;
        return baseValue * BaseShare * Start(tier) * (1 + growth * Growth(tier) * (wave - 1));
    }

    public static string Describe(int tier) => $"{Name(tier)} (start x{Start(tier):0.00}, growth x{Growth(tier):0.00})";

    private static Tier Of(int tier) => Tiers[Clamp(tier) - 1];

    private sealed record Tier(
        string Name, string MetalName, Colour Metal, float Start, float Growth, float StoneShare, int GloryFactor,
        float ProjectileSpeed, string Note);
}
