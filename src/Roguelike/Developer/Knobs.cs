namespace Roguelike.Developer;

/// <summary>All knobs. The game gets them as <c>-rlknob key,key=value</c> or in ROGUELIKE_KNOBS.</summary>
public static class Knobs
{
    private static readonly Takes
        On = Takes.Word("on"), Off = Takes.Word("off"), Whole = Takes.Whole(0), Number = Takes.Number(0), Seconds = Takes.Number(0);

    private static readonly List<Knob> all = [];

    public static readonly Knob
        // The run.
        Class = New("class", Takes.Word([.. Enum.GetNames<HeroClass>(), "0", "1", "2", "3"]), "the hero's class"),
        Difficulty = New("difficulty", Takes.Whole(1), "how hard the run is, from 1 to 4"),
        Seed = New("seed", Takes.Whole(), "the run's seed"),
        Wave = New("wave", Takes.Whole(1), "the wave to begin with"),
        Kin = New("kin", Whole, "kinsmen who come along from the start"),
        Epic = New("epic", Takes.Word(["on", .. UltimateBoss.All.Select(static boss => boss.Id)]), "roads to great bosses, or to this one"),
        EpicBreak = New("epicbreak", Whole, "the tier at which the bot leaves such a road"),
        EpicFollow = New("epicfollow", Takes.Word([.. UltimateBoss.All.Select(static boss => boss.TrailSign)]), "the sign that the bot follows"),
        EpicRoutes = New("epicroutes", Takes.Word("all"), "every such road at once"),
        SeskaKnee = New("seskaknee", Number, "how much Seska's knees feel a blow"),
        SeskaBot = New("seskabot", Takes.Word("chop"), "the bot hews at Seska's knees"),
        Gore = New("gore", Off, "nobody loses a limb"),
        Hp = New("hp", Number, "the share of his health that the hero begins with"),
        Cursor = New("cursor", Takes.Word("free"), "the mouse stays free"),
        Bot = New("bot", On, "the bot plays the hero"),

        // Rendering, part by part.
        Far = New("far", Takes.Word("off", "mountains", "firs", "towers"), "without the scenery beyond the arena, or a part of it"),
        Edge = New("edge", Off, "without the arena's edge"),
        Meadow = New("meadow", Takes.Word("off", "mobile"), "without grass, or with as little as a phone has"),
        Particles = New("particles", Off, "without particles"),
        Post = New("post", Off, "without all that is done to the finished picture"),
        Grade = New("grade", Off, "without colour grading"),
        Vignette = New("vignette", Off, "without the dark corners"),
        Veil = New("veil", Off, "without mist over the next arena"),
        Shadows = New("shadows", Takes.Word("off", "2c40"), "without shadows, or with two cascades up to 40 m"),
        Cascades = New("cascades", Takes.Whole(1), "cascades of the shadows"),
        ShadowRes = New("shadowres", Takes.Whole(16), "their picture's size"),
        ShadowDist = New("shadowdist", Number, "how far they reach, in metres"),
        Res = New("res", Takes.Number(.05f), "a factor for the window's size"),
        Scale = New("scale", Takes.Number(.05f), "a factor for the size at which the world is drawn"),
        Fps = New("fps", Takes.Whole(1), "pictures a second at most"),
        MenuCap = New("menucap", Off, "menus may run as fast as fights"),
        Tier = New("tier", Takes.Word([.. Enumerable.Range(0, 10).Select(static level => $"l{level}")]), "the level of quality"),
        Governor = New("governor", Takes.Word("off", "fresh"), "nobody lowers the quality, or whoever does forgets what he knew"),
        Adopt = New("adopt", Off, "plants stand still"),
        PassMerge = New("passmerge", Off, "gorges are drawn stone by stone"),
        DitherPick = New("ditherpick", Takes.Word("off", "on", "plain"), "what fades before the hero: everything, or without the cheap test first"),
        Warmup = New("warmup", Off, "nothing is drawn once before it is needed"),

        // Measurements and logs.
        Timing = New("timing", On, "tells every two seconds how long frames took"),
        Ab = New(
            "ab", Takes.Text("shadows+shadowdist+meadow+vista+pebbles+passages+particles+post+dither+pick+scale"),
            "with timing: switches these or some of them off in turn and compares"),
        AbPeriod = New("abperiod", Seconds, "how long each turn takes"),
        Census = New("census", On, "tells once what the camera sees"),
        Net = New("net", On, "tells every ten seconds what a shared run sends, and how evenly a guest sees thralls walk"),
        CensusWave = New("census1s", On, "tells who is there in each wave"),
        Hitch = New("hitch", On, "tells of long frames, and of all that is used for the first time"),
        Freeze = New("freeze", Seconds, "stops time that far into the run"),
        Audio = New("audio", Takes.Word("log"), "tells of every sound"),
        DitherLog = New("ditherlog", On, "tells what fades before the hero"),
        LogTrace = New("logtrace", On, "plain lines of the log say where they come from"),
        StepLift = New("steplift", Number, "how high a foot is that has left the ground, in metres"),
        StepPlant = New("stepplant", Number, "how low one is that has come down"),

        // Runs that play themselves, on devices where environment variables can't be set.
        Stress = New("stress", Seconds, "as the switch STRESS"),
        StressWave = New("stresswave", Whole, "the wave whose crowd is measured"),
        StressThralls = New("stressthralls", Whole, "thralls at once"),
        StressKin = New("stresskin", Whole, "kinsmen who fight along"),
        StressKill = New("stresskill", Whole, "thralls who fall each second"),
        StressBot = New("stressbot", Takes.Word("off", "hold"), "the hero stands still, or only strikes"),
        StressCut = New("stresscut", Takes.Words("cheapshader", "draw", "shadow", "propshadow", "anim", "feet"), "what every body does without"),
        StressRealTime = New("stressrealtime", On, "frames take as long as they take"),
        StressFromStart = New("stressfromstart", On, "measures as soon as the wave has begun"),
        Passage = New("passage", On, "as PASSAGESTRIP with PASSAGETIME"),
        Boss = New("boss", Takes.Text("BOSS:SECONDS:WAY"), "as the switch BOSSFIGHT"),
        Coop = New("coop", Takes.Word("solo", "host"), "a long run with a mighty hero; host: others can join, who are mighty too"),
        CoopSec = New("coopsec", Seconds, "its seconds"),
        CoopHp = New("coophp", Number, "its hero's health");

    public static IReadOnlyList<Knob> All => all;

    private static Knob New(string name, Takes takes, string help)
    {
        Knob knob = new(name, takes, help);
        all.Add(knob);
        return knob;
    }
}
