namespace Roguelike.Hero;

/// <summary>How a class strikes, guards and dodges, in seconds, metres and degrees. Shares and scales are factors.</summary>
public sealed record MeleeKit
{
    /// <summary>Factor that makes light blows slow enough to be read.</summary>
    public const float LightPace = 1.18f;

    /// <summary>Share of a light blow's duration after which it lands.</summary>
    private const float LightContact = .47f;

    /// <summary>Shares of its duration for which the hero then recovers: after the first two steps, and after the third.</summary>
    private const float StepRecover = .55f, FinisherRecover = 1.05f;

    public static readonly MeleeKit Swordsman = new()
    {
        LightDamage = 26, LightDuration = .34f, StepMultipliers = [1, 1.1f, 1.4f], LightRange = 2.4f, LightArc = 110,
        HeavyDamage = 55, HeavyWindup = .55f, HeavyCharge = .9f, HeavyRecovery = .4f, HeavyWhip = .1f, HeavyRange = 2.9f,
        HeavyShare = Tuned(BalanceNumbers.SwordHeavy, .85f), VersusGiants = Tuned(BalanceNumbers.SwordGiant, .85f),
        DodgeSpeed = 14, DodgeDuration = .32f, DodgeCooldown = .9f, PerfectDodgeWindow = .35f,
    };

    public static readonly MeleeKit Bowman = Swordsman with { HasBow = true, VersusGiants = Tuned(BalanceNumbers.ArrowGiant, 1.2f) };

    public static readonly MeleeKit Axeman = new()
    {
        LightDamage = 34, LightDuration = .6f, StepMultipliers = [1, 1.1f, 1.5f], LightRange = 2.7f, LightArc = 140,
        LightsBreakShields = true, StepContacts = [.75f, .55f, .65f],
        HeavyDamage = 70, HeavyWindup = .9f, HeavyCharge = 1, HeavyRecovery = .55f, HeavyWhip = .14f, HeavyRange = 3.3f,
        HeavyArc = 210, CleaveBonus = Tuned(BalanceNumbers.AxeBudget, 2), CleaveFalloff = Tuned(BalanceNumbers.AxeFalloff, .8f),
        VersusGiants = Tuned(BalanceNumbers.AxeGiant, 1), HyperArmour = .25f, Armour = .2f, HealthScale = 1.375f, MoveScale = .8f,
        DodgeSpeed = 11, DodgeDuration = .3f, DodgeCooldown = 1, PerfectDodgeWindow = .35f,
        GuardArc = 100, BlockCostScale = .5f, GuardMoveScale = .6f, Bash = true,
    };

    public static readonly MeleeKit Abrek = new()
    {
        LightDamage = 14, LightDuration = .21f, StepMultipliers = [1, 1.1f, 1.6f], LightRange = 1.9f, LightArc = 70,
        StepContacts = [.47f, .6f, .8f],
        HeavyDamage = 45, HeavyWindup = .3f, HeavyCharge = .3f, HeavyRecovery = .35f, HeavyRange = 14,
        VersusGiants = Tuned(BalanceNumbers.KinzhalGiant, .8f), HealthScale = .6875f, MoveScale = 1.1f,
        DodgeSpeed = 16, DodgeDuration = .22f, DodgeCooldown = .55f, PerfectDodgeWindow = .45f,
        FightsFromHiding = true,
    };

    /// <summary>Whether the hero has a bow. His light blows are then quick shots, and the heavy ones aimed.</summary>
    public bool HasBow { get; init; }

    /// <summary>
    /// Whether the hero has smoke to hide in instead of a guard, and knives to throw instead of heavy blows. He hurts most from hiding and
    /// from behind.
    /// </summary>
    public bool FightsFromHiding { get; init; }

    public required float LightDamage { get; init; }

    public required float LightDuration { get; init; }

    /// <summary>Factors for the damage of the combo's three steps.</summary>
    public required float[] StepMultipliers { get; init; }

    public required float LightRange { get; init; }

    public required float LightArc { get; init; }

    public bool LightsBreakShields { get; init; }

    /// <summary>Share of each step's duration after which the blade lands, or null if it is the same for all.</summary>
    public float[]? StepContacts { get; init; }

    public required float HeavyDamage { get; init; }

    public required float HeavyWindup { get; init; }

    /// <summary>Seconds for which the blow can be held back to grow stronger.</summary>
    public required float HeavyCharge { get; init; }

    public required float HeavyRecovery { get; init; }

    /// <summary>Seconds from the end of the charge until the blade lands; 0 stands for PlayerController's usual ones.</summary>
    public float HeavyWhip { get; init; }

    public required float HeavyRange { get; init; }

    public float HeavyArc { get; init; } = 150;

    /// <summary>Returns the factor for the damage of a heavy blow with a blade.</summary>
    public Func<float> HeavyShare { get; init; } = static () => 1;

    /// <summary>Returns the mass that a heavy blow cuts through at full strength, beyond that of the difficulty.</summary>
    public Func<float> CleaveBonus { get; init; } = static () => 0;

    /// <summary>Returns the share of a heavy blow's strength that is left each time it has cut through so much.</summary>
    public Func<float> CleaveFalloff { get; init; } = Tuned(BalanceNumbers.CleaveFalloff, .5f);

    /// <summary>Returns the factor for damage to giants.</summary>
    public required Func<float> VersusGiants { get; init; }

    /// <summary>Armour while a blow is under way.</summary>
    public float HyperArmour { get; init; }

    public float Armour { get; init; }

    public float HealthScale { get; init; } = 1;

    public float MoveScale { get; init; } = 1;

    public required float DodgeSpeed { get; init; }

    public required float DodgeDuration { get; init; }

    public required float DodgeCooldown { get; init; }

    /// <summary>Seconds before a foe's blow in which a dodge is perfect.</summary>
    public required float PerfectDodgeWindow { get; init; }

    /// <summary>Degrees to either side that the guard covers.</summary>
    public float GuardArc { get; init; } = GuardRules.Arc;

    public float BlockCostScale { get; init; } = 1;

    public float GuardMoveScale { get; init; } = .45f;

    /// <summary>
    /// Whether the hero has a large shield. His pushes hurt and throw foes further, and it stops most blows that can't be blocked otherwise.
    /// </summary>
    public bool Bash { get; init; }

    /// <summary>Returns the share of a combo step's duration after which its blade lands. Steps count from 1.</summary>
    public float ContactShare(int step) => StepContacts?[step - 1] ?? LightContact;

    /// <summary>
    /// Returns the share of a combo step's duration for which the hero recovers. The later the blade lands, the shorter it is, so that
    /// the step as a whole takes equally long.
    /// </summary>
    public float RecoverShare(int step) => LightContact + (step == 3 ? FinisherRecover : StepRecover) - ContactShare(step);

    /// <summary>Returns a number that developers can try out with another value.</summary>
    private static Func<float> Tuned(BalanceNumber lever, float value) => () => WaveManager.Tuned(lever, value);
}
