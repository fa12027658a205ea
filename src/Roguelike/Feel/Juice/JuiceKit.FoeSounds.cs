namespace Roguelike.Feel;

public sealed partial class JuiceKit
{
    public static void PlayKinParry(Vector3 position) =>
        Play(position, new SoundLayer("kin-parry", Clash, Volume: .3f, Pitch: 1.15f, Jitter: .08f, PriCrowd, Interval: .4f));

    public static void PlayAllySwing(Vector3 position) =>
        Play(position, new SoundLayer("ally-swing", "swishMid", .35f, .95f, .1f, PriCrowd, .06f));

    public static void PlayEnemySwing(Vector3 position) =>
        Play(position, new SoundLayer("thrall-swing", "swishDeep", .3f, 1, .12f, PriCrowd, .1f));

    public static void PlayThrallPain(Vector3 position, int seed) =>
        PlayVoice(position, new("thrall-pain", "thrallPainClips", .4f, 1.05f, 0, PriCrowd, .12f), seed);

    public static void PlayThrallDeath(Vector3 position, int seed) =>
        PlayVoice(position, new("thrall-death", "thrallDeathClips", .55f, .95f, 0, PriCrowd, .1f), seed);

    public static void PlayGiantSwing(Vector3 position) =>
        Play(position, new SoundLayer("giant-swing", "swishDeep", .9f, .5f, .06f, PriWorld));

    public static void PlayGiantPain(Vector3 position, int seed) =>
        PlayVoice(position, new("giant-pain", "gruntClips", .95f, .9f, 0, PriWorld, .3f), seed);

    public static void PlayGiantShout(Vector3 position, int seed) =>
        PlayVoice(position, new("giant-shout", "gruntClips", .9f, .8f, 0, PriWorld, .35f), seed);

    public static void PlayGiantDeath(Vector3 position, int seed)
    {
        Duck(.8f);
        PlayVoice(position, new("giant-death", "giantDeathClips", 1, .8f, 0, PriWorld), seed);
        PlayVoice(position, new("giant-death-roar", "roarClips", .9f, .75f, 0, PriWorld), seed);
    }

    public static void PlayRoar(Vector3 position, int seed)
    {
        Duck(.8f);
        PlayVoice(position, new("roar", "roarClips", 1, 1, 0, PriWorld), seed);
    }

    public static void PlayWarCry(Vector3 position, int seed)
    {
        Duck(.8f);
        PlayVoice(
            position, new("war-cry", Clips.Filled("warCryClips", "roarClips"), .9f, .95f, 0, PriWorld, .4f), seed, filtered: false);
    }

    public static void PlayChainCast(Vector3 position) => Play(
        position,
        new("chain-cast", "swishDeep", .6f, .7f, .05f, PriWorld),
        new("chain-cast-links", "seskaRustleClip", .7f, .8f, .05f, PriWorld));

    /// <summary>Plays a blow that severs a limb.</summary>
    public static void PlaySever(Vector3 position) => Play(
        position, new("sever", "sabreCrit", .75f, .7f, .06f, PriHero, .33f), new("sever-wet", "thudClips", .5f, .55f, .08f, PriHero, .33f));

    public static void PlayFountain(Vector3 position) => Play(
        position, new("fountain", "sabreCrit", 1, .45f, .04f, PriWorld), new("fountain-wet", "thudClips", .9f, .38f, .05f, PriWorld));
}
