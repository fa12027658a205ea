using Content.Arenas;
using Harness.Capture;

namespace Harness.Roguelike;

/// <summary>
/// All switches of an unattended run: the values that each takes, what it does, and the modes that read it. The check at the start and
/// the help are both made from this table.
/// </summary>
internal static partial class Switches
{
    private static readonly List<Switch> all = [];

    private static readonly Takes Size = Takes.Checked("WIDTHxHEIGHT", static text =>
        text.Split('x') is [var wide, var high] && int.TryParse(wide, out _) && int.TryParse(high, out _)
            ? null
            : "this isn't a size such as 1280x720.");

    private static readonly Takes Arenas = Takes.Words([.. ArenaTexts.All.Select(static map => map.Name)]);

    public static readonly Switch
        Bot = new("", Takes.Text("anything"), "the game plays itself"),

        // Modes: one of them takes the place of a run that the bot plays.
        HomeTour = Seen("HOMETOUR", Takes.Flag, "goes home, looks at everything there and buys some of it"),
        Stress = New("STRESS", Takes.Number(1), "measures what takes the time in a full arena, for this many seconds"),
        Perf = Seen("PERF", Takes.Flag, "measures how long a frame takes; knobs such as far=off leave parts of it out"),
        Audit = New("AUDIT", Takes.Whole(1), "counts how often each rarity is offered in this many hoards, and finds boons that never are"),
        Match = New("PVP", Takes.Word("host", "client"), "a match of heroes: one game hosts, up to three join; all in real time"),
        CardGallery = Seen("CARDGALLERY", Takes.Flag, "photographs cards of every rarity"),
        AnimStrip = New(
            "ANIMSTRIP", Takes.Words(["1", "all", .. AnimationStrips.Words]), "films the movements of heroes and foes, and measures them"),
        AnimVideo = Seen(
            "ANIMVIDEO", Takes.Flag, "films heroes and foes as the player sees them move: 60 JPEGs a second, to join to a video"),
        Landed = New("LANDED", Takes.Word("stage", LandedProbe.Live), "checks that feet stand on the ground; live: while the bot plays"),
        BossFight = New("BOSSFIGHT", Takes.Checked("BOSS[,SECONDS[,duel | script]]", Roguelike.BossFight.Complaint), "lets the bot fight one boss"),
        LeapEscape = New("LEAPESCAPE", Takes.Flag, "checks that a roll and a leap get the hero out of a crowd"),
        LockMove = New("LOCKMOVE", Takes.Flag, "checks that the hero walks where the stick points"),
        EnvShots = Seen("ENVSHOTS", Takes.Words(["1", .. EnvironmentShots.Words]), "photographs places"),
        FxShots = New("FXSHOTS", Takes.Word(["1", .. EffectTakes.Words]), "films the effects of a fight"),
        StartFrames = Seen("STARTFRAMES", Takes.Flag, "photographs the first seconds of a run"),
        Interact = New("INTERACT", Takes.Flag, "films how trees, barrels, fences, fires and birds answer the hero"),
        CamSweep = Seen("CAMSWEEP", Takes.Flag, "measures how much of the picture particles cover around campfires and in dust"),
        ChestShots = Seen("CHESTSHOTS", Takes.Flag, "photographs the hoard through its life"),
        PropShots = Seen("PROPSHOTS", Takes.Flag, "photographs every kind of prop, and tells what it costs"),
        TreeAudit = New("TREEAUDIT", Takes.Flag, "checks that trees stop a hero who runs into them, and leave the paths clear"),
        PassageTour = Seen("PASSAGETOUR", Takes.Flag, "photographs the way from one arena to the next"),
        MapShots = Seen("MAPSHOTS", Arenas, "photographs arenas from above"),
        PassageStrip = New("PASSAGESTRIP", Takes.Flag, "photographs a walk from one arena to the next step by step"),

