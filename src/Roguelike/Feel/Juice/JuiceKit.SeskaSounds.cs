namespace Roguelike.Feel;

/// <summary>Seska's sounds. She wears mail, so all her movements ring and rustle.</summary>
public sealed partial class JuiceKit
{
    /// <summary>Seconds into the landing's clip at which Seska strikes the ground.</summary>
    private const float SeskaLandPeak = 1.12f;

    private const int SeskaSeed = 7;

    private static readonly float[] SeskaSweepPitch = [1, 1.12f, .92f, 1.25f];

    private static readonly SoundLayer[]
        SeskaStep =
        [
            new("seska-step", "seskaStepClip", Volume: .7f, Pitch: 1, Jitter: .05f, PriWorld, Interval: .12f),
            new("seska-step-stomp", "stompClip", .4f, .5f, .04f, PriWorld, .12f),
            new("seska-step-sub", "giantStepClip", .25f, .8f, .04f, PriWorld, .12f),
        ],
        SeskaLeap =
        [
            new("seska-leap", "seskaLeapClip", .8f, 1, .04f, PriWorld, .3f),
            new("seska-leap-mail", "seskaRustleClip", .25f, .85f, .05f, PriWorld, .3f),
            new("seska-leap-air", "swishDeep", .4f, .45f, .02f, PriWorld, .3f),
        ],
        SeskaLand =
        [
            new("seska-land-boom", "slamClips", .25f, .5f, .05f, PriWorld, .3f),
            new("seska-land-sub", "slamSubClip", .45f, .8f, .04f, PriWorld, .3f),
            new("seska-land-rocks", "rockFallClips", .5f, .6f, .05f, PriWorld, .3f),
            new("seska-land-crack", "rockBreakClips", .35f, .6f, .05f, PriWorld, .3f),
        ],
        SeskaSpin =
        [
            new("seska-spin", "whirlwindClip", .8f, .85f, .02f, PriWorld, .3f),
            new("seska-spin-blade", "seskaSweepClip", .8f, .7f, .02f, PriWorld, .3f),
        ],
        SeskaDeath =
        [
            new("seska-death", "seskaCollapseClip", 1, 1, .03f, PriWorld, .5f),
            new("seska-death-stomp", "stompClip", .45f, .45f, .03f, PriWorld, .5f),
        ],
        SeskaClatter =
        [
            new("seska-clatter", "seskaClatterClip", .85f, 1, .04f, PriWorld, .5f),
            new("seska-clatter-thud", "thudClips", .3f, .6f, .04f, PriWorld, .5f),
        ],
        SeskaKnee =
        [
            new("seska-hit-knee", "seskaHitClothClip", .85f, 1, .06f, PriHit, .05f),
            new("seska-hit-knee-thud", "thudClips", .3f, .5f, .04f, PriHit, .05f),
        ],
        SeskaMail =
        [
            new("seska-hit-metal", "seskaHitMetalClip", .85f, 1, .06f, PriHit, .05f),
            new("seska-hit-metal-crit", "sabreCrit", .3f, .5f, .04f, PriHit, .05f),
        ],
        SeskaSweeps =
        [
            .. SeskaSweepPitch.Select(static (pitch, i) =>
                new SoundLayer($"seska-sweep{i}", "seskaSweepClip", .9f, pitch, .015f, PriWorld)),
        ],
        SeskaSweepAirs =
        [
            .. SeskaSweepPitch.Select(static (pitch, i) =>
                new SoundLayer($"seska-sweep{i}-air", "swishDeep", .5f, pitch / 2, .015f, PriWorld)),
        ];

    public static void PlaySeskaStep(Vector3 position) => Play(position, SeskaStep);

    public static void PlaySeskaRustle(Vector3 position) =>
        Play(position, new SoundLayer("seska-rustle", "seskaRustleClip", .4f, 1, .08f, PriWorld, .25f));

    public static void PlaySeskaLeap(Vector3 position) => Play(position, SeskaLeap);

    /// <summary>Plays Seska's landing. The clip begins with her fall, so it is played from the moment she strikes the ground.</summary>
    public static void PlaySeskaLand(Vector3 position)
    {
        var voice = Play(position, new SoundLayer("seska-land", "seskaLandClip", .85f, 1, .04f, PriWorld, .3f));
        if (voice != null && voice.Clip!.Length > SeskaLandPeak + .1f) voice.Position = SeskaLandPeak;
        Play(position, SeskaLand);
    }

    public static void PlaySeskaDraw(Vector3 position) =>
        Play(position, new SoundLayer("seska-draw", "seskaDrawClip", .8f, 1, .03f, PriWorld, .3f));

    public static void PlaySeskaSweep(Vector3 position, int index)
    {
        index = (index % SeskaSweeps.Length + SeskaSweeps.Length) % SeskaSweeps.Length;
        Play(position, SeskaSweeps[index], SeskaSweepAirs[index]);
    }

    public static void PlaySeskaSpin(Vector3 position) => Play(position, SeskaSpin);

    public static void PlaySeskaGuard(Vector3 position) => Play(
        position,
        new("seska-guard", "seskaGuardClip", .8f, 1, .04f, PriWorld, .25f),
        new("seska-guard-clash", Clash, .12f, .55f, .03f, PriWorld, .25f));

    /// <param name="knee">Whether Seska was hit at the knee, where her mail ends and a blow hurts.</param>
    public static void PlaySeskaHit(Vector3 position, bool knee)
    {
        Play(position, knee ? SeskaKnee : SeskaMail);
        if (knee) PlayVoice(position, new("seska-pain", "gruntClips", .95f, .85f, 0, PriWorld, .3f), SeskaSeed);
    }

    public static void PlaySeskaDeath(Vector3 position) => Play(position, SeskaDeath);

    public static void PlaySeskaClatter(Vector3 position) => Play(position, SeskaClatter);
}
