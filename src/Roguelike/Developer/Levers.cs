namespace Roguelike.Developer;

/// <summary>All numbers of the balance that TUNE can change. The code that reads such a number supplies its usual value.</summary>
public static class Levers
{
    private static readonly List<Lever> all = [];

    public static readonly Lever
        // Waves and common foes.
        ThrallBase = New("thrallBase", "thralls at once before the waves grow"),
        ThrallCount = New("thrallCount", "thralls alive at once"),
        ThrallHealth = New("thrallHealth", "a thrall's health"),
        ThrallDamage = New("thrallDamage", "what a thrall's blow takes"),
        SwingTokens = New("swingTokens", "thralls who may swing at one victim at once"),
        BaseUlmarHealth = New("baseUlmarHealth", "a giant's health"),
        BaseUlmarDamage = New("baseUlmarDamage", "what a giant's blow takes"),
        DirectorBudget = New("directorBudget", "what the first wave may cost"),
        DirectorGrowth = New("directorGrowth", "how much more each later one may"),

        // Giants and bosses.
        GiantFlinch = New("giantFlinch", "the loss at which a giant lets go of his blow"),
        GiantRecovery = New("giantRecovery", "a giant's rest after a blow, in seconds"),
        RageMech = New("rageMech", "1: rage brings blows of its own"),
        EpicRage = New("epicRage", "1: great bosses rage faster"),
        ElderHealth = New("elderHealth", "the elder's health, in giants"),
        ElderDamage = New("elderDamage", "his blows, in a giant's"),
        PkSparkEvery = New("pkSparkEvery", "seconds between his sparks"),
        SarmakCloseDamage = New("sarmakCloseDamage", "what a blow from close by takes of him"),
        SarmakVolleyBalls = New("sarmakVolleyBalls", "balls of fire in his volley"),
        SarmakBiteWindup = New("sarmakBiteWindup", "seconds before he bites"),
        SarmakBiteOpen = New("sarmakBiteOpen", "seconds for which his throat is bare after a bite"),
        SarmakThroatReach = New("sarmakThroatReach", "how near one must be to strike it"),
        SarmakThroatVolley = New("sarmakThroatVolley", "1: his volley also bares it"),
        SarmakTailCooldown = New("sarmakTailCooldown", "seconds between strokes of his tail"),
        SarmakRingAt = New("sarmakRingAt", "the share of health at which his ring of fire begins"),
        SarmakRingCooldown = New("sarmakRingCooldown", "seconds between two of them"),
        SarmakPauseMin = New("sarmakPauseMin", "his shortest pause"),
        SarmakPauseMax = New("sarmakPauseMax", "his longest pause"),
        SarmakRagePause = New("sarmakRagePause", "a factor for them when he rages"),

        // The hero.
        AttackFeel = New("attackFeel", "0: blows land as they did in the beginning"),
        AttackFeelDamage = New("attackFeelDamage", "a factor for what they take"),
        SwordHeavy = New("swordHeavy", "the share of a charged blow that a tapped heavy one has"),
        CleaveFalloff = New("cleaveFalloff", "what is left of a blow for each further body"),
        AxeFalloff = New("axeFalloff", "the same for the axe"),
        AxeBudget = New("axeBudget", "how many more bodies the axe goes through"),
        ArrowShare = New("arrowShare", "an arrow, in light blows"),
        SwordGiant = New("swordGiant", "a factor for swords against giants"),
        ArrowGiant = New("arrowGiant", "for arrows"),
        AxeGiant = New("axeGiant", "for axes"),
        KinzhalGiant = New("kinzhalGiant", "for kinzhals"),
        KinzhalHeavy = New("kinzhalHeavy", "a thrown kinzhal, in heavy blows"),
        KinzhalMaxHp = New("kinzhalMaxHp", "the share of a giant's health that it takes besides"),
        ScatterShare = New("scatterShare", "each arrow of a scattered shot"),
        WhirlwindLight = New("whirlwindLight", "a whirlwind, in light blows"),
        WhirlwindGiant = New("whirlwindGiant", "a factor for it against giants"),

        // Kinsmen, and matches of heroes.
        KinTank = New("kinTank", "1: kinsmen draw foes to themselves"),
        KinAggro = New("kinAggro", "how much nearer than the hero they seem"),
        KinBrace = New("kinBrace", "what a blow takes of one whom many press"),
        KinDodge = New("kinDodge", "1: they step out of great blows"),
        KinHold = New("kinHold", "1: they stand their ground in a crowd"),
        KinReraise = New("kinReraise", "1: they lift the shield again at once"),
        PvpKills = New("pvpKills", "kills that win a match"),
        PvpSeconds = New("pvpSeconds", "how long it lasts");

    public static IReadOnlyList<Lever> All => all;

    private static readonly Dictionary<UltimateBoss, (Lever Health, Lever Damage)> Great = UltimateBoss.All.ToDictionary(
        static boss => boss,
        static boss => (New($"{boss.Id}Health", $"{boss.Name}: his health, in giants"), New($"{boss.Id}Damage", "his blows, in a giant's")));

    public static (Lever Health, Lever Damage) Of(UltimateBoss boss) => Great[boss];

    private static Lever New(string name, string help)
    {
        Lever lever = new(name, help);
        all.Add(lever);
        return lever;
    }
}
