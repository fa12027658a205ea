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

    private static readonly Takes Size = Takes.Form("WIDTHxHEIGHT", static text =>
        text.Split('x') is [var wide, var high] && int.TryParse(wide, out _) && int.TryParse(high, out _) ? null : "this is no size.");

    private static readonly Takes Arenas = Takes.Words([.. ArenaTexts.All.Select(static map => map.Name)]);

    public static readonly Switch
        Bot = new("", Takes.Text("anything"), "the game plays itself"),

        // Modes: one of them takes the place of a run that the bot plays.
        HomeTour = Seen("HOMETOUR", Takes.Flag, "goes home, looks at everything there and buys some of it"),
        Stress = New("STRESS", Takes.Number(1), "where the time goes in a full arena, over so many seconds"),
        Perf = Seen("PERF", Takes.Flag, "what a picture costs; knobs such as far=off cut it"),
        Audit = New("AUDIT", Takes.Whole(1), "how rare boons are in so many hoards, and whether each can come"),
        Match = New("PVP", Takes.Word("host", "client"), "a match of heroes: one game hosts, up to three join; all in real time"),
        CardGallery = Seen("CARDGALLERY", Takes.Flag, "cards of every rarity"),
        AnimStrip = New("ANIMSTRIP", Takes.Words(["1", "all", .. AnimationStrips.Words]), "films what bodies do, with measures"),
        AnimVideo = Seen("ANIMVIDEO", Takes.Flag, "films them as the player sees them: 60 JPEGs a second, for any program that joins them"),
        Landed = New("LANDED", Takes.Word("stage", LandedProbe.Live), "whether feet stand on the ground; live: while the bot plays"),
        BossFight = New("BOSSFIGHT", Takes.Form("BOSS[,SECONDS[,duel | script]]", Roguelike.BossFight.Complaint), "one boss against the bot"),
        LeapEscape = New("LEAPESCAPE", Takes.Flag, "whether a roll and a leap get the hero out of a crowd"),
        LockMove = New("LOCKMOVE", Takes.Flag, "whether the hero walks where the stick points"),
        EnvShots = Seen("ENVSHOTS", Takes.Words(["1", .. EnvironmentShots.Words]), "photographs places"),
        FxShots = New("FXSHOTS", Takes.Word(["1", .. EffectTakes.Words]), "films the effects of a fight"),
        StartFrames = Seen("STARTFRAMES", Takes.Flag, "photographs the first seconds of a run"),
        Interact = New("INTERACT", Takes.Flag, "films how trees, barrels, fences, fires and birds answer the hero"),
        CamSweep = Seen("CAMSWEEP", Takes.Flag, "how much of the picture particles cover around campfires and in dust"),
        ChestShots = Seen("CHESTSHOTS", Takes.Flag, "photographs the hoard through its life"),
        PropShots = Seen("PROPSHOTS", Takes.Flag, "photographs every kind of prop, and tells what it costs"),
        TreeAudit = New("TREEAUDIT", Takes.Flag, "whether trees stop anyone who runs into them, and leave the paths clear"),
        PassageTour = Seen("PASSAGETOUR", Takes.Flag, "photographs the way from one arena to the next"),
        MapShots = Seen("MAPSHOTS", Arenas, "photographs arenas from above"),
        PassageStrip = New("PASSAGESTRIP", Takes.Flag, "a walk from one arena to the next, photographed step by step"),

        // Settings of a run.
        Waves = New("WAVES", Takes.Whole(0), "cleared waves that end it; 3", Bot),
        Seed = New("SEED", Takes.Whole(), "the same seed plays the same run"),
        Timeout = New("TIMEOUT", Takes.Number(1), "seconds after which it ends; 3600 for a mode, WAVES, MENUGATE and UITOUR, else 150"),
        TimeScale = New("TIMESCALE", Takes.Number(.01f), "how fast time runs"),
        FixedStep = New("FIXEDSTEP", Takes.Flag, "0: frames last as long as they really take"),
        Out = New("OUT", Takes.Form("FOLDER", Folder), "where the report and the pictures go"),
        Soak = New("SOAK", Takes.Whole(), "disturbs the bot at random as players do, from this seed, and checks everything once a second"),
        TreeFingerprint = New("TREE_FP", Takes.Text("TEXT"), "noted in the report beside the seed"),
        Language = New("LANG", Takes.Word([.. UiLanguages.All.Select(static language => language.Code())]), "the language of the run"),
        LanguageCycle = Seen("LANGCYCLE", Takes.Whole(1), "switches through this many languages on the title"),
        Meta = New("META", Takes.Form("none | mid | strong | RECORD", Roguelike.HomeTour.Complaint), "the village from which the hero comes"),
        MetaReset = New("META_RESET", Takes.Flag, "forgets the village of earlier unattended runs"),
        Grant = New("GRANT", Takes.Words(TestGrants.Words), "what the hero is given, or what else turns up"),
        MightyHealth = New("MIGHTYHP", Takes.Number(1), "a mighty hero's health; 400", Grant),
        Boons = New("BOONS", Takes.Words("BOON,... | all", static () => [.. BoonIds, "all"]), "the boons that the hero starts with", Bot, BossFight),
        Map = New("MAP", Arenas, "the arena of every plain wave", Bot, PassageStrip),
        Affix = New("AFFIX", Takes.Word(Enum.GetNames<UlmarAffix>()), "every giant's kind", Bot),
        Thrall = New(
            "THRALL", Takes.Word([.. FoeKind.All.Where(static kind => kind.Worn > 0).Select(static kind => kind.Name)]), "every thrall's kind", Bot),
        EnemyMix = New("ENEMYMIX", Takes.Word("old"), "foes as they once were", Bot),
        Tune = New("TUNE", Takes.Form("LEVER=NUMBER;...", WrongLever), "changes numbers of the balance"),
        Trial = New("TRIAL", Takes.Form("BOSS[,BOONS[,VILLAGE]]", TrialScenario.Complaint), "a boss trial, opened as a player would"),

        // Runs and matches that several games on one machine share.
        Party = New("MODE", Takes.Word("host", "client"), "shares a run: one game hosts, others join; both in real time"),
        HostChests = New("HOSTCHESTS", Takes.Flag, "the host's bot goes for hoards as well", Party),
        CoopAgain = New("COOPAGAIN", Takes.Word("restart", "reload", "home"), "how a second session follows the first", Party, Match),
        Falls = New("KILL", Takes.Form("host | client@SECONDS,...", PartyRun.WrongFall), "who falls, and how long after somebody has joined", Party),
        Handicap = New("HANDICAP", Takes.Word("frail"), "the host has 30 health once somebody has joined", Party),
        PartyGrant = New("PARTYGRANT", Takes.Flag, "whoever joins gets GRANT=mighty and BOONS as well", Party),
        Spectate = Seen("SPECTATE", Takes.Flag, "whoever has fallen watches the next of the party", Party),
        PvpLoadout = New("PVPLOADOUT", Takes.Form("BOON:COUNT+...", PartyLoadout.Complaint), "what the hero brings to the match", Match),
        PvpCheck = New("PVPCHECK", Takes.Flag, "whether the budget holds and all tells on a rival; for both games, before they fight", Match),

        // How the bot plays.
        Profile = New("PROFILE", Takes.Word("skilled", "spammer", "facetank"), "how it plays", Bot, Match),
        Route = New("ROUTE", Takes.Words(Enum.GetNames<RouteNode>()), "where it likes to go", Bot),
        Stop = New("STOP", Takes.Word(Enum.GetNames<RouteOffer>()), "what it takes at a rest stop", Bot),
        PickActive = New("PICK_ACTIVE", Takes.Flag, "it picks abilities before all other cards", Bot),
        IgnoreChest = New("IGNORECHEST", Takes.Flag, "it leaves the hoard alone", Bot),
        NoRescue = New("NORESCUE", Takes.Flag, "it leaves fallen friends alone", Bot),

        // Tests and pictures while the bot plays.
        Shoot = Seen("SHOOT", Takes.Text("WORDS[+FRAMES],..."), "a picture when the log says these words", Bot),
        TrueCapture = Seen("TRUECAPTURE", Takes.Flag, "names pictures for what the player saw"),
        Screen = Seen("SCREEN", Takes.Form("WIDTHxHEIGHT[@DPI]", static text => Size.Complaint(text.Split('@')[0])), "the screen of another device"),
        UiTour = Seen("UITOUR", Takes.Flag, "photographs the interface of a fight", Bot),
        TouchDrive = Seen("TOUCHDRIVE", Takes.Flag, "two thumbs play instead of the bot; needs ROGUELIKE_TOUCH=1", Bot),
        MenuGate = Seen("MENUGATE", Takes.Flag, "whether the key that picks a card does nothing else", Bot),
        BladeShots = Seen("BLADESHOTS", Takes.Flag, "photographs the hero's blade; a guest photographs the host's", Bot),
        PauseAt = New("PAUSEAT", Takes.Number(0), "opens the pause menu then, for 20 seconds", Bot),
        Stray = New("STRAY", Takes.Flag, "puts a thrall outside the palisade in each wave", Bot),
        ShadowProbe = Seen("SHADOWPROBE", Takes.Flag, "a cube in the air beside the hero, plain hard shadows, and what throws the largest", Bot),
        NoAmbient = New("NOAMBIENT", Takes.Flag, "without light from the sky", Bot),

        // Settings of single modes.
        GalleryIds = New("GALLERY_IDS", Takes.Words("BOON,...", static () => BoonIds), "further cards", CardGallery),
        Regalia = New("REGALIA", Takes.Word(Enum.GetNames<GiantRegalia.Kind>()), "what filmed giants wear", AnimStrip, FxShots),
        SeskaTakes = New("SESKATAKES", Takes.Words([.. BossTakes.SwordNames]), "only these blows, with FXSHOTS=seska", FxShots),
        PerfFrames = New("PERFFRAMES", Takes.Whole(1), "over how many frames; 600", Perf),
        BossVideo = Seen("BOSSVIDEO", Takes.Flag, "films that fight, in 30 JPEGs a second", BossFight),
        BandProbe = Seen("BANDPROBE", Takes.Flag, "the moor under other shadows as well", EnvShots),
        LookUp = New("LOOKUP", Takes.Number(-90), "how many degrees the view \"lookup\" looks up; 17", EnvShots),
        PassageTime = New("PASSAGETIME", Takes.Flag, "times the frames of that walk instead", PassageStrip),
        StressWave = Like(Knobs.StressWave),
        StressThralls = Like(Knobs.StressThralls),
        StressKin = Like(Knobs.StressKin),
        StressKill = Like(Knobs.StressKill),
        StressCut = Like(Knobs.StressCut),
        StressRealTime = New("STRESSREALTIME", Takes.Flag, Knobs.StressRealTime.Help, Stress),

        // The strategy game, and what needs no run.
        Battle = New("BATTLE", Takes.Text("STEP;..."), "plays a battle by steps, after ./play varrow NAME"),
        BattleSize = New("SIZE", Size, "the size of its pictures", Battle),
        LandShots = Seen("LANDSHOTS", Takes.Text("MAP:X,Z[,HEIGHT...] ..."), "photographs the lands of battles"),
        LandSize = New("LANDSIZE", Size, "the size of these pictures", LandShots),
        LandGrid = New("LANDGRID", Takes.Flag, "draws where one can walk there", LandShots),
        Online = Seen("ONLINE", Takes.Word("1", "varrow", "roguelike"), "photographs all that needs the online service");

    public static IReadOnlyList<Switch> All { get; } =
        [.. all, GameSwitches.Abrek, GameSwitches.NoMeadow, GameSwitches.PlayerId, GameSwitches.Port];

    private static IEnumerable<string> BoonIds => BoonCatalog.All.Select(static boon => boon.Id);

    private static Switch New(string name, Takes takes, string help, params Switch[] readers) => Add(new(name, takes, help, readers));

    /// <summary>Adds a switch that needs pictures.</summary>
    private static Switch Seen(string name, Takes takes, string help, params Switch[] readers) =>
        Add(new(name, takes, help, readers) { NeedsPicture = true });

    /// <summary>Adds a switch with the name, values and help of a knob.</summary>
    private static Switch Like(Knob knob) => New(knob.Name.ToUpperInvariant(), knob.Takes, knob.Help, Stress);

    private static Switch Add(Switch one)
    {
        all.Add(one);
        return one;
    }
}
