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

    private static readonly SettingValues Size = SettingValues.Checked("WIDTHxHEIGHT", static text =>
        text.Split('x') is [var wide, var high] && int.TryParse(wide, out _) && int.TryParse(high, out _)
            ? null
            : "this isn't a size such as 1280x720.");

    private static readonly SettingValues Arenas = SettingValues.Words([.. ArenaTexts.All.Select(static map => map.Name)]);

    public static readonly Switch
        Bot = new("", SettingValues.Text("anything"), "the game plays itself"),

        // Modes: one of them takes the place of a run that the bot plays.
        HomeTour = Seen("HOMETOUR", SettingValues.Flag, "goes home, looks at everything there and buys some of it"),
        Stress = New("STRESS", SettingValues.Number(1), "measures what takes the time in a full arena, for this many seconds"),
        Perf = Seen("PERF", SettingValues.Text("anything"), "measures how long a frame takes; knobs such as far=off leave parts of it out"),
        Audit = New("AUDIT", SettingValues.Whole(1), "counts how often each rarity is offered in this many hoards, and finds boons that never are"),
        Match = New("PVP", SettingValues.Word("host", "client"), "a match of heroes: one game hosts, up to three join; all in real time"),
        CardGallery = Seen("CARDGALLERY", SettingValues.Flag, "photographs cards of every rarity"),
        AnimStrip = New(
            "ANIMSTRIP", SettingValues.Words(["1", "all", .. AnimationStrips.Words]), "films the movements of heroes and foes, and measures them"),
        AnimVideo = Seen(
            "ANIMVIDEO", SettingValues.Text("anything"),
            "films heroes and foes as the player sees them move: 60 JPEGs a second, to join to a video"),
        Landed = New("LANDED", SettingValues.Word("stage", LandedProbe.Live), "measures how high feet stand; live: while the bot plays"),
        BossFight = New(
            "BOSSFIGHT", SettingValues.Checked("BOSS[,SECONDS[,duel | script]]", Roguelike.BossFight.FindError), "lets the bot fight one boss"),
        LeapEscape = New("LEAPESCAPE", SettingValues.Flag, "checks that a roll and a leap get the hero out of a crowd"),
        LockMove = New("LOCKMOVE", SettingValues.Flag, "checks that the hero walks where the stick points"),
        EnvShots = Seen("ENVSHOTS", SettingValues.Flag, "photographs the landscapes of the valley"),
        FxShots = New("FXSHOTS", SettingValues.Word(["1", .. EffectTakes.Words]), "films the effects of a fight"),
        StartFrames = Seen("STARTFRAMES", SettingValues.Flag, "photographs the first seconds of a run"),
        Interact = New("INTERACT", SettingValues.Flag, "films how trees, barrels, fences, fires and birds answer the hero"),
        CamSweep = Seen("CAMSWEEP", SettingValues.Flag, "measures how much of the picture particles cover around campfires and in dust"),
        ChestShots = Seen("CHESTSHOTS", SettingValues.Flag, "photographs the hoard through its life"),
        PropShots = Seen("PROPSHOTS", SettingValues.Flag, "photographs every kind of prop, and tells what it costs"),
        TreeAudit = New("TREEAUDIT", SettingValues.Flag, "finds trees that don't stop a hero who runs into them, or stand in his way"),
        PassageTour = Seen("PASSAGETOUR", SettingValues.Flag, "photographs the way from one arena to the next"),
        MapShots = Seen("MAPSHOTS", Arenas, "photographs arenas from above"),
        PassageStrip = New("PASSAGESTRIP", SettingValues.Flag, "photographs a walk from one arena to the next step by step"),

        // Settings of a run.
        Waves = New("WAVES", SettingValues.Whole(0), "number of cleared waves after which the run ends; usually 3", Bot),
        Seed = New("SEED", SettingValues.Whole(), "the same seed plays the same run"),
        Timeout = New(
            "TIMEOUT", SettingValues.Number(1),
            "seconds after which the run ends; usually 150, but 3600 for a mode, and if tools/harness gets WAVES, MENUGATE or UITOUR"),
        TimeScale = New("TIMESCALE", SettingValues.Number(.01f), "how fast time runs"),
        FixedStep = New("FIXEDSTEP", SettingValues.Flag, "0: frames last as long as they really take"),
        Out = New("OUT", SettingValues.Checked("FOLDER", Folder), "where the report and the pictures go"),
        Soak = Seen("SOAK", SettingValues.Whole(), "disturbs the bot at random as players do, from this seed, and checks everything once a second"),
        TreeFingerprint = New("TREE_FP", SettingValues.Text("TEXT"), "a text that is written into the report beside the seed"),
        Language = New("LANG", SettingValues.Word([.. UiLanguages.All.Select(static language => language.Code())]), "the language of the run"),
        LanguageCycle = Seen("LANGCYCLE", SettingValues.Whole(1), "switches through this many languages on the title"),
        Meta = New(
            "META", SettingValues.Checked("none | mid | strong | RECORD", Roguelike.HomeTour.FindError), "the village from which the hero comes"),
        MetaReset = New("META_RESET", SettingValues.Flag, "forgets the village of earlier unattended runs"),
        Grant = New("GRANT", SettingValues.Words(TestGrants.Words), "what the hero is given, or what else turns up"),
        MightyHealth = New("MIGHTYHP", SettingValues.Number(1), "a mighty hero's health; usually 400", Grant),
        Boons = New(
            "BOONS", SettingValues.Words("BOON,... | all", static () => [.. BoonIds, "all"]), "the boons that the hero starts with", Bot, BossFight),
        Map = New("MAP", Arenas, "the arena of every plain wave", Bot, PassageStrip),
        Affix = New("AFFIX", SettingValues.Word(Enum.GetNames<UlmarAffix>()), "every giant's kind", Bot),
        Thrall = New(
            "THRALL", SettingValues.Word([.. FoeKind.All.Where(static kind => kind.Worn > 0).Select(static kind => kind.Name)]),
            "every thrall's kind", Bot),
        EnemyMix = New("ENEMYMIX", SettingValues.Word("old"), "the foes of an older version", Bot),
        Tune = New("TUNE", SettingValues.Checked("LEVER=NUMBER;...", WrongLever), "changes numbers of the balance"),
        Trial = New("TRIAL", SettingValues.Checked("BOSS[,BOONS[,VILLAGE]]", TrialScenario.FindError), "a boss trial, opened as a player would"),

        // Runs and matches that several games on one machine share.
        Party = New("MODE", SettingValues.Word("host", "client"), "shares a run: one game hosts, others join; both in real time"),
        BadLine = New(
            "BADLINE", SettingValues.Checked("PERCENT[,MS[,JITTER[,STOP]]]", GuestLine.FindError),
            "a guest's bad line: percent lost, milliseconds there and back and at most added to them, seconds of standstill now and then",
            Party, Match),
        HostChests = New("HOSTCHESTS", SettingValues.Flag, "the host's bot goes for hoards as well", Party),
        CoopAgain = New("COOPAGAIN", SettingValues.Word("restart", "reload", "home"), "how a second session follows the first", Party),
        Falls = New(
            "KILL", SettingValues.Checked("host | client@SECONDS,...", PartyRun.FindFallError),
            "whose hero falls, SECONDS after a guest has joined", Party),
        Handicap = New("HANDICAP", SettingValues.Word("frail"), "the host's hero has 30 health once a guest has joined", Party),
        PartyGrant = New("PARTYGRANT", SettingValues.Flag, "guests get GRANT=mighty and BOONS as well", Party),
        Spectate = Seen("SPECTATE", SettingValues.Flag, "a player whose hero has fallen watches another hero", Party),
        PvpLoadout = New(
            "PVPLOADOUT", SettingValues.Checked("none | BOON:COUNT+...", PartyLoadout.FindError), "what the hero brings to the match", Match),
        PvpCheck = New("PVPCHECK", SettingValues.Flag, "tests the boons' budget before the match", Match),

        // How the bot plays.
        Profile = New("PROFILE", SettingValues.Word("skilled", "spammer", "facetank"), "how the bot plays", Bot, Match),
        Route = New("ROUTE", SettingValues.Words(Enum.GetNames<RouteNode>()), "the places on the map that the bot prefers", Bot),
        Stop = New("STOP", SettingValues.Word(Enum.GetNames<RouteOffer>()), "what the bot takes at a rest stop", Bot),
        PickActive = New("PICK_ACTIVE", SettingValues.Flag, "the bot picks abilities before all other cards", Bot),
        IgnoreChest = New("IGNORECHEST", SettingValues.Flag, "the bot leaves hoards alone", Bot),
        NoRescue = New("NORESCUE", SettingValues.Flag, "the bot doesn't help up fallen friends", Bot),

        // Tests and pictures while the bot plays.
        Shoot = Seen("SHOOT", SettingValues.Text("WORDS[+FRAMES],..."), "takes a picture when the log says these words", Bot),
        TrueCapture = Seen("TRUECAPTURE", SettingValues.Flag, "saves pictures as large as the screen, in files that begin with \"true\""),
        ShotNative = Seen("SHOTNATIVE", SettingValues.Flag, "saves pictures as large as the screen, and not 1280 pixels wide"),
        Screen = Seen(
            "SCREEN", SettingValues.Checked("WIDTHxHEIGHT[@DPI]", static text => Size.FindError(text.Split('@')[0])), "the screen of another device"),
        UiTour = Seen("UITOUR", SettingValues.Flag, "photographs the interface of a fight", Bot),
        TouchDrive = Seen("TOUCHDRIVE", SettingValues.Flag, "two thumbs play instead of the bot; needs ROGUELIKE_TOUCH=1", Bot),
        MenuGate = Seen("MENUGATE", SettingValues.Flag, "checks that the key that picks a card does nothing else", Bot),
        RewardShot = Seen("REWARDSHOT", SettingValues.Flag, "photographs the cards of a hoard before the bot picks one", Bot),
        BladeShots = Seen("BLADESHOTS", SettingValues.Flag, "photographs the hero's blade; a guest photographs the host's", Bot),
        PauseAt = New("PAUSEAT", SettingValues.Number(0), "opens the pause menu after this many seconds, for 20 seconds", Bot),
        Stray = New("STRAY", SettingValues.Flag, "puts a thrall outside the palisade in each wave", Bot),
        ShadowProbe = Seen(
            "SHADOWPROBE", SettingValues.Flag,
            "puts a cube in the air beside the hero, draws hard shadows, and logs the tallest things that cast one", Bot),
        NoAmbient = New("NOAMBIENT", SettingValues.Flag, "without light from the sky", Bot),

        // Settings of single modes.
        GalleryIds = New(
            "GALLERY_IDS", SettingValues.Words("BOON,...", static () => BoonIds), "boons whose cards are photographed as well", CardGallery),
        Regalia = New("REGALIA", SettingValues.Word(Enum.GetNames<GiantRegalia.Kind>()), "what filmed giants wear", AnimStrip, FxShots),
        SeskaTakes = New("SESKATAKES", SettingValues.Words([.. BossTakes.SwordNames]), "films only these blows, with FXSHOTS=seska", FxShots),
        BossVideo = Seen("BOSSVIDEO", SettingValues.Flag, "films the fight of BOSSFIGHT=pkharmat, in 30 JPEGs a second", BossFight),
        BandProbe = Seen("BANDPROBE", SettingValues.Flag, "photographs the moor with other shadow settings as well", EnvShots),
        LookUp = New("LOOKUP", SettingValues.Number(-90), "how many degrees the view \"lookup\" looks up; usually 17", EnvShots),
        PassageTime = New("PASSAGETIME", SettingValues.Flag, "measures the frames of the walk instead of photographing it", PassageStrip),
        StressWave = FromKnob(DeveloperSettings.StressWave),
        StressThralls = FromKnob(DeveloperSettings.StressThralls),
        StressKin = FromKnob(DeveloperSettings.StressKin),
        StressKill = FromKnob(DeveloperSettings.StressKill),
        StressCut = FromKnob(DeveloperSettings.StressCut),
        StressRealTime = New("STRESSREALTIME", SettingValues.Flag, DeveloperSettings.StressRealTime.Help, Stress),

        // The strategy game, and what needs no run.
        Battle = New("BATTLE", SettingValues.Text("STEP;..."), "plays a battle by steps, after ./play varrow NAME"),
        BattleSize = New("SIZE", Size, "the size of the battle's pictures", Battle),
        LandShots = Seen("LANDSHOTS", SettingValues.Text("MAP:X,Z[,HEIGHT...] ..."), "photographs the lands of battles"),
        LandSize = New("LANDSIZE", Size, "the size of the lands' pictures", LandShots),
        LandGrid = New("LANDGRID", SettingValues.Flag, "also prints where fighters can walk", LandShots),
        Online = Seen("ONLINE", SettingValues.Word("1", "varrow", "roguelike"), "photographs every panel that needs the online service");

    public static IReadOnlyList<Switch> All { get; } =
        [.. all, GameSwitches.Abrek, GameSwitches.NoMeadow, GameSwitches.PlayerId, GameSwitches.Port];

    private static IEnumerable<string> BoonIds => BoonCatalog.All.Select(static boon => boon.Id);

    private static Switch New(string name, SettingValues takes, string help, params Switch[] readers) => Add(new(name, takes, help, readers));

    /// <summary>Adds a switch that needs pictures.</summary>
    private static Switch Seen(string name, SettingValues takes, string help, params Switch[] readers) =>
        Add(new(name, takes, help, readers) { NeedsPicture = true });

    /// <summary>Adds a switch with the name, values and help of a knob.</summary>
    private static Switch FromKnob(DeveloperSetting knob) => New(knob.Name.ToUpperInvariant(), knob.AllowedValues, knob.Help, Stress);

    private static Switch Add(Switch one)
    {
        all.Add(one);
        return one;
    }
}
