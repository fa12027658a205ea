namespace Roguelike.Feel;

public sealed partial class JuiceKit
{
    /// <summary>Metres beyond which only the steps of heroes and giants are heard.</summary>
    private const float StepRange = 15;

    private static readonly string[] StepSlots = [.. Enum.GetValues<GroundSurface.Surface>().Select(static surface => surface switch
    {
        GroundSurface.Surface.Grass => "grassSteps",
        GroundSurface.Surface.Dirt => "dirtSteps",
        GroundSurface.Surface.Stone => "stoneSteps",
        GroundSurface.Surface.Wood => "woodSteps",
        GroundSurface.Surface.Water => "mudSteps",
    })];

    private static readonly string[] StepEvents =
    [
        .. from kind in Enum.GetValues<Footfalls.Kind>()
           from surface in Enum.GetValues<GroundSurface.Surface>()
           select $"step-{kind}-{surface}".ToLowerInvariant(),
    ];

    private static readonly SoundLayer[]
        Slam =
        [
            new("slam", "slamClips", Volume: .8f, Pitch: .6f, Jitter: .1f, PriWorld),
            new("slam-sub", "slamSubClip", .7f, 1, .08f, PriWorld),
        ],
        HeavyThrow = [new("throw", "throwClips", .8f, .55f, .08f, PriWorld), new("throw-air", "swishDeep", .7f, .5f, .06f, PriWorld)],
        Crumble =
        [
            new("crumble", "rockFallClips", .85f, .9f, .08f, PriWorld),
            new("crumble-break", "rockBreakClips", .6f, .85f, .08f, PriWorld),
        ],
        Volley = [new("war-drum-volley", "warDrumClip", .5f, 1.15f, 0, PriWorld), new("volley-whistle", "volleyClip", .4f, 1, 0, PriWorld)],
        Chest = [new("chest-latch", "latchClip", .7f, 1, 0, PriWorld), new("chest-creak", "creakClip", .6f, .9f, 0, PriWorld)],
        BoonPick =
        [
            new("boon-coins", "coinsClip", .6f, 1, 0, PriWorld), new("boon-chime", "boonPickClip", .5f, 1, 0, PriWorld),
            new("boon-confirm", "uiConfirmClip", .45f, 1, 0, PriWorld),
        ];

    /// <param name="seed">Number that gives each walker steps of his own.</param>
    /// <param name="size">Scale of a giant: the larger, the deeper and louder his steps.</param>
    public static void PlayStep(Vector3 position, GroundSurface.Surface surface, Footfalls.Kind kind, int seed, float size)
    {
        if (Instance == null) return;
        var evt = StepEvents[(int)kind * StepSlots.Length + (int)surface];
        if (kind == Footfalls.Kind.Giant)
        {
            var pitch = Math.Clamp(1.6f / size, .5f, 1);
            Play(
                position,
                new(evt, "stompClip", Math.Clamp(.3f * size, 0, 1), pitch, .06f, PriWorld, .12f),
                new("step-giant-sub", "giantStepClip", Math.Clamp(.18f * size, 0, 1), pitch, .06f, PriWorld, .12f));
            return;
        }
        var isHero = kind == Footfalls.Kind.Hero;
        var ear = AudioListener.Current;
        if (!isHero && ear != null && Vector3.DistanceSquared(ear.Transform.Position, position) > StepRange * StepRange) return;
        var loudness = kind switch { Footfalls.Kind.Hero => .7f, Footfalls.Kind.Kinsman => .5f, _ => .4f };
        Play(position, new SoundLayer(
            evt, StepSlots[(int)surface], (surface == GroundSurface.Surface.Grass ? .55f : .32f) * loudness,
            (kind == Footfalls.Kind.Thrall ? 1.15f : 1) * (.94f + .12f * Hash01(seed)), .08f, isHero ? PriHero : PriCrowd,
            isHero ? .08f : .07f));
    }

    public static void PlaySlam(Vector3 position)
    {
        Duck(.5f);
        Play(position, Slam);
    }

    /// <param name="light">Whether it is a dagger or a sling stone, not a boulder.</param>
    public static void PlayThrow(Vector3 position, bool light)
    {
        if (light) Play(position, new SoundLayer("throw-light", "lightThrowClips", .5f, 1.1f, .08f, PriCrowd));
        else Play(position, HeavyThrow);
    }

    public static void PlayStoneHit(Vector3 position) =>
        Play(position, new SoundLayer("stone-hit", "rockHitClip", .6f, 1, .12f, PriCrowd, .05f));

    public static void PlayCrumble(Vector3 position) => Play(position, Crumble);

    public static void PlayShatter(Vector3 position) =>
        Play(position, new SoundLayer("shatter", "clayBreakClips", .7f, .8f, .08f, PriCrowd));

    public static void PlayFireBurst(Vector3 position) =>
        Play(position, new SoundLayer("fire-burst", "fireBurstClips", .7f, 1, .08f, PriWorld, .08f));

    public static void PlayWoodBreak(Vector3 position, float pitch) =>
        Play(position, new SoundLayer("wood-break", "woodBreakClips", .75f, pitch, .08f, PriCrowd));

    public static void PlayWoodThud(Vector3 position, float pitch) =>
        Play(position, new SoundLayer("wood", "thudClips", .75f, pitch, .08f, PriCrowd));

    public static void PlayWaveClear() => PlayUnplaced(new SoundLayer("wave-clear", "waveClearClip", .85f, 1, 0, PriHero));

    public static void PlayHorn()
    {
        Duck(1);
        PlayUnplaced(new SoundLayer("horn", "hornClip", .55f, 1, 0, PriWorld));
    }

    public static void PlayDrums() => PlayUnplaced(new SoundLayer("drums", "drumsClip", .35f, 1, 0, PriWorld));

    /// <param name="volley">Whether the drum calls for a volley, not for a charge.</param>
    public static void PlayWarDrum(bool volley)
    {
        if (volley) PlayUnplaced(Volley);
        else PlayUnplaced(new SoundLayer("war-drum-charge", "warDrumClip", .5f, .95f, 0, PriWorld));
    }

    public static void PlayChest() => PlayUnplaced(Chest);

    public static void PlayBoonPick() => PlayUnplaced(BoonPick);

    public static void PlayUiTap() => PlayUnplaced(new SoundLayer("ui-tap", "uiClickClips", .5f, 1, .04f, PriHero));
}
