namespace Roguelike.Developer;

/// <summary>All knobs. The game gets them as <c>-rlknob key,key=value</c> or in ROGUELIKE_KNOBS.</summary>
public static class DeveloperSettings
{
    private static readonly SettingValues
        On = SettingValues.Word("on"), Off = SettingValues.Word("off"), Whole = SettingValues.Whole(0),
        Number = SettingValues.Number(0), Seconds = SettingValues.Number(0);

    private static readonly List<DeveloperSetting> all = [];

    public static readonly DeveloperSetting
        // The run.
        Class = New("class", SettingValues.Word([.. Enum.GetNames<HeroClass>(), .. Enum.GetValues<HeroClass>().Select(static one => $"{one:D}")]), "the hero's class"),
        Difficulty = New("difficulty", SettingValues.Whole(1), $"how hard the run is, from {RunDifficulty.Min} to {RunDifficulty.Max}"),
        Seed = New("seed", SettingValues.Whole(), "the run's seed"),
        Wave = New("wave", SettingValues.Whole(1), "the wave to begin with"),
        Kin = New("kin", SettingValues.Whole(), "kinsmen who come along from the start"),
        Epic = New(
            "epic", SettingValues.Word(["on", .. UltimateBoss.All.Select(static boss => boss.Id)]),
            "the map has roads to great bosses, or one to this boss"),
        EpicBreak = New("epicbreak", Whole, "the tier at which the bot leaves the road to a great boss"),
        EpicFollow = New(
            "epicfollow", SettingValues.Word([.. UltimateBoss.All.Select(static boss => boss.TrailSign)]),
            "the sign of the road that the bot follows"),
        EpicRoutes = New("epicroutes", SettingValues.Word("all"), "all great bosses can have a road"),
        SeskaKnee = New("seskaknee", Number, "a factor for damage to Seska's knees"),
        SeskaBot = New("seskabot", SettingValues.Word("chop"), "the bot hews at Seska's knees"),
        Gore = New("gore", Off, "without severed limbs"),
        HealthShare = New("hp", Number, "the share of his health that the hero begins with"),
        Cursor = New("cursor", SettingValues.Word("free"), "the game doesn't capture the mouse"),
        Bot = New("bot", On, "the bot plays the hero"),

        // Rendering, part by part.
        Far = New("far", SettingValues.Word("off", "mountains", "firs", "towers"), "without the far trees and towers, one of the two, or the mountains"),
        Edge = New("edge", Off, "without the arena's edge"),
        Meadow = New("meadow", SettingValues.Word("off", "mobile"), "without grass, or with as little as a phone has"),
        Particles = New("particles", Off, "without particles"),
        Post = New("post", Off, "without post-processing"),
        Grade = New("grade", Off, "without colour grading"),
        Vignette = New("vignette", Off, "without the dark corners"),
        Veil = New("veil", Off, "without mist over the next arena"),
        Shadows = New("shadows", SettingValues.Word("off", "2c40"), "without shadows, or with two cascades up to 40 m"),
        Cascades = New("cascades", SettingValues.Whole(1), "number of shadow cascades"),
        ShadowRes = New("shadowres", SettingValues.Whole(16), "the size of the shadow map, in pixels"),
        ShadowDist = New("shadowdist", Number, "metres up to which shadows are drawn"),
        WindowScale = New("res", SettingValues.Number(.05f), "a factor for the window's size"),
        Scale = New("scale", SettingValues.Number(.05f), "a factor for the size at which the world is drawn"),
        Fps = New("fps", SettingValues.Whole(1), "the most frames in a second"),
        MenuCap = New("menucap", Off, "menus may run as fast as fights"),
        Tier = New("tier", SettingValues.Word([.. Enumerable.Range(0, 10).Select(static level => $"l{level}")]), "the level of quality"),
        Governor = New("governor", SettingValues.Word("off", "fresh"), "off: the quality isn't adapted to the device; fresh: it is found anew"),
        Adopt = New("adopt", Off, "plants don't sway"),
        PassMerge = New("passmerge", Off, "gorges are drawn stone by stone"),
        DitherPick = New(
            "ditherpick", SettingValues.Word("off", "on", "plain"), "which things can fade when they hide the hero: all with off, none with plain"),
        Warmup = New("warmup", Off, "materials aren't drawn in advance when a scene starts"),

        // Measurements and logs.
        Timing = New("timing", On, "logs every two seconds how long frames took"),
        AbTest = New(
            "ab", SettingValues.Text("shadows+shadowdist+meadow+vista+pebbles+passages+particles+post+dither+pick+scale"),
            "with timing: switches these or some of them off in turn and compares"),
        AbPeriod = New("abperiod", Seconds, "seconds for which ab measures each part"),
        Census = New("census", On, "logs once what the camera sees"),
        Net = New("net", On, "logs every ten seconds what a shared run sends, and how evenly a guest sees thralls walk"),
        CensusWave = New("census1s", On, "logs every second how many foes of the wave are there"),
        Hitch = New("hitch", On, "logs long frames, and everything that is used for the first time"),
        Freeze = New("freeze", Seconds, "seconds after which time stops in the run"),
        Audio = New("audio", SettingValues.Word("log"), "logs every sound"),
        DitherLog = New("ditherlog", On, "logs how many things fade because they hide the hero"),
        LogTrace = New("logtrace", On, "plain lines of the log say where they come from"),
        StepLift = New("steplift", Number, "metres that a foot must rise to count as lifted"),
        StepPlant = New("stepplant", Number, "metres below which a lifted foot counts as down"),

        // Runs that play themselves, on devices where environment variables can't be set.
        Stress = New("stress", Seconds, "does the same as the switch STRESS"),
        StressWave = New("stresswave", Whole, "the wave whose crowd is measured"),
        StressThralls = New("stressthralls", Whole, "thralls at once"),
        StressKin = New("stresskin", Whole, "kinsmen who fight along"),
        StressKill = New("stresskill", Whole, "thralls who fall each second"),
        StressBot = New("stressbot", SettingValues.Word("off", "hold"), "the hero stands still, or only strikes"),
        StressCut = New(
            "stresscut", SettingValues.Words("cheapshader", "draw", "shadow", "propshadow", "anim", "feet"),
            "what is left out or simplified in all bodies"),
        StressRealTime = New("stressrealtime", On, "game time follows real time, instead of one fixed step in each frame"),
        StressFromStart = New("stressfromstart", On, "measures as soon as the wave has begun"),
        Passage = New("passage", On, "does the same as the switches PASSAGESTRIP and PASSAGETIME"),
        Boss = New("boss", SettingValues.Text("BOSS:SECONDS:WAY"), "does the same as the switch BOSSFIGHT"),
        Coop = New("coop", SettingValues.Word("solo", "host"), "a long run with a mighty hero; host: others can join, who are mighty too"),
        CoopSec = New("coopsec", Seconds, "seconds after which a run with coop ends"),
        CoopHp = New("coophp", Number, "the hero's health in a run with coop");

    public static IReadOnlyList<DeveloperSetting> All => all;

    private static DeveloperSetting New(string name, SettingValues takes, string help)
    {
        DeveloperSetting knob = new(name, takes, help);
        all.Add(knob);
        return knob;
    }
}
