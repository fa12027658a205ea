namespace Roguelike.Developer;

/// <summary>All numbers of the balance that TUNE can change. The code that reads such a number supplies its usual value.</summary>
public static class BalanceNumbers
{
    private static readonly List<BalanceNumber> all = [];

    public static readonly BalanceNumber
        // Waves and common foes.
        ThrallBase = New("thrallBase", "thralls alive at once, to which each wave adds two"),
        ThrallCount = New("thrallCount", "thralls alive at once, in every wave"),
        ThrallHealth = New("thrallHealth", "a thrall's health"),
        ThrallDamage = New("thrallDamage", "the damage of a thrall's blow"),
        SwingTokens = New("swingTokens", "thralls who may strike at the same victim at once"),
        BaseUlmarHealth = New("baseUlmarHealth", "a giant's health"),
        BaseUlmarDamage = New("baseUlmarDamage", "the damage of a giant's blow"),
        DirectorBudget = New("directorBudget", "the budget for the foes of the first wave"),
        DirectorGrowth = New("directorGrowth", "the share of that budget by which each further wave has more"),

        // Giants and bosses.
        GiantFlinch = New("giantFlinch", "the damage of a single hit that interrupts a giant's blow"),
        GiantRecovery = New("giantRecovery", "a giant's rest after a blow, in seconds"),
        RageMech = New("rageMech", "1: great bosses have additional attacks in their rage"),
        EpicRage = New("epicRage", "1: great bosses are faster and stronger in their rage"),
        ElderHealth = New("elderHealth", "the elder's health, as a multiple of a giant's"),
        ElderDamage = New("elderDamage", "the damage of the elder's blows, as a multiple of a giant's"),
        PkSparkEvery = New("pkSparkEvery", "Pkharmat: seconds between his sparks in his rage"),
        SarmakCloseDamage = New("sarmakCloseDamage", "Sarmak: a factor for the damage of his bite, tail, sweep and ring of fire"),
        SarmakVolleyBalls = New("sarmakVolleyBalls", "Sarmak: balls of fire in his volley"),
        SarmakBiteWindup = New("sarmakBiteWindup", "Sarmak: seconds before he bites"),
        SarmakBiteOpen = New("sarmakBiteOpen", "Sarmak: seconds for which his throat is bare after a bite that missed"),
        SarmakThroatReach = New("sarmakThroatReach", "Sarmak: metres from which his bare throat can be hit"),
        SarmakThroatVolley = New("sarmakThroatVolley", "1: Sarmak's volley also bares his throat"),
        SarmakTailCooldown = New("sarmakTailCooldown", "Sarmak: seconds between strokes of his tail"),
        SarmakRingAt = New("sarmakRingAt", "Sarmak: the share of health below which he sends rings of fire"),
        SarmakRingCooldown = New("sarmakRingCooldown", "Sarmak: seconds between two rings of fire"),
        SarmakPauseMin = New("sarmakPauseMin", "Sarmak: seconds of his shortest pause"),
        SarmakPauseMax = New("sarmakPauseMax", "Sarmak: seconds of his longest pause"),
        SarmakRagePause = New("sarmakRagePause", "Sarmak: a factor for his pauses in his rage"),

        // The hero.
        AttackFeel = New("attackFeel", "0: blows have the timing and reach of an older version"),
        AttackFeelDamage = New("attackFeelDamage", "a factor for the damage of heroes' blows"),
        SwordHeavy = New("swordHeavy", "a factor for the damage of a swordsman's heavy blows"),
        CleaveFalloff = New("cleaveFalloff", "the share of a heavy blow that is left after every few bodies"),
        AxeFalloff = New("axeFalloff", "the share of an axe's heavy blow that is left after every few bodies"),
        AxeBudget = New("axeBudget", "how many more bodies an axe's heavy blow goes through at full strength"),
        ArrowShare = New("arrowShare", "the damage of an arrow from a bow that is hardly drawn, as a multiple of a light blow"),
        SwordGiant = New("swordGiant", "a factor for swords against giants"),
        ArrowGiant = New("arrowGiant", "a factor for arrows against giants"),
        AxeGiant = New("axeGiant", "a factor for axes against giants"),
        KinzhalGiant = New("kinzhalGiant", "a factor for kinzhals against giants"),
        KinzhalHeavy = New("kinzhalHeavy", "the damage of a thrown kinzhal, as a multiple of a heavy blow"),
        KinzhalMaxHp = New("kinzhalMaxHp", "the share of a giant's health that a thrown kinzhal also takes"),
        ScatterShare = New("scatterShare", "the damage of each arrow of a scattered shot, as a share of one from a fully drawn bow"),
        WhirlwindLight = New("whirlwindLight", "the damage of a whirlwind, as a multiple of a light blow"),
        WhirlwindGiant = New("whirlwindGiant", "a factor for whirlwinds against giants"),

        // Kinsmen, and matches of heroes.
        KinTank = New("kinTank", "1: kinsmen draw foes to themselves"),
        KinAggro = New("kinAggro", "a factor for the squared distance at which thralls see kinsmen: below 1 they prefer them to the hero"),
        KinBrace = New("kinBrace", "a factor for damage to a kinsman in a crowd"),
        KinDodge = New("kinDodge", "1: kinsmen step out of great blows"),
        KinHold = New("kinHold", "1: kinsmen keep their shields up in a crowd"),
        KinReraise = New("kinReraise", "1: kinsmen lift their shields again at once"),
        PvpKills = New("pvpKills", "kills that win a match"),
        PvpSeconds = New("pvpSeconds", "seconds that a match lasts");

    public static IReadOnlyList<BalanceNumber> All => all;

    private static readonly Dictionary<UltimateBoss, (BalanceNumber Health, BalanceNumber Damage)> Great = UltimateBoss.All.ToDictionary(
        static boss => boss,
        static boss => (
            New($"{boss.Id}Health", $"{boss.Name}: health, as a multiple of a giant's"),
            New($"{boss.Id}Damage", $"{boss.Name}: damage of a blow, as a multiple of a giant's")));

    public static (BalanceNumber Health, BalanceNumber Damage) Of(UltimateBoss boss) => Great[boss];

    private static BalanceNumber New(string name, string help)
    {
        BalanceNumber number = new(name, help);
        all.Add(number);
        return number;
    }
}
