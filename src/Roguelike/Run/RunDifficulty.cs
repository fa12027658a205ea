namespace Roguelike.Run;

/// <summary>
/// The tiers of difficulty. All that a tier changes in a run is in its row. Methods take a tier's number, from <see cref="Min"/> to
/// <see cref="Max"/>.
/// </summary>
public static class RunDifficulty
{
    public const int Min = 1;

    private const string SelectedKey = "Roguelike.Difficulty";

    /// <summary>Share of their base value with which foes start at the hard tier.</summary>
    private const float BaseShare = .7f;

    /// <summary>The wave by which foes of the hard tier have caught up with plain growth from their whole base value.</summary>
    private const int CatchUpWave = 16;

    /// <summary>The tiers, the easiest first. Deeds are saved by a tier's number, so new ones go to the end.</summary>
    private static readonly Tier[] Tiers =
    [
        new("EASY · TIN", "Tin", new(.65f, .73f, .72f), "Enemies start far weaker and grow far slower · stone x0.2, no Glory")
        {
            Start = .64f, Growth = .36f, ChampionWeight = .45f, SurgeRemnant = .5f, SurgeWait = 15, ProjectileSpeed = 1, CleaveBudget = 6,
            StoneShare = .2f, GloryFactor = 0, ValorFactor = 1, EpicBossHealth = .75f, EpicBossDamage = .8f, EpicBossBurn = .7f,
        },
        new("NORMAL · BRONZE", "Bronze", new(.85f, .51f, .25f), "Enemies start weaker and grow slower · stone x0.5")
        {
            Start = .8f, Growth = .6f, ChampionWeight = .35f, SurgeRemnant = .5f, SurgeWait = 15, ProjectileSpeed = 1.05f, CleaveBudget = 5,
            StoneShare = .5f, GloryFactor = 1, ValorFactor = 2,
        },
        new("HARD · IRON", "Iron", new(.48f, .58f, .68f), "Enemies grow at the usual pace · stone x1")
        {
            Start = 1, Growth = 1, ChampionWeight = 1, SurgeRemnant = .3f, SurgeWait = 25, ProjectileSpeed = 1.1f, CleaveBudget = 4,
            StoneShare = 1, GloryFactor = 1, ValorFactor = 8,
        },
        new("BRUTAL · STEEL", "Steel", new(.9f, .28f, .16f), "Enemies grow x1.7 faster per arena · stone x1, double Glory")
        {
            Start = 1, Growth = 1.7f, ChampionWeight = 1, SurgeRemnant = .3f, SurgeWait = 25, ProjectileSpeed = 1.2f, CleaveBudget = 3,
            StoneShare = 1, GloryFactor = 2, ValorFactor = 14,
        },
    ];

    public static int Max => Tiers.Length;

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

    public static int Valor(int valor, int tier) => valor * Of(tier).ValorFactor;

    public static float ChampionWeight(int tier) => Of(tier).ChampionWeight;

    public static (float Remnant, float MaxWait) SurgePace(int tier) => (Of(tier).SurgeRemnant, Of(tier).SurgeWait);

    public static float CleaveBudget(int tier) => Of(tier).CleaveBudget;

    public static float EnemyProjectileSpeed(int tier) => Of(tier).ProjectileSpeed;

    public static float EpicBossHealth(int tier) => Of(tier).EpicBossHealth;

    public static float EpicBossDamage(int tier) => Of(tier).EpicBossDamage;

    public static float EpicBossBurn(int tier) => Of(tier).EpicBossBurn;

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

    private sealed record Tier(string Name, string MetalName, Colour Metal, string Note)
    {
        /// <summary>Factor of the foes' strength and number in the first wave.</summary>
        public required float Start { get; init; }

        /// <summary>Factor of what each later wave adds to them.</summary>
        public required float Growth { get; init; }

        /// <summary>Weight of champions, who are the giants, when foes are drawn for a wave. Basic foes have the weight 1.</summary>
        public required float ChampionWeight { get; init; }

        /// <summary>Share of a surge that may still stand when the next one comes.</summary>
        public required float SurgeRemnant { get; init; }

        /// <summary>Seconds after which the next surge comes anyway.</summary>
        public required float SurgeWait { get; init; }

        public required float ProjectileSpeed { get; init; }

        /// <summary>Mass that a heavy blow of the hero cuts through at full strength.</summary>
        public required float CleaveBudget { get; init; }

        public required float StoneShare { get; init; }

        public required int GloryFactor { get; init; }

        public required int ValorFactor { get; init; }

        public float EpicBossHealth { get; init; } = 1;

        public float EpicBossDamage { get; init; } = 1;

        public float EpicBossBurn { get; init; } = 1;
    }
}
