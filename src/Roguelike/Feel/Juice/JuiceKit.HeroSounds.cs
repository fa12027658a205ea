namespace Roguelike.Feel;

public sealed partial class JuiceKit
{
    private static readonly SoundLayer[]
        // Light blows that hit nothing, by their step in the combo.
        Whiffs =
        [
            new("whiff0", "swishMid", Volume: .4f, Pitch: 1.12f, Jitter: .06f, PriHero),
            new("whiff1", "swishMid", .4f, 1.12f, .06f, PriHero),
            new("whiff2", "swishMid", .4f, 1.18f, .06f, PriHero), new("whiff3", "swishDeep", .4f, 1.05f, .06f, PriHero),
            new("whiff4", "swishDeep", .4f, 1.05f, .06f, PriHero), new("whiff5", "swishDeep", .4f, 1.05f, .06f, PriHero),
        ],
        // Light blows that hit, by the same step: the blade, and the air that it cuts.
        Swings =
        [
            new("swing0", "swingClips", .5f, 1, .08f, PriHero), new("swing1", "swingClips", .5f, 1, .08f, PriHero),
            new("swing2", "swingClips", .5f, 1.07f, .08f, PriHero), new("swing3", "swingClips", .6f, .93f, .06f, PriHero),
        ],
        SwingAirs =
        [
            new("swing0-air", "swishMid", .25f, 1, .06f, PriHero), new("swing1-air", "swishMid", .25f, 1, .06f, PriHero),
            new("swing2-air", "swishMid", .25f, 1, .06f, PriHero), new("swing3-air", "swishDeep", .35f, 1, .06f, PriHero),
        ],
        Dodge = [new("dodge-cloth", "clothClips", .9f, 1.05f, .1f, PriHero), new("dodge-scuff", "dirtSteps", .3f, 1.25f, .1f, PriHero)],
        GuardRaise = [new("guard-cloth", "clothClips", .5f, 1.15f, .08f, PriHero), new("guard-belt", "beltClip", .3f, 1, .08f, PriHero)],
        BowDraw = [new("bow-draw", "bowDrawClips", .8f, 1, .05f, PriHero), new("bow-draw-cloth", "clothClips", .3f, 1.2f, .08f, PriHero)],
        HeroFall =
        [
            new("hero-fall", "heroFallClip", 1, 1, .03f, PriHit, .5f),
            new("hero-fall-body", "thudClips", .6f, .6f, .05f, PriHit, .5f),
            new("hero-fall-cloth", "clothClips", .6f, .9f, .05f, PriHit, .5f),
        ];

    /// <summary>Slot of clashing blades, or that of plain hits while it is empty.</summary>
    private static string Clash => Clips.Filled("clashClips", "hitClips");

    public static void PlaySwing(Vector3 position, int comboStep, bool connected)
    {
        if (!connected)
        {
            Play(position, comboStep < Whiffs.Length ? Whiffs[comboStep] : Whiffs[^1] with { Event = $"whiff{comboStep}" });
            return;
        }
        comboStep = Math.Min(comboStep, 3);
        Play(position, Swings[comboStep], SwingAirs[comboStep]);
    }

    /// <summary>Plays the strain of charging a heavy blow. Returns its voice, so that the strain can end with the charge.</summary>
    public static AudioSource? PlayHeavyCharge(Vector3 position) =>
        Play(position, new SoundLayer("heavy-charge", "heavyChargeClip", .5f, 1, 0, PriHero));

    /// <summary>Stops the strain, unless its voice plays another sound by now.</summary>
    public static void StopHeavyCharge(AudioSource? strain)
    {
        if (strain != null && strain.Clip == Clips.First("heavyChargeClip")) strain.Stop();
    }

