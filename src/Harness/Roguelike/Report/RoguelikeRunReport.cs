namespace Harness.Roguelike;

/// <summary>The result of an unattended run. report.json lists the members in this order.</summary>
public sealed class RoguelikeRunReport
{
    public string StartedAtUtc { get; set; } = "";

    public string Profile { get; set; } = "skilled";

    public int Seed { get; set; } = -1;

    public float DurationSeconds { get; set; }

    public float TotalHealed { get; set; }

    public List<WaveStat> WaveStats { get; } = [];

    public int WavesReached { get; set; }

    public int WavesCleared { get; set; }

    public int UlmarsKilled { get; set; }

    public float DamageDealt { get; set; }

    public float DamageTaken { get; set; }

    public float TakenFromGiant { get; set; }

    public float TakenFromThrall { get; set; }

    public float TakenFromSlinger { get; set; }

    public float TakenFromStone { get; set; }

    public float TakenFromOther { get; set; }

    public string TreeFingerprint { get; set; } = "";

    public int RewardsClaimed { get; set; }

    public int PerfectDodges { get; set; }

    public int Parries { get; set; }

    public int WarCharges { get; set; }

    public int WarVolleys { get; set; }

    public int CounterStrikes { get; set; }

    public int SecondWinds { get; set; }

    public int WarlordsSpawned { get; set; }

    public int RocksDeflected { get; set; }

    public int RocksThrown { get; set; }

    public int ThrallsSlain { get; set; }

    public int BoonPityRolls { get; set; }

    public int HazardPatchesBurned { get; set; }

    public int DualAffixes { get; set; }

    public int MapTravels { get; set; }

    public int HoardTimeouts { get; set; }

    public RouteChoiceCounts RouteChoices { get; } = [];

    public int[] CardsOfferedByRarity { get; } = new int[4];

    public List<string> ClaimedBoonIds { get; } = [];

    public int EnemyWindupsStarted { get; set; }

    public int EnemyWindupsCompleted { get; set; }

    public int EnemyAttacksCancelled { get; set; }

    public int ShieldBearersSpawned { get; set; }

    public int ShieldsTurnedBlows { get; set; }

    public int DrummersSpawned { get; set; }

    public int DrumsSilenced { get; set; }

    public bool HeroDied { get; set; }

    public string EndReason { get; set; } = "";

    public int StonesHaul { get; set; } = -1;

    public int StonesKept { get; set; } = -1;

    public string Meta { get; set; } = "";

    public List<string> Rewards { get; } = [];

    public List<string> Events { get; } = [];

    public List<string> Screenshots { get; } = [];
}