        // Settings of a run.
        Waves = New("WAVES", Takes.Whole(0), "number of cleared waves after which the run ends; usually 3", Bot),
        Seed = New("SEED", Takes.Whole(), "the same seed plays the same run"),
        Timeout = New("TIMEOUT", Takes.Number(1), "seconds after which the run ends; usually 3600 for a mode, WAVES, MENUGATE and UITOUR, else 150"),
        TimeScale = New("TIMESCALE", Takes.Number(.01f), "how fast time runs"),
        FixedStep = New("FIXEDSTEP", Takes.Flag, "0: frames last as long as they really take"),
        Out = New("OUT", Takes.Checked("FOLDER", Folder), "where the report and the pictures go"),
        Soak = New("SOAK", Takes.Whole(), "disturbs the bot at random as players do, from this seed, and checks everything once a second"),
        TreeFingerprint = New("TREE_FP", Takes.Text("TEXT"), "a text that is written into the report beside the seed"),
        Language = New("LANG", Takes.Word([.. UiLanguages.All.Select(static language => language.Code())]), "the language of the run"),
        LanguageCycle = Seen("LANGCYCLE", Takes.Whole(1), "switches through this many languages on the title"),
        Meta = New("META", Takes.Checked("none | mid | strong | RECORD", Roguelike.HomeTour.Complaint), "the village from which the hero comes"),
        MetaReset = New("META_RESET", Takes.Flag, "forgets the village of earlier unattended runs"),
        Grant = New("GRANT", Takes.Words(TestGrants.Words), "what the hero is given, or what else turns up"),
        MightyHealth = New("MIGHTYHP", Takes.Number(1), "a mighty hero's health; usually 400", Grant),
        Boons = New("BOONS", Takes.Words("BOON,... | all", static () => [.. BoonIds, "all"]), "the boons that the hero starts with", Bot, BossFight),
        Map = New("MAP", Arenas, "the arena of every plain wave", Bot, PassageStrip),
        Affix = New("AFFIX", Takes.Word(Enum.GetNames<UlmarAffix>()), "every giant's kind", Bot),
        Thrall = New(
            "THRALL", Takes.Word([.. FoeKind.All.Where(static kind => kind.Worn > 0).Select(static kind => kind.Name)]), "every thrall's kind", Bot),
        EnemyMix = New("ENEMYMIX", Takes.Word("old"), "the foes of an older version", Bot),
        Tune = New("TUNE", Takes.Checked("LEVER=NUMBER;...", WrongLever), "changes numbers of the balance"),
        Trial = New("TRIAL", Takes.Checked("BOSS[,BOONS[,VILLAGE]]", TrialScenario.Complaint), "a boss trial, opened as a player would"),

        // Runs and matches that several games on one machine share.
        Party = New("MODE", Takes.Word("host", "client"), "shares a run: one game hosts, others join; both in real time"),
        HostChests = New("HOSTCHESTS", Takes.Flag, "the host's bot goes for hoards as well", Party),
        CoopAgain = New("COOPAGAIN", Takes.Word("restart", "reload", "home"), "how a second session follows the first", Party, Match),
        Falls = New("KILL", Takes.Checked("host | client@SECONDS,...", PartyRun.WrongFall), "whose hero falls, SECONDS after a guest has joined", Party),
        Handicap = New("HANDICAP", Takes.Word("frail"), "the host's hero has 30 health once a guest has joined", Party),
        PartyGrant = New("PARTYGRANT", Takes.Flag, "guests get GRANT=mighty and BOONS as well", Party),
        Spectate = Seen("SPECTATE", Takes.Flag, "a player whose hero has fallen watches another hero", Party),
        PvpLoadout = New("PVPLOADOUT", Takes.Checked("BOON:COUNT+...", PartyLoadout.Complaint), "what the hero brings to the match", Match),
        PvpCheck = New("PVPCHECK", Takes.Flag, "tests the boons' budget, and what blows and boons do to a rival; set it for both games", Match),

        // How the bot plays.
        Profile = New("PROFILE", Takes.Word("skilled", "spammer", "facetank"), "how the bot plays", Bot, Match),
        Route = New("ROUTE", Takes.Words(Enum.GetNames<RouteNode>()), "the places on the map that the bot prefers", Bot),
        Stop = New("STOP", Takes.Word(Enum.GetNames<RouteOffer>()), "what the bot takes at a rest stop", Bot),
        PickActive = New("PICK_ACTIVE", Takes.Flag, "the bot picks abilities before all other cards", Bot),
        IgnoreChest = New("IGNORECHEST", Takes.Flag, "the bot leaves hoards alone", Bot),
        NoRescue = New("NORESCUE", Takes.Flag, "the bot doesn't help up fallen friends", Bot),