    /// <param name="chargeT">How far the blow was charged, from 0 to 1.</param>
    public static void PlayHeavyRelease(Vector3 position, float chargeT, bool connected)
    {
        if (!connected)
        {
            Play(position, new SoundLayer("heavy-whiff", "swishDeep", .6f, .85f - .1f * chargeT, .05f, PriHero));
            return;
        }
        Duck(.4f);
        Play(
            position,
            new("heavy-sabre", "swingClips", .8f, .88f - .06f * chargeT, .04f, PriHero),
            new("heavy-swing", "swishDeep", .55f, .9f, .05f, PriHero),
            new("heavy-thump", "heavyThumpClip", .4f + .5f * chargeT, 1 - .25f * chargeT, .05f, PriHero));
    }

    public static void PlayWhirlwind(Vector3 position) =>
        Play(position, new SoundLayer("whirlwind", "whirlwindClip", .7f, 1, .05f, PriHero));

    public static void PlayDodge(Vector3 position) => Play(position, Dodge);

    public static void PlayGuardRaise(Vector3 position) => Play(position, GuardRaise);

    public static void PlayAbility(Vector3 position) =>
        Play(position, new SoundLayer("ability", "abilityCueClip", .6f, 1, .04f, PriHero));

    /// <summary>Plays a blow that lands.</summary>
    /// <param name="pierce">Whether it was an arrow or a knife.</param>
    /// <param name="crowd">Whether no hero was involved, neither as attacker nor as victim.</param>
    public static void PlayHit(Vector3 position, bool crit, bool pierce, bool crowd)
    {
        if (crowd)
        {
            Play(position, new SoundLayer("crowd-hit", "sabreHit", .3f, 1.05f, .1f, PriCrowd, .08f));
            return;
        }
        if (crit) Duck(.35f);
        if (pierce)
            Play(
                position,
                new("arrow-hit", "arrowHitClip", crit ? .9f : .7f, 1, .08f, PriHit),
                new("arrow-hit-thud", "thudClips", .4f, 1.4f, .1f, PriHit));
        else
            Play(
                position,
                crit
                    ? new("hit-crit", Clips.Filled("sabreCrit", "hitClips"), .85f, .95f, .1f, PriHit)
                    : new("hit", Clips.Filled("sabreHit", "hitClips"), .6f, 1, .1f, PriHit),
                new("hit-thud", "thudClips", crit ? .5f : .35f, 1.1f, .1f, PriHit));
    }

    public static void PlayClang(Vector3 position) => Play(
        position, new("parry", Clash, 1, 1, .05f, PriHit), new("parry-weight", "hitClips", .45f, .8f, .04f, PriHit));

    public static void PlayBlock(Vector3 position) => Play(
        position, new("block", Clash, .55f, .8f, .05f, PriHit), new("block-thud", "thudClips", .45f, .9f, .08f, PriHit));

    /// <param name="healthShare">Share of health that the hero has left: the less, the faster his heart beats.</param>
    public static void PlayHeroPain(Vector3 position, float healthShare)
    {
        if (healthShare <= 0) return;
        PlayVoice(position, new("hero-pain", "heroPainClips", .95f, 1, 0, PriHit), seed: 1);
        if (healthShare < .3f) PlayUnplaced(new SoundLayer("heartbeat", "heartbeatClip", .8f, 1.3f - healthShare, 0, PriHero, .9f));
    }

    public static void PlayHeroFall(Vector3 position) => Play(position, HeroFall);

    public static void PlayKnifeDraw(Vector3 position) =>
        Play(position, new SoundLayer("knife-draw", "drawKnifeClip", .6f, 1, .06f, PriHero));

    public static void PlayBowDraw(Vector3 position) => Play(position, BowDraw);

    /// <param name="drawT">How far the bow was drawn, from 0 to 1.</param>
    public static void PlayBowLoose(Vector3 position, float drawT) => Play(
        position,
        new("bow-loose", "bowLooseClips", .75f + .25f * drawT, 1.03f - .08f * drawT, .04f, PriHero),
        new("bow-loose-air", "lightThrowClips", .35f + .25f * drawT, 1.15f - .15f * drawT, .06f, PriHero));
}