        // Tests and pictures while the bot plays.
        Shoot = Seen("SHOOT", Takes.Text("WORDS[+FRAMES],..."), "takes a picture when the log says these words", Bot),
        TrueCapture = Seen("TRUECAPTURE", Takes.Flag, "begins the names of pictures with \"true\""),
        Screen = Seen("SCREEN", Takes.Checked("WIDTHxHEIGHT[@DPI]", static text => Size.FindError(text.Split('@')[0])), "the screen of another device"),
        UiTour = Seen("UITOUR", Takes.Flag, "photographs the interface of a fight", Bot),
        TouchDrive = Seen("TOUCHDRIVE", Takes.Flag, "two thumbs play instead of the bot; needs ROGUELIKE_TOUCH=1", Bot),
        MenuGate = Seen("MENUGATE", Takes.Flag, "checks that the key that picks a card does nothing else", Bot),
        BladeShots = Seen("BLADESHOTS", Takes.Flag, "photographs the hero's blade; a guest photographs the host's", Bot),
        PauseAt = New("PAUSEAT", Takes.Number(0), "opens the pause menu after this many seconds, for 20 seconds", Bot),
        Stray = New("STRAY", Takes.Flag, "puts a thrall outside the palisade in each wave", Bot),
        ShadowProbe = Seen(
            "SHADOWPROBE", Takes.Flag, "puts a cube in the air beside the hero, draws hard shadows, and logs the tallest things that cast one", Bot),
        NoAmbient = New("NOAMBIENT", Takes.Flag, "without light from the sky", Bot),

        // Settings of single modes.
        GalleryIds = New("GALLERY_IDS", Takes.Words("BOON,...", static () => BoonIds), "boons whose cards are photographed as well", CardGallery),
        Regalia = New("REGALIA", Takes.Word(Enum.GetNames<GiantRegalia.Kind>()), "what filmed giants wear", AnimStrip, FxShots),
        SeskaTakes = New("SESKATAKES", Takes.Words([.. BossTakes.SwordNames]), "films only these blows, with FXSHOTS=seska", FxShots),
        PerfFrames = New("PERFFRAMES", Takes.Whole(1), "number of frames that are measured; usually 600", Perf),
        BossVideo = Seen("BOSSVIDEO", Takes.Flag, "films the fight of BOSSFIGHT, in 30 JPEGs a second", BossFight),
        BandProbe = Seen("BANDPROBE", Takes.Flag, "photographs the moor with other shadow settings as well", EnvShots),
        LookUp = New("LOOKUP", Takes.Number(-90), "how many degrees the view \"lookup\" looks up; usually 17", EnvShots),
        PassageTime = New("PASSAGETIME", Takes.Flag, "measures the frames of the walk instead of photographing it", PassageStrip),
        StressWave = Like(Knobs.StressWave),
        StressThralls = Like(Knobs.StressThralls),
        StressKin = Like(Knobs.StressKin),
        StressKill = Like(Knobs.StressKill),
        StressCut = Like(Knobs.StressCut),
        StressRealTime = New("STRESSREALTIME", Takes.Flag, Knobs.StressRealTime.Help, Stress),

        // The strategy game, and what needs no run.
        Battle = New("BATTLE", Takes.Text("STEP;..."), "plays a battle by steps, after ./play varrow NAME"),
        BattleSize = New("SIZE", Size, "the size of the battle's pictures", Battle),
        LandShots = Seen("LANDSHOTS", Takes.Text("MAP:X,Z[,HEIGHT...] ..."), "photographs the lands of battles"),
        LandSize = New("LANDSIZE", Size, "the size of the lands' pictures", LandShots),
        LandGrid = New("LANDGRID", Takes.Flag, "also prints where fighters can walk", LandShots),
        Online = Seen("ONLINE", Takes.Word("1", "varrow", "roguelike"), "photographs every panel that needs the online service");

    public static IReadOnlyList<Switch> All { get; } =
        [.. all, GameSwitches.Abrek, GameSwitches.NoMeadow, GameSwitches.PlayerId, GameSwitches.Port];

    private static IEnumerable<string> BoonIds => BoonCatalog.All.Select(static boon => boon.Id);

    private static Switch New(string name, Takes takes, string help, params Switch[] readers) => Add(new(name, takes, help, readers));

    /// <summary>Adds a switch that needs pictures.</summary>
    private static Switch Seen(string name, Takes takes, string help, params Switch[] readers) =>
        Add(new(name, takes, help, readers) { NeedsPicture = true });

    /// <summary>Adds a switch with the name, values and help of a knob.</summary>
    private static Switch Like(Knob knob) => New(knob.Name.ToUpperInvariant(), knob.AllowedValues, knob.Help, Stress);

    private static Switch Add(Switch one)
    {
        all.Add(one);
        return one;
    }
}
